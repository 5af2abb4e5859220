/*
 * Takes one hit from its context to lost HP, rage and death. AllocateDamage gets an object from
 * the pool and Init fills it, which must come before DoDamage, as the formula reads those fields;
 * FreeDamage gives it back. DoDamage checks for immunity, calculates, lets listeners of both sides
 * change the result and applies what is left. The random generator is shared with other hits, so
 * each draw affects later ones.
 */
namespace Dravo.Client;

/// <summary>
/// One hit on one fighter: the formula, the events that let effects have their say, and what it does to HP, rage and life.
/// The order of rolls and events is part of the game.
/// </summary>
public sealed partial class DamageObject : IResetable
{
    private static readonly SimplePool<DamageObject> s_dmgPool = new();

    private SceneObject? m_attacker;
    private DamageContext m_dmg_cxt;
    private string m_attackerUID = "";
    private CombatController m_combatCtrl = null!;
    private EventController m_eventCtrl = null!;
    private BehaviorController m_behaviorCtrl = null!;
    private PropController? m_psCtrl;

    public SceneObject target { get; set; } = null!;

    public SkillRecord skillProp { get; set; } = JsonTree.Empty;

    public DAMAGE_TYPE dmg_type { get; set; }

    public SceneObject? source => m_attacker;

    private static XRandom Chance => GlobalManager.combatRandom;

    public static DamageObject AllocateDamage(SceneObject target, in DamageContext cxt)
    {
        DamageObject dmg = s_dmgPool.Allocate();
        dmg.Init(target, cxt);
        return dmg;
    }

    /// <summary>
    /// The caller must let go of dmg here, as a later AllocateDamage may hand the same object out
    /// for another hit.
    /// </summary>
    public static void FreeDamage(DamageObject dmg) => s_dmgPool.Free(dmg);

    /// <summary>
    /// The target's controllers are fetched once here and later used without null checks, so hit
    /// must be a fighter that has them.
    /// </summary>
    public void Init(SceneObject hit, in DamageContext cxt)
    {
        m_dmg_cxt = cxt;
        m_attacker = cxt.attacker;
        m_attackerUID = cxt.attackerUID;
        dmg_type = cxt.damageType;
        skillProp = cxt.skillProp ?? JsonTree.Empty;
        target = hit;
        m_psCtrl = hit.GetPropController()!;
        m_combatCtrl = hit.GetCombatController()!;
        m_eventCtrl = hit.GetEventController()!;
        m_behaviorCtrl = hit.GetBehaviorController()!;
    }

    /// <summary>
    /// Drops the attacker and the context, so that a pooled object doesn't keep them alive; the
    /// next Init fills the fields again.
    /// </summary>
    public void Reset()
    {
        m_attacker = null;
        m_dmg_cxt = default;
        m_attackerUID = "";
        m_psCtrl = null;
        skillProp = JsonTree.Empty;
    }

    /// <summary>
    /// The directDmgValue of -1 lies below the 1 that Calculate asks for, so a hit built from an
    /// attack goes through the formula.
    /// </summary>
    public static DamageContext GetDamageContext(in AttackContext attack) => new()
    {
        attackerUID = attack.attackerUID,
        attacker = attack.attacker,
        attackerLevel = attack.attackerLevel,
        attacker_cp = attack.attacker_cp,
        skillProp = attack.skillProp,
        damageType = attack.damageType,
        camp = attack.camp,
        extraAttack = attack.extraAttack,
        directDmgValue = -1,
    };

    /// <summary>A type that does both heals the own side and hurts the other.</summary>
    public static DAMAGE_TYPE GetFinalDamageType(DAMAGE_TYPE damageType, string atk_camp, string target_camp) => damageType switch
    {
        DAMAGE_TYPE.PHYSICAL_AND_HEAL => atk_camp == target_camp ? DAMAGE_TYPE.HEAL : DAMAGE_TYPE.PHYSICAL_ATTACK,
        DAMAGE_TYPE.MAGICAL_AND_HEAL => atk_camp == target_camp ? DAMAGE_TYPE.HEAL : DAMAGE_TYPE.MAGICAL_ATTACK,
        _ => damageType,
    };

    public DamageCalResult DoDamage(float depth)
    {
        // Dead and immune targets leave before Calculate, so they draw no random numbers and fire
        // no events here.
        if (target.IsNullOrDead() || IsImmune()) return DamageCalResult.EMPTY;
        DamageCalContext cxt = Calculate(depth);
        try
        {
            if (cxt.type == DMG_RESULT.MISS)
            {
                BattleNews.Say(target, "flow_miss");
                if (m_eventCtrl.IsHeard("dmg_miss")) m_eventCtrl.FireEvent("dmg_miss", JsonTree.Create("attacker", m_attacker));
                return new DamageCalResult(cxt);
            }
            return LetEffectsChange(cxt) ? Apply(cxt) : DamageCalResult.EMPTY;
        }
        finally
        {
            // Runs after a miss, a hit that was cancelled and an exception from a listener alike,
            // so the context goes back in each case.
            DamageCalContext.Free(cxt);
        }
    }

    private DamageCalContext Calculate(float depth)
    {
        DamageCalContext cxt;
        // From 1 on the value is taken as it is: 250 stays 250, with no rolls, defence or element.
        // Anything below 1 means the formula.
        if (m_dmg_cxt.directDmgValue >= 1)
        {
            cxt = DoDirectDamage();
        }
        else
        {
            JsonTree s = m_dmg_cxt.attacker_cp ?? JsonTree.Empty;
            JsonTree t = m_combatCtrl.GetCombatProps();
            cxt = DoDamageCal(s, t, depth, IsPhysical());
            // A miss has no damage to raise.
            if (cxt.type != DMG_RESULT.MISS) AddElementAndIncrease(cxt, s, t);
        }
        cxt.isAnswer = m_dmg_cxt.isAnswer;
        return cxt;
    }

    private bool IsImmune()
    {
        // When both flags are set, isWudi wins and only its message is shown.
        if (m_behaviorCtrl.isWudi) BattleNews.Say(target, "flow_wudi");
        else if (m_behaviorCtrl.noDamage) BattleNews.Say(target, "flow_block_physical_dmg");
        else return false;
        return true;
    }

    /// <summary>Shields, reductions and the like of both sides; false when nothing is left of the hit.</summary>
    private bool LetEffectsChange(DamageCalContext cxt)
    {
        // The target's listeners come first, so the attacker's see the value they have left.
        // Swapping the two would change the outcome where one side adds and the other multiplies.
        FireHit(m_eventCtrl, "damage_modify", cxt);
        if (!m_attacker.IsNullOrDead() && m_attacker.GetEventController() is { } bus) FireHit(bus, "do_damage_modify", cxt);
        // If a hit of 100 is reduced by 100, DoDamage returns EMPTY: Apply isn't reached, so there
        // is no HP loss, rage or be_damage event.
        return cxt.value > 0;
    }

    private DamageCalResult Apply(DamageCalContext cxt)
    {
        m_behaviorCtrl.OnDamage(this);
        FireHit(m_eventCtrl, "be_damage", cxt);
        int newHp = m_combatCtrl.__DamageHP(cxt);
        BattleNews.Damaged(target, m_attackerUID, cxt);
        m_combatCtrl.BeHitRecoverRage(cxt.final_dmg_hp);
        // Effect damage gives nothing back to the attacker. The healing goes by cxt.value, while
        // the rage above goes by final_dmg_hp.
        if (m_dmg_cxt is { attacker_cp: { } s, effect_ctx: null }) __DoBloodSucking(s, m_combatCtrl.GetCombatProps(), cxt.value);
        if (cxt.type == DMG_RESULT.CRITICAL && !m_attacker.IsNullOrDead() && m_attacker.GetEventController() is { } bus && bus.IsHeard("atk_crit"))
            bus.FireEvent("atk_crit", JsonTree.Create("attacker", m_attacker));
        // newHp is what the blow itself left, so last_blood is fired before OnDeath. If a listener
        // heals 1 HP, the second look finds 1 and the target lives on.
        if (newHp == 0)
        {
            FireHit(m_eventCtrl, "last_blood", cxt);
            // A listener may have given HP back.
            if (m_psCtrl!.GetInt("hp") == 0) m_behaviorCtrl.OnDeath(m_attacker);
        }
        return new DamageCalResult(cxt);
    }

    private void FireHit(EventController bus, string name, DamageCalContext cxt)
    {
        // The event's data is built only when someone listens.
        if (bus.IsHeard(name)) bus.FireEvent(name, cxt.TellOf(m_attacker, skillProp.Id));
    }
}
