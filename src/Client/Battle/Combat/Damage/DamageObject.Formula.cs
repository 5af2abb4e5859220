/*
 * Works out the numbers of a hit: miss, critical, defence, spread, element and the HP a blow gives
 * back. DoDamageCal returns early on a miss and otherwise scales the attack by DefenceFactor;
 * AddElementAndIncrease then works on that rounded value. DoDirectDamage passes all of this by.
 * Both hand out a context from DamageCalContext.Allocate, which the caller has to free.
 */
namespace Dravo.Client;

/// <summary>What a hit amounts to before effects have their say.</summary>
public sealed partial class DamageObject
{
    /// <summary>Attack and defence property of each element, by its number from 1 on.</summary>
    private static readonly (string atk, string def)[] s_elements =
    [
        ("atk_w", "def_w"), ("atk_f", "def_f"), ("atk_t", "def_t"), ("atk_e", "def_e"), ("atk_h", "def_h"), ("atk_d", "def_d"), ("atk_p", "def_p"),
    ];

    /// <summary>
    /// However high the defence, this much gets through: 1000 before defence still does about 50.
    /// </summary>
    private const float LeastShare = 0.05f;

    /// <summary>Of HP that a blow gives back; less than that would only hide other numbers.</summary>
    private const int LeastTold = 50;

    /// <summary>The formula. It draws the miss roll, then the critical roll, then the spread.</summary>
    public DamageCalContext DoDamageCal(JsonTree s_cp, JsonTree t_cp, float depth, bool phy)
    {
        DamageCalContext cxt = DamageCalContext.Allocate();
        cxt.damageType = dmg_type;
        bool isEffect = m_dmg_cxt.effect_ctx is not null;
        // Damage from an effect can neither miss nor be critical, and draws only the spread.
        if (!isEffect && IsMissed(s_cp, t_cp))
        {
            cxt.type = DMG_RESULT.MISS;
            return cxt;
        }
        float atk = s_cp.GetFloat("attack");
        float mult = 1;
        if (!isEffect && IsCritical(s_cp, t_cp))
        {
            cxt.type = DMG_RESULT.CRITICAL;
            // The property comes on top of a doubling: 0.5 makes 2.5 times.
            mult = s_cp.GetFloat("critical_mult") + 2;
        }
        float k = Chance.Range(0.99f, 1.01f);
        float add = skillProp.DamageAdd;
        // Attack 1000, depth 1.2, add 100, no extra attack, mult 2, defence factor 0.5 and k 1
        // give (1200 + 100) * 2 * 0.5 = 1300. The defence factor sees the bare attack, without
        // depth or additions.
        cxt.value = Numbers.ToInt(DefenceFactor(s_cp, t_cp, atk, phy) * ((atk * depth + add + m_dmg_cxt.extraAttack) * mult) * k);
        return cxt;
    }

    public DamageCalContext DoDirectDamage()
    {
        DamageCalContext cxt = DamageCalContext.Allocate();
        cxt.damageType = dmg_type;
        if (m_behaviorCtrl.isNoDirectDmg) BattleNews.Say(target, "flow_no_direct_dmg");
        else cxt.value = m_dmg_cxt.directDmgValue;
        return cxt;
    }

    /// <summary>Healing from a blow dealt.</summary>
    public void __DoBloodSucking(JsonTree s_cp, JsonTree t_cp, int dmg)
    {
        float rate = GetBloodAbsorbRate(Math.Max(0, s_cp.GetFloat("blood_absorb") - t_cp.GetFloat("re_blood")));
        // A blow of 400 at rate 0.1 heals 40; the HP is given, but being below LeastTold it goes
        // out with an empty message name.
        int h = Numbers.ToInt(dmg * rate);
        if (h < 1 || m_attacker.IsNullOrDead()) return;
        m_attacker.GetCombatController()!.HealHP(h);
        BattleNews.Healed(m_attacker, m_attackerUID, h, h >= LeastTold ? "flow_absorb_blood" : "");
    }

    private bool IsMissed(JsonTree s_cp, JsonTree t_cp)
    {
        // A target that can't evade draws no number.
        if (!target.IsNullOrDead() && m_behaviorCtrl.noMiss) return false;
        // Hit cancels evasion point by point, and any surplus counts as 0.
        float rate = GetMissRate(Math.Max(0, t_cp.GetFloat("miss") - s_cp.GetFloat("hit")));
        return rate >= Chance.value;
    }

    private static bool IsCritical(JsonTree s_cp, JsonTree t_cp)
    {
        float rate = GetCriticalRate(Math.Max(0, s_cp.GetFloat("critical_attack") - t_cp.GetFloat("re_crit")));
        // At rate 0 the roll isn't drawn, while IsMissed draws even then; a change to either
        // shifts the random numbers that follow.
        return rate > 0 && rate >= Chance.value;
    }

    private static float DefenceFactor(JsonTree s_cp, JsonTree t_cp, float atk, bool phy)
    {
        float def = t_cp.GetFloat(phy ? "physical_defense" : "magical_defense");
        float through = phy
            ? s_cp.GetFloat("physical_through") - t_cp.GetFloat("re_physical_through")
            : s_cp.GetFloat("magical_through") - t_cp.GetFloat("re_magical_through");
        float weight = ConfigManager.tables.Formula.AtkCFactor * atk;
        // The clamp keeps penetration from raising defence or turning it negative. Weight 500,
        // defence 500 and through 0.2 give 500 / (500 + 400), about 0.56.
        float factor = weight / (weight + def * (1 - Math.Clamp(through, 0, 1)));
        // Neither attack nor defence: there is nothing to hit with.
        return float.IsNaN(factor) ? 0 : Math.Max(LeastShare, factor);
    }

    private void AddElementAndIncrease(DamageCalContext cxt, JsonTree s, JsonTree t)
    {
        float e = __CalElementAttack(s, t);
        // The floor at 0 keeps a large dmg_decr from turning damage into a negative value.
        float v = cxt.value * (1 + e) * Math.Max(0, 1 + s.GetFloat("dmg_incr") - t.GetFloat("dmg_decr"));
        cxt.value = Numbers.ToInt(v);
        // The element's part within the final value: 1000 with e 0.25 becomes 1250, of which 0.25
        // * 1250 / 1.25 = 250 is the element's.
        cxt.e_val = Numbers.ToInt(e * cxt.value / (1 + e));
    }

    /// <summary>The share that the dealer's element adds.</summary>
    private float __CalElementAttack(JsonTree s, JsonTree t)
    {
        // Only an attacker with a hero record in the current battle has an element; for others the
        // share is 0.
        if (GlobalManager.instance.currentBattleState?.GetHeroProp(m_attackerUID)?.As<HeroRecord>() is not { } hero) return 0;
        int element = ConfigManager.tables.Row<ObjectRow>(hero.Id)?.EType ?? 0;
        if (element < 1 || element > s_elements.Length) return 0;
        (string atk, string def) = s_elements[element - 1];
        int a = s.GetInt(atk);
        // Without attack in its own element the dealer adds nothing, and the target's defence in
        // it isn't read.
        if (a <= 0) return 0;
        return a / (ConfigManager.tables.Formula.ElementAttackFactor + a + t.GetInt(def));
    }

    private bool IsPhysical()
    {
        if (dmg_type is DAMAGE_TYPE.MAGICAL_ATTACK or DAMAGE_TYPE.MAGICAL_AND_HEAL) return false;
        // An unexpected type is logged and then worked out as physical, so the hit still goes on.
        if (dmg_type is not (DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.PHYSICAL_AND_HEAL)) Log.Error($"bad damage type {skillProp}");
        return true;
    }
}
