namespace Dravo.Client;

/// <summary>A toast: one line that goes away by itself.</summary>
[Screen("AutoHiddenMessageUI")]
public sealed class UIAutoHiddenMessage : PassingUI
{
    private const float Time = 3;

    /// <summary>It may lie over what it complains about.</summary>
    public UIAutoHiddenMessage() => m_clickThrough = true;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string msg = e.ps.GetString("msg");
        if (msg.StartsWith("s_", StringComparison.Ordinal)) xLabel("Label")!.SetTextKey(msg);
        else xLabel("Label")!.Text = msg;
        StayFor(Time);
    }
}
