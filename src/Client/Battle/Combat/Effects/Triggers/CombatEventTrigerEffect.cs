namespace Dravo.Client;

/// <summary>Casts effects whenever something happens to its bearer: any event on the bearer's bus.</summary>
[EffectType("CombatEventTrigger")]
public sealed class CombatEventTrigerEffect(EffectRecord prop) : XObjectEffect(prop)
{
    /// <summary>Stands in an event that only one may answer; true until somebody has.</summary>
    public const string OneAnswer = "one_answer";

    private int m_maxCount;
    private int m_trigged;
    private string m_event_name = "";
    private float m_cd;
    private float m_last_trigger_time;
    private float m_succ_rate;

    public override bool Start()
    {
        base.Start();
        m_maxCount = m_prop.MostTimes;
        m_cd = m_prop.Interval;
        m_event_name = m_prop.Event;
        m_succ_rate = GetEffectGrowValue(m_prop, effectLevel);
        m_master?.GetEventController()?.SetEventListener(m_event_name, m_master.GetPropController(), Trigger, false);
        return true;
    }

    public void Trigger(XEvent e)
    {
        if (IsStopped() || !IsReady() || !HoldsConditions() || !MayAnswer(e.ps)) return;
        m_trigged++;
        m_last_trigger_time = GetTime();
        CastEffects(m_prop.CastEffect, m_master);
        if (e.ps.GetSceneObject("attacker") is var attacker && !attacker.IsNullOrDead()) CastEffects(m_prop.CastEffectAttacker, attacker);
        if (m_prop.CastEffectTargets.Count > 0 && e.ps.GetObject("targets") is List<SceneObject> targets) CastOnAll(targets);
        if (m_trigged >= m_maxCount) Stop();
    }

    /// <summary>Whoever falls in its time may still need it when he lies on the ground.</summary>
    public override void SmartUpdate()
    {
        if (m_master?.IsDead() != true) base.SmartUpdate();
    }

    protected override void OnStop()
    {
        m_master?.GetEventController()?.RemoveEventListener(m_event_name, m_master.GetPropController(), Trigger);
        base.OnStop();
    }

    private bool IsReady()
    {
        if (m_cd != 0 && m_trigged > 0 && GetTime() - m_last_trigger_time < m_cd) return false;
        return m_succ_rate <= 0 || m_succ_rate >= BattleRandom.Value;
    }

    /// <summary>Whom one answer helps needs no other: those are kept for the next time. A sender who is gone can't answer.</summary>
    private bool MayAnswer(JsonTree request)
    {
        if (!request.ContainsKey(OneAnswer)) return true;
        if (!request.GetBool(OneAnswer) || !m_attacker.IsAlive()) return false;
        request.SetBool(OneAnswer, false);
        return true;
    }

    private bool HoldsConditions()
    {
        string effect = m_prop.ConditionEffectId;
        if (effect.Length > 0 && m_master?.GetEffectController()?.GetEffectCount(effect) is null or 0) return false;
        string skill = m_prop.ConditionSkillId;
        return skill.Length == 0 || m_attacker?.GetCombatController()?.GetSkillObject(skill) is not null;
    }

    private void CastOnAll(List<SceneObject> targets)
    {
        foreach (SceneObject target in targets)
            if (!target.IsNullOrDead()) CastEffects(m_prop.CastEffectTargets, target);
    }
}
