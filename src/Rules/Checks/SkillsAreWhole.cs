/*
 * Checks each skill's attack type, the fx and effects of its steps, what it summons, and the two
 * distances of a charge. Run goes through the skills and leaves steps and summons to two helpers,
 * which report on the skill that names the missing row.
 */
namespace Dravo.Rules;

/// <summary>What a skill shows, does and calls stands in the tables. These names lie too deep for the list of references.</summary>
[DataCheck]
internal sealed class SkillsAreWhole : IDataCheck
{
    private static readonly string[] s_attacks = ["general", "fly", "fly_collider", "fall", "chain_many", "fly_many"];

    /// <summary>
    /// The ids lie one level below these paths, in the "id" of each member, where the kinds of
    /// ReferencesExist don't reach.
    /// </summary>
    private static readonly (string Path, string Target)[] s_steps =
    [
        ("prepare_fx", "fx"), ("execute_fx", "fx"), ("prepare_effect", "effect"), ("target_effect", "effect"), ("self_effect", "effect")
    ];

    public void Run(GameData data, Report report)
    {
        foreach (SkillRow skill in data.Tables.Rows<SkillRow>())
        {
            if (!s_attacks.Contains(skill.AttackType)) report.Error("skill", skill.Id, $"attack_type {skill.AttackType} is unknown");
            foreach ((string path, string target) in s_steps) CheckSteps(data, report, skill.Id, skill, path, target);
            CheckSummon(data, report, skill.Id, skill);
            // The charge reads the far limit from the second number.
            if (skill.IsBvrSkill && skill.BvrSkillDistance.Count != 2) report.Error("skill", skill.Id, "bvr_skill_distance needs near and far");
        }
    }

    private static void CheckSteps(GameData data, Report report, string id, SkillRow skill, string path, string target)
    {
        // A skill without this path has no such steps, and nothing is reported. The members' own
        // names don't matter.
        foreach (var (_, step) in skill.Tree.GetSubJsonTree(path) ?? JsonTree.Empty)
        {
            // Each step must be a tree: the cast throws on any other kind of value.
            string named = ((JsonTree)step!).GetString("id");
            if (data.Tables.Row(target, named) is null) report.Error("skill", id, $"{path} names {named}, which table {target} lacks");
        }
    }

    private static void CheckSummon(GameData data, Report report, string id, SkillRow skill)
    {
        string monster = skill.SummonMonsterId;
        // An empty id means that the skill calls nobody.
        if (monster.Length > 0 && data.Tables.Row<ObjectRow>(monster) is null) report.Error("skill", id, $"summon_monster_id names {monster}, which table object lacks");
        // These ids are checked even if no monster is named, and an empty one isn't passed over as
        // it is above.
        foreach (string effect in skill.SummonEffectIds)
        {
            if (data.Tables.Row<EffectRow>(effect) is null) report.Error("skill", id, $"summon_effect_ids names {effect}, which table effect lacks");
        }
    }
}
