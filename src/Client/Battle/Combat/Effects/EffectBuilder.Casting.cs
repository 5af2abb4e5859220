namespace Dravo.Client;

/// <summary>The ways in which skills, attacks, states and other effects put effects on fighters.</summary>
public static partial class EffectBuilder
{
    /// <summary>Fights cast many effects: their parameters share one set of names. The last two are for states that effects begin.</summary>
    private static readonly JsonTree s_parameters = JsonTree.Parse("""
        {"effect_id": "", "sender": "", "master": "", "belong_skill_id": "", "level": 0, "skill_prop": "", "camp": "", "attacker_uid": "", "attacker_id": "",
         "attacker_cp": "", "attacker_level": 0, "area_center": "", "targets": "", "last_effect_ctx": "", "keep_time": 0, "name": "", "parent_state": ""}
        """)!;

    /// <summary>The parameters of an effect that one fighter puts on another through a skill.</summary>
    public static JsonTree FillEffectCreateContext(string effect_id, SceneObject source, SceneObject master, SkillRecord? skillProp)
    {
        EffectRecord ps = s_parameters.CreateAlike();
        ps.EffectId = effect_id;
        FillBySender(ps, source, master, skillProp);
        return ps;
    }

    /// <summary>From an attack; returns the effect's uid, "" when the target doesn't take it.</summary>
    public static string AddXObjectEffect(SceneObject? source, SceneObject target, in AttackContext attackCxt, string effectID)
    {
        EffectRecord ps = Describe(
            source, target, effectID, attackCxt.skillProp, attackCxt.camp, attackCxt.attackerID, attackCxt.attackerUID, attackCxt.attacker_cp, attackCxt.attackerLevel);
        ps.AreaCenter = attackCxt.areaCenter;
        // A copy: the attack uses its list again for the next one while the effect may still run.
        ps.Targets = new List<SceneObject>(attackCxt.targets);
        return Add(target, ps);
    }

    /// <summary>From data kept of a sender, who may be dead by now.</summary>
    public static string AddXObjectEffect(
        SceneObject? source, SceneObject target, string effectID, SkillRecord? skillProp, string camp, string attackerID, string attackerUID,
        JsonTree? cp, int attackerLevel, JsonTree? last_effect_ctx)
    {
        EffectRecord ps = Describe(source, target, effectID, skillProp, camp, attackerID, attackerUID, cp, attackerLevel);
        if (last_effect_ctx is not null) ps.LastEffectCtx = last_effect_ctx;
        return Add(target, ps);
    }

    /// <summary>Adds to an effect's parameters who sends it, as he is now.</summary>
    internal static void FillBySender(EffectRecord ps, SceneObject source, SceneObject master, SkillRecord? skillProp)
    {
        PropController sender = source.GetPropController()!;
        Fill(ps, source, master, skillProp, sender.GetString("camp"), sender.GetString("id"), sender.GetString("uid"),
            source.GetCombatController()?.GetCombatProps(), sender.GetInt("level"));
    }

    private static EffectRecord Describe(
        SceneObject? source, SceneObject target, string effectID, SkillRecord? skillProp, string camp, string attackerID, string attackerUID, JsonTree? cp, int attackerLevel)
    {
        EffectRecord ps = s_parameters.CreateAlike();
        ps.EffectId = effectID;
        Fill(ps, source, target, skillProp, camp, attackerID, attackerUID, cp, attackerLevel);
        return ps;
    }

    private static void Fill(
        EffectRecord ps, SceneObject? source, SceneObject master, SkillRecord? skillProp, string camp, string attackerID, string attackerUID, JsonTree? cp, int attackerLevel)
    {
        ps.Sender = source;
        ps.Master = master;
        ps.BelongSkillId = skillProp?.Id ?? "";
        ps.Level = skillProp?.Level ?? 0;
        ps.SkillProp = skillProp;
        ps.Camp = camp;
        ps.AttackerUid = attackerUID;
        ps.AttackerId = attackerID;
        ps.AttackerCp = cp;
        ps.AttackerLevel = attackerLevel;
    }

    private static string Add(SceneObject target, EffectRecord ps) =>
        target.GetEffectController() is { } effects && CreateEffect(ps) is { } effect ? effects.AddEffect(effect) : "";
}
