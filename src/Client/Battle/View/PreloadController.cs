/*
 * Gathers the templates, sounds and effects that a battle needs into a dictionary passed in by the
 * caller. OnStart has to run first, since it fills the skill list and finds the combat controller
 * that the instance walk reads. That walk goes from each skill to its effects and to the monster
 * it summons, while the static entries need only the config tables. Entries are written through
 * the indexer, so a resource reached twice is set again and does not throw.
 */
namespace Dravo.Client;

/// <summary>
/// Knows what a fighter's skills will need, from effects to the monsters that they call, so that it is loaded before the
/// battle and no blow waits for it.
/// </summary>
public sealed class PreloadController : XBattleSmartBehaviour
{
    private JsonTree m_skills = JsonTree.Empty;
    private PropController m_propCtrl = null!;
    private CombatController? m_combatCtrl;

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_combatCtrl = Object.GetCombatController();
        JsonTree? skill = m_propCtrl.As<HeroRecord>().Skill, skills = m_propCtrl.GetSubJsonTree("skills");
        JsonTree? ride = (m_propCtrl.GetObject("actor") as SceneObject)?.GetPropController()?.GetSubJsonTree("ride_skill");
        // Without mount skills, or for a type other than "master", the tree is used as it is and
        // not cloned, so nothing may be written to m_skills on this path.
        if (ride is null || m_propCtrl.As<HeroRecord>().Type != "master")
        {
            m_skills = skill ?? skills ?? JsonTree.Empty;
            return;
        }
        // Cloned because the mount's skills are added to it, and the fighter's own tree must not
        // gain them. Here "skills" goes before the record's Skill, the other way round from the
        // plain case.
        m_skills = (skills ?? skill)?.Clone() ?? new JsonTree();
        foreach ((string id, object? value) in ride)
        {
            if (value is JsonTree tree) tree.prototype ??= ConfigManager.tables.Row<SkillRow>(id);
            // For an id that both have, the mount's entry replaces the fighter's.
            m_skills[id] = value;
        }
    }

    public JsonTree? GetSkillProp(string skillID) => m_combatCtrl?.GetSkillProp(skillID);

    public void GetPreLoadSkillFxResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        if (m_combatCtrl is null) return;
        foreach ((string id, object? _) in m_skills)
        {
            // Only the ids come from m_skills; the data is what the combat controller holds for
            // them. An id that it does not know is logged and passed over, so that the other
            // skills are still gathered.
            if (GetSkillProp(id)?.As<SkillRecord>() is not { } skill)
            {
                Log.Error($"skill not exist id:{id} uid:{m_propCtrl.GetString("uid")}");
                continue;
            }
            if (!skill.IsNotDenied) continue;
            AddSkill(skill, m_propCtrl.As<HeroRecord>().ResPath, preloads);
            string summoned = skill.SummonMonsterId;
            if (summoned.Length > 0) GetSummonMonsterSkillFxResource(summoned, preloads);
        }
    }

    /// <summary>A monster's model and what its skills need, but not whom it calls in turn.</summary>
    public static void GetSummonMonsterSkillFxResource(string summonID, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        // Works from config rows alone, so no living monster is needed. As SummonMonsterId is not
        // followed here, two monsters that call each other cannot keep this running for ever.
        if (ConfigManager.tables.Row<ObjectRow>(summonID) is not { } monster)
        {
            Log.Error("unknown monster to summon: " + summonID);
            return;
        }
        string model = monster.ResPath;
        preloads[model] = WaitForLoadLevel.enProloadTypes.Template;
        foreach ((string id, object? _) in monster.Skill ?? JsonTree.Empty)
        {
            if (ConfigManager.tables.Row<SkillRow>(id) is { } skill) AddSkill(skill.Tree, model, preloads);
            else Log.Error($"skill not exist id:{id} monster:{summonID}");
        }
    }

    /// <summary>
    /// Starts with an empty set, so the effect is walked in full whatever earlier calls have added.
    /// </summary>
    public static void GetPreLoadEffectFxResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, string effectID) =>
        AddEffect(effectID, preloads, []);

    private static void AddSkill(SkillRecord skill, string model, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        if (skill.SkillType != (int)SKILL_TYPE.STATE_SKILL)
        {
            string sound = skill.SoundId;
            // A skill without a sound of its own takes one named after model and action:
            // "knight_m" with "Attack1" gives "knight_m_s_attack1".
            if (sound.Length == 0) sound = model + "_s_" + skill.ExecuteActionId.ToLowerInvariant();
            preloads[sound] = WaitForLoadLevel.enProloadTypes.Audio;
        }
        foreach (string key in (ReadOnlySpan<string>)["prepare_fx", "execute_fx"])
            foreach (JsonTree fx in skill.Tree.GetSubJsonTreeList(key)) FxEffect.GetPreLoadResource(fx.GetString("id"), preloads);
        foreach (string key in (ReadOnlySpan<string>)["heal_fx_id", "damage_fx_id"]) FxEffect.GetPreLoadResource(skill.Tree.GetString(key), preloads);

        // One set serves the whole skill, so an effect named in several of these lists is walked
        // once. The next skill starts with a new set.
        HashSet<string> seen = new HashSet<string>();
        foreach (string effect in skill.LandmineEffectIds) AddEffect(effect, preloads, seen);
        foreach (string key in (ReadOnlySpan<string>)["target_effect", "prepare_effect", "self_effect"])
            foreach (JsonTree effect in skill.Tree.GetSubJsonTreeList(key)) AddEffect(effect.GetString("id"), preloads, seen);
    }

    /// <summary>Effects may cast each other in a ring.</summary>
    private static void AddEffect(string effectID, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, HashSet<string> seen)
    {
        // Marked before its casts are followed: if A casts B and B casts A, the second visit to A
        // ends here. Marked any later, the two would recurse until the stack ran out.
        if (!seen.Add(effectID)) return;
        if (ConfigManager.tables.Row<EffectRow>(effectID) is not { } effect)
        {
            Log.Exception(new KeyNotFoundException("unknown effect id:" + effectID));
            return;
        }
        foreach (string key in (ReadOnlySpan<string>)["start_fx_id", "fx_id", "complete_fx_id", "hit_fx_id"])
            FxEffect.GetPreLoadResource(effect.Tree.GetString(key), preloads);
        foreach (string cast in effect.AttachEffectId) AddEffect(cast, preloads, seen);
    }
}

public static partial class BattleComponentEx
{
    public static PreloadController? GetPreloadController(this SceneObject o) => o.GetComponent<PreloadController>();
}
