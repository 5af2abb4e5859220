namespace Dravo.Rules;

/// <summary>What a skill shows, does and calls stands in the tables. These names lie too deep for the list of references.</summary>
[DataCheck]
internal sealed class SkillsAreWhole : IDataCheck
{
    private static readonly string[] s_attacks = ["general", "fly", "fly_collider", "fall", "chain_many", "fly_many"];

    private static readonly (string Path, string Target)[] s_steps =
    [
        ("prepare_fx", "fx"), ("execute_fx", "fx"), ("prepare_effect", "effect"), ("target_effect", "effect"), ("self_effect", "effect")
    ];

    public void Run(GameData data, Report report)
    {
        foreach ((string id, object? value) in data.Tables.Table("skill"))
        {
            JsonTree skill = (JsonTree)value!;
            if (!s_attacks.Contains(skill.GetString("attack_type"))) report.Error("skill", id, $"attack_type {skill.GetString("attack_type")} is unknown");
            foreach ((string path, string target) in s_steps) CheckSteps(data, report, id, skill, path, target);
            CheckSummon(data, report, id, skill);
            // The charge reads the far limit from the second number.
            if (skill.GetBool("is_bvr_skill") && skill.GetStringList("bvr_skill_distance").Count != 2) report.Error("skill", id, "bvr_skill_distance needs near and far");
        }
    }

    private static void CheckSteps(GameData data, Report report, string id, JsonTree skill, string path, string target)
    {
        foreach (var (_, step) in skill.GetSubJsonTree(path) ?? JsonTree.Empty)
        {
            string named = ((JsonTree)step!).GetString("id");
            if (data.Tables.Row(target, named) is null) report.Error("skill", id, $"{path} names {named}, which table {target} lacks");
        }
    }

    private static void CheckSummon(GameData data, Report report, string id, JsonTree skill)
    {
        string monster = skill.GetString("summon_monster_id");
        if (monster.Length > 0 && data.Tables.Row<ObjectRow>(monster) is null) report.Error("skill", id, $"summon_monster_id names {monster}, which table object lacks");
        foreach (string effect in skill.GetStringList("summon_effect_ids"))
        {
            if (data.Tables.Row<EffectRow>(effect) is null) report.Error("skill", id, $"summon_effect_ids names {effect}, which table effect lacks");
        }
    }
}
