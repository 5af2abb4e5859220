/*
 * Start resizes the bearer to the target scale, and OnStop brings him back to 1 at the same speed.
 */
namespace Dravo.Client;

/// <summary>Makes its bearer look larger or smaller.</summary>
[EffectType("Scale")]
public sealed class ScaleEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private readonly float m_targetScale = prop.Scale;
    private readonly float m_speed = prop.ScaleSpeed;
    /// <summary>
    /// Names the resize begun in Start, so that OnStop can cancel that one.
    /// </summary>
    private string m_uid = "";

    public override bool Start()
    {
        base.Start();
        if (m_master.IsAlive()) m_uid = ModifierController.Resize(m_master, m_targetScale, m_speed, "");
        return true;
    }

    protected override void OnStop()
    {
        base.OnStop();
        if (!m_master.IsAlive()) return;
        // Cancelled before the way back begins, so that the two don't pull at his size together.
        ModifierController.CancelResize(m_master, m_uid);
        ModifierController.Resize(m_master, 1, m_speed, "");
    }
}
