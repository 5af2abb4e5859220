namespace Dravo.Client;

public interface IEmbedUI
{
    void OnActive();
}

/// <summary>A part of a screen that brings itself up to date whenever it comes into view.</summary>
public abstract class XEmbedPanel : XUIBehaviour, IEmbedUI
{
    private bool m_hasStarted;

    public virtual void OnActive() { }

    public override void OnLateStart()
    {
        base.OnLateStart();
        m_hasStarted = true;
        OnActive();
    }

    protected override void OnEnabled()
    {
        if (m_hasStarted) OnActive();
    }
}
