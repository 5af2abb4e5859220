namespace Dravo.Client;

/// <summary>A summon's life: it ends with its time or with its summoner.</summary>
public sealed class SummonMonsterController : XFreezableBehaviour
{
    private enum STATE { IDLE = 0, DEATH = 1 }

    private STATE m_state = STATE.DEATH;
    private float m_overTime;

    /// <summary>Seconds; 0 for a summon that lives until it is killed.</summary>
    public float keep_time { get; set; }

    public bool IsSelfDestroy() => keep_time != 0;

    public void Init(SceneObject? summoner, float summon_keep_time)
    {
        if (!summoner.IsAlive())
        {
            OnDeath();
            return;
        }
        ListenToFreeze();
        summoner.GetEventController()?.SetEventListener("die", this, _ => { if (m_state != STATE.DEATH) OnDeath(); }, false);
        Object.GetEventController()?.SetEventListener("die", this, _ => m_state = STATE.DEATH, false);
        Object.GetCombatController()?.StartStateSkill();
        keep_time = summon_keep_time;
        m_state = STATE.IDLE;
        m_overTime = GetTime() + keep_time;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (m_state != STATE.DEATH && IsSelfDestroy() && GetTime() > m_overTime) OnDeath();
    }

    private void OnDeath()
    {
        m_state = STATE.DEATH;
        if (Object.IsLandmine()) ObjectBuilder.instance.DestroyXObject(Object);
        else Object.GetBehaviorController()?.__goDeath();
    }
}
