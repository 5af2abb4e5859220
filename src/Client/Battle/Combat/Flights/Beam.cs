namespace Dravo.Client;

/// <summary>A link between two fighters for a while. It hits at its end, which comes early when one of them is gone.</summary>
public sealed class Beam : Flight
{
    private SceneObject? m_from;
    private SceneObject? m_target;
    private bool m_lasts;
    private float m_overTime;

    protected override void SetOut(FxRecord ps)
    {
        (m_from, m_target) = (ps.SrcObject, ps.TargetObject);
        m_lasts = ps.KeepTime == 0;
        m_overTime = GetTime() + ps.KeepTime;
        if (m_from.IsAlive() && m_target.IsAlive()) Position = m_from.Position;
        else Strike();
    }

    protected override void Move()
    {
        if (!m_from.IsAlive() || !m_target.IsAlive()) Strike();
    }

    protected override void Look()
    {
        if (!m_lasts && GetTime() > m_overTime) Strike();
    }

    private void Strike()
    {
        Hit(m_target);
        End();
    }
}
