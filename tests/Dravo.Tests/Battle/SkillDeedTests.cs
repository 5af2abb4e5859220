namespace Dravo.Tests.Battle;

/// <summary>Every skill of every hero, monster, boss and mount does in a battle what its row says.</summary>
[Collection("client")]
public sealed class SkillDeedTests
{
    private static readonly string[] s_casts = ["attach_effect_id", "attacker_attach_effect_id", "cast_effect", "cast_effect_attacker", "end_effect", "end_effect_sender"];

    /// <summary>Over before anybody can look; tests of their own show what they do.</summary>
    private static readonly string[] s_momentary = ["Summon", "SweepingStrike", "ConditionProperty"];

    /// <summary>The player's own hero, who rides.</summary>
    private const string Host = "139";

    [Fact]
    public void Skills_deal_heal_and_put_on_what_they_say()
    {
        using GameDriver game = new GameDriver();
        List<string> faults = new List<string>();
        foreach ((string skill, string owner) in SkillsInUse())
        {
            JsonTree row = ConfigManager.GetConfig("skill", skill)!;
            bool isPassive = row.GetInt("skill_type") == (int)SKILL_TYPE.STATE_SKILL;
            SkillTrial trial = new SkillTrial(owner);
            trial.Watch(0.2f);
            if (!isPassive) trial.Use(skill);
            trial.Watch(isPassive ? 0.3f : 4);
            foreach (string fault in Missing(row, trial)) faults.Add($"{row.GetString("name")} of {owner}: {fault}");
        }
        Assert.Empty(faults);
    }

    /// <summary>What a passive skill waits for happens, and its answer comes.</summary>
    [Fact]
    public void Passive_skills_answer_what_they_wait_for()
    {
        using GameDriver game = new GameDriver();
        List<string> faults = new List<string>();
        foreach ((string skill, string owner) in SkillsInUse())
            foreach (JsonTree effect in EffectsOf(ConfigManager.GetConfig("skill", skill)!))
            {
                // A mere chance proves nothing.
                if (effect.GetString("effect_type") != "CombatEventTrigger" || effect.GetFloat("base_value_added") > 0) continue;
                SkillTrial trial = new SkillTrial(owner);
                trial.Watch(0.2f);
                if (ConfigManager.GetConfig("skill", skill)!.GetInt("skill_type") != (int)SKILL_TYPE.STATE_SKILL)
                {
                    trial.Use(skill);
                    trial.Watch(2);
                }
                trial.Provoke(effect.GetString("event"));
                trial.Watch(3);
                if (!Casts(effect).Any(trial.HasSeen)) faults.Add($"{effect.GetString("id")} does nothing on {effect.GetString("event")}");
            }
        Assert.Empty(faults);
    }

    /// <summary>Each skill once, with the first fighter that has it.</summary>
    private static SortedDictionary<string, string> SkillsInUse()
    {
        SortedDictionary<string, string> found = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach ((string id, object? value) in ConfigManager.GetConfig("object")!)
            if (value is JsonTree row && row.GetString("type") is "hero" or "monster" or "boss")
                foreach ((string skill, object? _) in ((JsonTree)value!).GetSubJsonTree("skill") ?? JsonTree.Empty) found.TryAdd(skill, id);
        foreach ((string _, object? ride) in ConfigManager.GetConfig("ride")!) found.TryAdd(((JsonTree)ride!).GetString("skill_id"), Host);
        return found;
    }

    private static IEnumerable<string> Missing(JsonTree skill, SkillTrial trial)
    {
        DAMAGE_TYPE type = (DAMAGE_TYPE)skill.GetInt("damage_type");
        bool isHit = skill.GetFloat("execute_depth") > 0;
        if (isHit && type is DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK && trial.Damage == 0) yield return "no damage";
        if (isHit && type == DAMAGE_TYPE.HEAL && trial.Healing == 0) yield return "no healing";
        if (skill.GetString("summon_monster_id").Length > 0 && trial.Newcomers == 0) yield return "nobody comes";
        foreach (JsonTree effect in EffectsOf(skill))
            if (!IsSeen(effect, trial, 0)) yield return $"no {effect.GetString("id")}";
    }

    /// <summary>Some are gone in the moment in which they have cast others: those speak for them.</summary>
    private static bool IsSeen(JsonTree effect, SkillTrial trial, int depth) =>
        trial.HasSeen(effect.GetString("id")) || s_momentary.Contains(effect.GetString("effect_type"))
        || (depth < 3 && Casts(effect).Any(id => IsSeen(ConfigManager.GetConfig("effect", id)!, trial, depth + 1)));

    private static IEnumerable<string> Casts(JsonTree effect) => s_casts.SelectMany(effect.GetStringList);

    private static IEnumerable<JsonTree> EffectsOf(JsonTree skill) =>
        (from list in (string[])["target_effect", "self_effect"]
         from entry in skill.GetSubJsonTree(list) ?? JsonTree.Empty
         where entry.Value is JsonTree
         select ((JsonTree)entry.Value!).GetString("id"))
        .Concat(skill.GetStringList("summon_effect_ids")).Select(static id => ConfigManager.GetConfig("effect", id)!);
}
