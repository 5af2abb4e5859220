namespace Dravo.Client;

/// <summary>A summon's life: it ends with its time or with its summoner.</summary>
public sealed class SummonMonsterController : XFreezableBehaviour
{
    private bool m_isOver;
    private float m_overTime;

    /// <summary>Seconds; 0 for a summon that lives until it is killed.</summary>
    public float keep_time { get; set; }

    public bool IsSelfDestroy() => keep_time != 0;

    public void Init(SceneObject? summoner, float summon_keep_time)
    {
        if (!summoner.IsAlive())
        {
            End();
            return;
        }
        ListenToFreeze();
        summoner.GetEventController()?.SetEventListener("die", this, _ => End(), false);
        Object.GetCombatController()?.StartStateSkill();
        keep_time = summon_keep_time;
        m_overTime = GetTime() + keep_time;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (IsSelfDestroy() && GetTime() > m_overTime) End();
    }

    private void End()
    {
        if (m_isOver) return;
        m_isOver = true;
        if (Object.IsLandmine())
        {
            ObjectBuilder.instance.DestroyXObject(Object);
            return;
        }
        // Some get up again when they are struck down, but nobody outlives his time.
        Object.GetEffectController()?.RemoveAllEffect();
        if (!Object.IsDead()) Object.GetBehaviorController()?.__goDeath();
    }
}
