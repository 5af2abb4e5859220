/*
 * Deals damage or healing around its bearer on each beat that the base class takes from m_pulses.
 * Pulse searches for targets anew, then Strike either calls __do_atk at once or leaves that to
 * __on_hit_target, when an effect that flies arrives. DoDamage sums up what was dealt in
 * m_total_dmg, and OnStop turns that sum into a value to heal with.
 */
namespace Dravo.Client;

/// <summary>
/// A field around its bearer that hurts or heals, beat by beat, whom it finds there. What it has dealt can be given to its end
/// effects to heal with.
/// </summary>
[EffectType("DamageGenerator")]
public sealed class DamageGenerateEffect : PulsingEffect
{
    private readonly float m_depth;
    private readonly DAMAGE_TYPE m_damageType;
    private readonly SceneObject? m_bone;
    private int m_total_dmg;

    public DamageGenerateEffect(EffectRecord prop) : base(prop)
    {
        m_depth = prop.Depth;
        m_damageType = GetDamageType();
        m_bone = FindBone();
        // At least one beat, so that the time is never divided by zero. 6 seconds and 3 times give
        // beats at about 0, 2 and 4, and the third ends the effect. Without a time, beats go on at
        // the record's interval.
        m_pulses = keep_time != 0 ? Pulses.Over(keep_time, Math.Max(1, prop.Times)) : new Pulses(Pulses.Endless, prop.Interval);
    }

    /// <summary>
    /// Asked only when a beat is due, so a field whose sender has died stays until then.
    /// </summary>
    protected override bool CanPulse => !m_attacker.IsNullOrDead();

    public Vector3 attacker_pos => PositionOf(m_bone);

    public void __do_atk(SceneObject? attacker, SceneObject? target, DAMAGE_TYPE atk_dmg_type)
    {
        // An effect that flies may arrive after this one has stopped. Such a hit does nothing, as
        // OnStop has already read the sum.
        if (IsStopped() || target.IsNullOrDead() || attacker.IsNullOrDead()) return;
        string camp = target.GetPropController()!.GetString("camp");
        switch (DamageObject.GetFinalDamageType(atk_dmg_type, attacker.GetCombatController()!.camp, camp))
        {
            case DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK:
                DoDamage(target);
                break;
            case DAMAGE_TYPE.HEAL:
                DoEffectHeal(target, m_depth, 0);
                break;
        }
    }

    public void __on_hit_target(XEvent e) => __do_atk(m_attacker, e.ps.GetSceneObject("target"), m_damageType);

    public void DoDamage(SceneObject go)
    {
        // 10 from the context and a grown value of 12.5 make 22, since halves round to the even
        // number.
        int extra = GetIntInContext("extra_atk", 0) + (int)MathF.Round(GetEffectGrowValue(m_prop, m_skillProp.Level));
        m_total_dmg += DoEffectDamage(go, m_depth, m_damageType, extra).value;
    }

    protected override void OnStop()
    {
        float percent = m_prop.Share;
        // Must be set before the base ends the effect, to be there for what is cast then.
        // Fractions are dropped: 0.3 of 55 gives 16.
        if (percent > 0) m_prop.Tree.SetFloat("heal_val", MathF.Truncate(percent * m_total_dmg));
        base.OnStop();
    }

    protected override void Pulse(SceneObject master)
    {
        TARGET_CAMP whose = m_damageType switch
        {
            DAMAGE_TYPE.HEAL => TARGET_CAMP.MY_TREAM,
            DAMAGE_TYPE.PHYSICAL_AND_HEAL or DAMAGE_TYPE.MAGICAL_AND_HEAL => TARGET_CAMP.ENEMY_AND_MY_TEAM,
            _ => TARGET_CAMP.ENEMY,
        };
        List<SceneObject> found = FindAround(attacker_pos, whose, m_prop.TargetCount, master, out XXXZZ area);
        Strike(found, area);
        // Cast at once, even while the damage is still flying.
        foreach (string id in m_prop.CastEffect)
            foreach (SceneObject target in found) AddObjectEffectTo(target, id, null);
    }

    /// <summary>An effect that flies brings the damage along; any other is on show while the damage comes at once.</summary>
    private void Strike(List<SceneObject> found, in XXXZZ area)
    {
        string fx = m_prop.HitFxId;
        string type = fx.Length == 0 ? "" : ConfigManager.tables.Row<FxRow>(fx)?.Type ?? "";
        if (FxHelper.IsFlyFx(type) || FxHelper.IsChainFx(type))
        {
            foreach (SceneObject target in found)
                FxHelper.CreateAttackFx(m_attacker, m_belongSkillID, fx, target, target.Position, null, __on_hit_target, null);
            return;
        }
        BattleNews.Show(fx, area.IsValid() ? GridManager.instance.ToWorldCoord(area.center) : attacker_pos, m_attacker, found.FirstOrDefault());
        foreach (SceneObject target in found) __do_atk(m_attacker, target, m_damageType);
    }
}
