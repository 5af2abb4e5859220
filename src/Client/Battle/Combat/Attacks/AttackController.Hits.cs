namespace Dravo.Client;

/// <summary>What the attack types combine: effects on show, single hits, summons.</summary>
public abstract partial class AttackController
{
    /// <summary>Shows the skill's effects; those that fly report whom they hit, and the last one's end.</summary>
    public virtual void AttackTargets(CsCallbackFunc? on_fx_hit_target, CsCallbackFunc? on_over)
    {
        if (m_attackCxt.skillProp.GetSubJsonTree("execute_fx") is not { } table) return;
        foreach ((string _, object? value) in table)
            if (value is JsonTree row) __play_single_exec_fx(row, on_fx_hit_target, on_over);
    }

    public void __play_single_exec_fx(JsonTree exec_fx_cfg, CsCallbackFunc? on_fx_hit_target, CsCallbackFunc? on_over)
    {
        string id = exec_fx_cfg.GetString("id");
        if (ConfigManager.GetConfig("fx", id) is not { } row)
        {
            Log.Error("unknown fx ,id:" + id);
            return;
        }
        AttackFx fx = FxFor(id, row, on_fx_hit_target, on_over);
        float begin = exec_fx_cfg.GetFloat("begin_time");
        float interval = exec_fx_cfg.GetFloat("interval", 0.2f);
        switch ((FX_TARGET_TYPE)exec_fx_cfg.GetInt("target_type"))
        {
            case FX_TARGET_TYPE.SELF:
                fx.ShowOnAttacker(begin);
                break;
            case FX_TARGET_TYPE.TARGET:
                for (int k = 0; k < m_targets.Count; k++) fx.LaunchAt(begin + interval * k, m_targets[k]);
                break;
            case FX_TARGET_TYPE.TARGET_POINT:
                for (int k = 0; k < m_targets.Count; k++) fx.LaunchAtPlaceOf(begin + interval * k, m_targets[k]);
                break;
            case FX_TARGET_TYPE.AREA_FRONT:
                fx.LaunchAtPoint(begin, m_attackCxt.areaFront);
                break;
            case FX_TARGET_TYPE.AREA_CENTER:
                fx.LaunchAtPoint(begin, m_attackCxt.areaCenter);
                break;
            case FX_TARGET_TYPE.AREA_FAR:
                fx.LaunchAtPoint(begin, m_attackCxt.areaFar);
                break;
            case FX_TARGET_TYPE.AREA_SELECTED_POINT:
                for (int k = 0; k < m_spots.Count; k++) fx.LaunchAtPoint(begin + interval * k, m_spots[k]);
                break;
        }
    }

    /// <summary>One hit: the skill's effects first, then damage or heal, at once or at the skill's moments.</summary>
    public void Do_Damage(SceneObject? target)
    {
        if (target.IsNullOrDead()) return;
        try
        {
            Hit(target);
        }
        catch (Exception e)
        {
            GlobalManager.LogError($"skill id:{m_attackCxt.skillProp.GetString("id")} {e}");
        }
    }

    /// <summary>Hits everybody in the skill's small range around a place.</summary>
    protected void HitAround(Vector3 pos)
    {
        foreach (SceneObject target in SkillHelper.FindTargetInSmallRange(m_attackCxt.skillProp, m_attackCxt.camp, pos)) Do_Damage(target);
    }

    public void AddTargetEffects(SceneObject? target)
    {
        if (target.IsNullOrDead() || m_attackCxt.skillProp.GetSubJsonTree("target_effect") is not { } table) return;
        foreach ((string _, object? value) in table)
        {
            if (value is not JsonTree row) continue;
            string id = row.GetString("id");
            if (ConfigManager.GetConfig("effect", id) is null)
            {
                GlobalManager.LogError("effect config error" + id);
                return;
            }
            float begin = row.GetFloat("begin_time");
            if (begin <= 0) AddTargetEffect(target, id);
            else AddTargetEffectLater(begin, target, id);
        }
    }

    public void CreateLandMine()
    {
        JsonTree skill = m_attackCxt.skillProp;
        string monster = skill.GetString("summon_monster_id");
        if (monster.Length == 0) return;
        Summon(skill, monster);
    }

    private void Summon(JsonTree skill, string monster) => DelayCall(skill.GetFloat("summon_delay"), _ =>
    {
        for (int n = skill.GetFloorInt("summon_count", 1); n > 0 && !IsAttackerDead(); n--)
            SkillHelper.CreateSummonMonster(m_attackCxt.attacker!, skill, SummonPlace(skill), monster);
    });

    private void AddTargetEffect(SceneObject target, string id)
    {
        if (!target.IsNullOrDead()) EffectBuilder.AddXObjectEffect(m_attackCxt.attacker, target, m_attackCxt, id);
    }

    // A method of its own: its closure costs nothing where the effect comes at once.
    private void AddTargetEffectLater(float delay, SceneObject target, string id) => DelayCall(delay, _ => AddTargetEffect(target, id));

    private Vector3 SummonPlace(JsonTree skill)
    {
        if (skill.GetInt("summon_pos") == 1)
            return GridManager.instance.GetGridCenter(GridManager.instance.FindEmptyGridNearby(m_attackCxt.attacker!));
        return m_attackCxt.spots.Count > 0 ? m_attackCxt.spots[0] : m_attackCxt.areaCenter;
    }

    private void Hit(SceneObject target)
    {
        JsonTree skill = m_attackCxt.skillProp;
        List<float> moments = skill.GetFloatList("execute_begin_time", true);
        float depth = skill.GetFloat("execute_depth", 1);
        string camp = target.GetPropController()!.GetString("camp");
        DAMAGE_TYPE type = DamageObject.GetFinalDamageType(m_attackCxt.damageType, m_attackCxt.camp, camp);
        AddTargetEffects(target);
        if (type is DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK)
        {
            if (moments.Count == 0) Strike(target, type, depth);
            else foreach (float t in moments) StrikeLater(t, target, type, depth);
        }
        else if (type == DAMAGE_TYPE.HEAL)
        {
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
        context.damageType = type;
        CombatController.DoDamage(target, context, depth);
    }
}
