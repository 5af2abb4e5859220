namespace Dravo.Client;

/// <summary>What an effect does in its sender's name, also when he is no more.</summary>
public partial class XObjectEffect
{
    private const int Physical = 1;

    /// <summary>Casts another effect; returns its uid, "" when the target doesn't take it.</summary>
    public string AddObjectEffectTo(SceneObject? target, string effect_id, JsonTree? last_effect_ctx)
    {
        if (!m_attacker.IsAlive() || !target.IsAlive()) return "";
        string skill = ConfigManager.tables.Row<EffectRow>(effect_id)?.SkillId ?? "";
        SkillRecord? skillProp = skill.Length == 0 ? m_skillProp : m_attacker.GetCombatController()?.GetSkillProp(skill);
        return EffectBuilder.AddXObjectEffect(
            m_attacker, target, effect_id, skillProp, m_camp, m_attackerID, m_attackerUID, m_attacker_cp, m_attackerLevel, last_effect_ctx);
    }

    protected void CastEffects(List<string> effects, SceneObject? target, JsonTree? last_effect_ctx = null)
    {
        foreach (string id in effects) AddObjectEffectTo(target, id, last_effect_ctx);
    }

    /// <summary>A hit by the formula.</summary>
    /// <param name="isAnswer">The hit answers another one, so that nobody answers it in turn.</param>
    public DamageCalResult DoEffectDamage(SceneObject? target, float depth, DAMAGE_TYPE dmg_type, int extra_atk, bool isAnswer = false) =>
        CombatController.DoDamage(target, Hit(dmg_type, 0, extra_atk, isAnswer), depth);

    /// <summary>A hit of a fixed amount. One of nothing is no hit, while a damage context without an amount asks the formula.</summary>
    /// <param name="isAnswer">The hit answers another one, so that nobody answers it in turn.</param>
    public DamageCalResult DoDirectDamage(SceneObject? target, int directDmg, DAMAGE_TYPE dmg_type, int extra_atk, bool isAnswer = false) =>
        directDmg < 1 ? DamageCalResult.EMPTY : CombatController.DoDamage(target, Hit(dmg_type, directDmg, extra_atk, isAnswer), 1);

    public HealObject? DoEffectHeal(SceneObject? target, float depth, int direct_heal) => CombatController.DoHeal(target, new HealContext
    {
        attackerUID = m_attackerUID,
        attacker = m_attacker,
        attackerLevel = m_attackerLevel,
        attacker_cp = m_attacker_cp,
        skillProp = m_skillProp,
        camp = m_camp,
        directHealValue = direct_heal,
    }, depth);

    public DAMAGE_TYPE GetDamageType()
    {
        int own = m_prop.DamageType;
        if (own != 0) return (DAMAGE_TYPE)own;
        return m_skillProp.SkillAttr == Physical ? DAMAGE_TYPE.PHYSICAL_ATTACK : DAMAGE_TYPE.MAGICAL_ATTACK;
    }

    /// <summary>A number of this effect or, without one, of the effect whose end cast it, and so on.</summary>
    public int GetIntInContext(string key, int def)
    {
        for (JsonTree? tree = m_prop; tree is not null; tree = tree.GetSubJsonTree("last_effect_ctx"))
            if (tree.ContainsKey(key)) return tree.GetInt(key);
        return def;
    }

    private DamageContext Hit(DAMAGE_TYPE type, int direct, int extra, bool isAnswer = false) => new()
    {
        attackerUID = m_attackerUID,
        attacker = m_attacker,
        attackerLevel = m_attackerLevel,
        attacker_cp = m_attacker_cp,
        skillProp = m_skillProp,
        damageType = type,
        camp = m_camp,
        directDmgValue = direct,
        extraAttack = extra,
        effect_ctx = m_prop,
        isAnswer = isAnswer,
    };
}
