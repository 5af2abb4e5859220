namespace Dravo.Client;

/// <summary>The picture of a projectile that circles for a while about what it has hit.</summary>
[FxKind("fly_surround")]
public sealed class FlySurroundFxEffect : FlyFxEffect
{
    private readonly Orbit m_orbit = new();
    private float m_surroundOverTime;

    /// <summary>It goes round whoever it has hit, wherever he walks.</summary>
    private Vector3 m_centre;

    private SceneObject? m_bone;

    public override void Init(FxRecord ps)
    {
        m_orbit.Init(ps.SurroundRadius, ps);
        base.Init(ps);
    }

    public override void OnRenderFrameUpdate()
    {
        if (!HasArrived || IsPaused()) return;
        if (m_bone.IsAlive()) m_centre = m_bone.Position;
        float left = m_surroundOverTime - GetTime();
        if (left >= 0 && !(m_prop.SurroundTargetDieStop && !m_sender.IsAlive())) m_orbit.Move(Object, m_centre, left);
    }

    public override void Dispose()
    {
        m_bone = null;
        base.Dispose();
    }

    protected override void OnArrived(Flight flight)
    {
        m_bone = (flight as Projectile)?.TargetBone;
        m_centre = m_prop.TgtPos ?? Object.Position;
        m_surroundOverTime = GetTime() + m_prop.SurroundTime;
        base.OnArrived(flight);
    }
}
