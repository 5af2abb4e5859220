/*
 * Applies a skill to those it reaches and summons its monsters. Do_Damage lets Hit add the target
 * effects and then pass damage or healing to CombatController, at once or through DelayCall. Each
 * delayed piece counts as open work, so the attack lasts until it has run; what is still waiting
 * when the attack ends is dropped.
 */
namespace Dravo.Client;

/// <summary>What an attack does to whom it reaches, and whom it calls.</summary>
public abstract partial class AttackController
{
    /// <summary>One hit: the skill's effects first, then damage or heal, at once or at the skill's moments.</summary>
    public void Do_Damage(SceneObject? target)
    {
        if (target.IsNullOrDead()) return;
        // A failure at one target is logged here, so HitAround still reaches the others. Delayed
        // strikes and heals run later from FireDueCalls, outside this try.
        try
        {
            Hit(target);
        }
        catch (Exception e)
        {
            Log.Error($"skill id:{m_attackCxt.skillProp.Id} {e}");
        }
    }

    /// <summary>Hits everybody in the skill's small range around a place.</summary>
    protected void HitAround(Vector3 pos)
    {
        foreach (SceneObject target in SkillHelper.FindTargetInSmallRange(m_attackCxt.skillProp, m_attackCxt.camp, pos)) Do_Damage(target);
    }

    public void AddTargetEffects(SceneObject? target)
    {
        if (target.IsNullOrDead() || m_attackCxt.skillProp.TargetEffect is not { } table) return;
        foreach ((string _, object? value) in table)
        {
            if (value is not JsonTree row) continue;
            string id = row.GetString("id");
            // An unknown id ends the walk: rows before it have taken effect or are waiting, rows
            // after it are skipped.
            if (ConfigManager.tables.Row<EffectRow>(id) is null)
            {
                Log.Error("effect config error" + id);
                return;
            }
            float begin = row.GetFloat("begin_time");
            if (begin <= 0) AddTargetEffect(target, id);
            else AddTargetEffectLater(begin, target, id);
        }
    }

    /// <summary>
    /// Does nothing for a skill that names no monster. Without a delay the monsters appear within
    /// this call.
    /// </summary>
    public void CreateLandMine()
    {
        SkillRecord skill = m_attackCxt.skillProp;
        string monster = skill.SummonMonsterId;
        if (monster.Length == 0) return;
        Summon(skill, monster);
    }

    private void Summon(SkillRecord skill, string monster) => DelayCall(skill.SummonDelay, _ =>
    {
        // The attacker is checked before each monster, so its death stops the rest. The place is
        // also looked up anew for each one.
        for (int n = skill.SummonCount; n > 0 && !IsAttackerDead(); n--)
            SkillHelper.CreateSummonMonster(m_attackCxt.attacker!, skill, SummonPlace(skill), monster);
    });

    private void AddTargetEffect(SceneObject target, string id)
    {
        // Asked again because the target may have died during the delay.
        if (!target.IsNullOrDead()) EffectBuilder.AddXObjectEffect(m_attackCxt.attacker, target, m_attackCxt, id);
    }

    // A method of its own: its closure costs nothing where the effect comes at once.
    private void AddTargetEffectLater(float delay, SceneObject target, string id) => DelayCall(delay, _ => AddTargetEffect(target, id));

    /// <summary>
    /// With SummonPos 1 it is the centre of an empty cell near the attacker, otherwise the first
    /// selected spot, or the area's centre when none was selected. The attacker must exist, which
    /// the loop in Summon has just checked.
    /// </summary>
    private Vector3 SummonPlace(SkillRecord skill)
    {
        if (skill.SummonPos == 1)
            return GridManager.instance.GetGridCenter(GridManager.instance.FindEmptyGridNearby(m_attackCxt.attacker!));
        return m_attackCxt.spots.Count > 0 ? m_attackCxt.spots[0] : m_attackCxt.areaCenter;
    }

    /// <summary>
    /// The type is settled from the skill's type and both camps. A type that is neither damage nor
    /// heal leaves only the target effects.
    /// </summary>
    private void Hit(SceneObject target)
    {
        SkillRecord skill = m_attackCxt.skillProp;
        List<float> moments = skill.ExecuteBeginTime;
        float depth = skill.ExecuteDepth;
        string camp = target.GetPropController()!.GetString("camp");
        DAMAGE_TYPE type = DamageObject.GetFinalDamageType(m_attackCxt.damageType, m_attackCxt.camp, camp);
        AddTargetEffects(target);
        if (type is DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK)
        {
            // Each moment is a full strike: moments of 0.2 and 0.5 give two, both with the same
            // depth.
            if (moments.Count == 0) Strike(target, type, depth);
            else foreach (float t in moments) StrikeLater(t, target, type, depth);
        }
        else if (type == DAMAGE_TYPE.HEAL)
        {
            // The heal context is taken once, now, and serves all moments, whereas Strike builds a
            // damage context for each blow.
            Heal(new HealObject(target, HealObject.GetHealContext(m_attackCxt)), moments, depth);
        }
    }

    private void StrikeLater(float delay, SceneObject target, DAMAGE_TYPE type, float depth) => DelayCall(delay, _ => Strike(target, type, depth));

    private void Heal(HealObject heal, List<float> moments, float depth)
    {
        if (moments.Count == 0) CombatController.DoHeal(heal, depth);
        else foreach (float t in moments) HealLater(t, heal, depth);
    }

    private void HealLater(float delay, HealObject heal, float depth) => DelayCall(delay, _ => CombatController.DoHeal(heal, depth));

    private void Strike(SceneObject target, DAMAGE_TYPE type, float depth)
    {
        DamageContext context = DamageObject.GetDamageContext(m_attackCxt);
        // Puts in the type that Hit settled for this target, in place of the one the context was
        // built with.
        context.damageType = type;
        CombatController.DoDamage(target, context, depth);
    }
}
