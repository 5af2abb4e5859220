/*
 * Works out one heal and applies it to one fighter. A HealContext holds the healer's side, filled
 * from a SceneObject by Init or from an attack by GetHealContext. DoHeal then checks the target,
 * takes the fixed amount or asks Calculate, and hands the result to the target's combat controller
 * before reporting it as battle news.
 */
namespace Dravo.Client;

/// <summary>Who heals, and how.</summary>
public struct HealContext
{
    public string attackerUID;
    public SceneObject? attacker;
    public int attackerLevel;
    public JsonTree? attacker_cp;
    public SkillRecord? skillProp;
    public string camp;

    /// <summary>From 1 on, the heal is this amount.</summary>
    public int directHealValue;

    /// <summary>
    /// The healer needs both a property and a combat controller. Since directHealValue is cleared
    /// here, a fixed amount has to be set after this call.
    /// </summary>
    public void Init(SceneObject healer, SkillRecord? skill)
    {
        PropController prop = healer.GetPropController()!;
        attacker = healer;
        attackerUID = prop.GetString("uid");
        attackerLevel = prop.As<HeroRecord>().Level;
        camp = prop.GetString("camp");
        attacker_cp = healer.GetCombatController()!.GetCombatProps();
        skillProp = skill;
        directHealValue = 0;
    }
}

/// <summary>The heals that one use of a skill gives one fighter.</summary>
public struct HealObject(SceneObject target, HealContext cxt)
{
    public SceneObject target { get; set; } = target;

    public SkillRecord? skillProp { get; set; } = cxt.skillProp;

    public readonly SceneObject? source => cxt.attacker;

    /// <summary>What the last heal came to.</summary>
    public int cureValue { get; set; }

    public static HealContext GetHealContext(in AttackContext attack) => new()
    {
        attackerUID = attack.attackerUID,
        attacker = attack.attacker,
        attackerLevel = attack.attackerLevel,
        attacker_cp = attack.attacker_cp,
        skillProp = attack.skillProp,
        camp = attack.camp,
    };

    public void DoHeal() => DoHeal(1);

    public void DoHeal(float depth)
    {
        // Both refusals leave cureValue untouched, so it may still hold the amount of an earlier
        // heal.
        if (target.IsNullOrDead()) return;
        if (target.GetPropController()!.GetBool("can_not_be_heal"))
        {
            BattleNews.Say(target, "flow_can_not_be_heal");
            return;
        }
        cureValue = cxt.directHealValue >= 1 ? cxt.directHealValue : Calculate(depth);
        target.GetCombatController()!.HealHP(cureValue);
        BattleNews.Healed(target, cxt.attackerUID, cureValue, "flow_cure");
    }

    private int Calculate(float depth)
    {
        JsonTree s = cxt.attacker_cp ?? JsonTree.Empty;
        int add = skillProp?.HealAdd ?? 0;
        float rate = DamageObject.GetHealOutputRate(s.GetFloat("heal_output"));
        float k = GlobalManager.combatRandom.Range(0.99f, 1.01f);
        float input = target.GetCombatController()!.GetCombatProps().GetFloat("heal_input");
        // With attack 1000, depth 1, add 200, rate 0.1 and input 0, the heal is 1200 * 1.1 = 1320,
        // which k spreads from 1306 to 1333. The depth scales the attack alone, not the skill's
        // flat add.
        int hp = Numbers.ToInt((1 + input) * ((s.GetFloat("attack") * depth + add) * (1 + rate)) * k);
        // Only a heal beyond all bounds turns negative.
        return hp < 0 ? Numbers.Most : hp;
    }
}
