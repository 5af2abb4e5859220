namespace Dravo.Client;

/// <summary>A projectile that circles for a while about what it has hit.</summary>
[FxKind("fly_surround")]
public sealed class FlySurroundFxEffect : FlyFxEffect
{
    private readonly Orbit m_orbit = new();
    private float m_surroundOverTime;
    private bool m_targetDieStop;
    private bool m_hit;

    public override void Init(JsonTree ps)
    {
        m_hit = false;
        base.Init(ps);
        if (State != FxEffect.STATE.INITED) return;
        // Arrived where the circle begins.
        m_minDist = ps.GetFloat("surround_radius");
        m_orbit.Init(m_minDist, ps);
        m_targetDieStop = ps.GetBool("surround_target_die_stop");
    }

    public override void OnHit()
    {
        int life = Life;
        base.OnHit();
        if (Life != life) return;
        m_hit = true;
        m_surroundOverTime = GetTime() + m_prop.GetFloat("surround_time");
    }

    public override void OnRenderFrameUpdate()
    {
        int life = Life;
        base.OnRenderFrameUpdate();
        if (Life != life || m_paused || !m_hit) return;
        try
        {
            UpdateSurround();
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
            FlyEnd();
        }
    }

    private void UpdateSurround()
    {
        float left = m_surroundOverTime - GetTime();
        if (left >= 0 && !HasLostTarget && !(m_targetDieStop && !m_sender.IsAlive())) m_orbit.Move(Object, targetPosition, left);
        else if (!IsOver) FlyEnd();
    }
}
