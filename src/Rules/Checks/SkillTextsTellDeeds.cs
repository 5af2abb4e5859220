using System.Collections;
using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>
/// "Freezes one foe", "strikes three times", "the weakest friend": where a skill's text says so, its row does so, and what weighs most isn't left
/// out. The texts that tell before a fight how a foe fights are held against all his skills. Words that aren't here nobody compares:
/// "bench skills" prints texts beside what happened.
/// </summary>
[DataCheck(IsForTests = true)]
internal sealed class SkillTextsTellDeeds : IDataCheck
{
    private const int Heals = 3, Steps = 4;

    /// <summary>By "target_filter_type".</summary>
    private static readonly Dictionary<int, string> s_whom = new() { [9] = "strongest", [11] = "weakest", [12] = "rear" };

    /// <summary>
    /// What a text says, as a pattern; what tells the same in jest, though elsewhere it may mean nothing; and the deeds of which one must then be
    /// there. The first deed has to be told, unless there is null in the middle. A word that a new text uses otherwise needs a narrower pattern.
    /// </summary>
    private static readonly (Regex Words, Regex? Telling, string[] Deeds)[] s_promises =
    [
        Promise(@"\bstuns\b|to sleep|\bdozes\b|see stars", "laughs|sings", "Dizzy", "LeanBackAndDizzy"),
        Promise(@"\bfreez", "", "Frozen"),
        Promise(@"cannot move|\bholds? (one|a group|all|them)|feet are stuck|\broots the\b", "", "NoMove", "Dizzy"),
        Promise("somewhere else|swallows the", "the door", "Banish"),
        Promise("gets? up", "", "Reborn"),
        Promise("be healed", "", "CanNotBeHeal"),
        Promise(@"\bcalls\b", "", "call"),
        Promise(@"twice\.", "two daggers", "2 blows"),
        Promise("three times", "rain", "3 blows"),
        Promise("nine times", "", "9 blows"),
        Promise(@"push(es)? .* back|throws (back|the|foes)|fly back", null, "HitBack", "HitFly", "Bounce"),
        Promise(@"\bheal(s|ing)?\b|little health|gets back|as health", null, "Heal", "SuckBlood", "DamageToHp", "heal_output"),
        Promise("weakest|lowest health", null, "weakest"),
        Promise("strongest|highest attack", null, "strongest"),
        Promise("(to|behind|dazzles) the back|the last foe|stands last|friends? in front|over the front", null, "rear"),
        Promise("(no|an) ultimate", null, "ForbidSkillType"),
        Promise(@"\barmour\b", null, "physical_defense"),
        Promise(@"\bward\b", null, "magical_defense"),
        Promise(@"\bspeed\b|faster|\bslow", null, "attack_speed"),
        Promise(@"\baim\b|always hits", null, "hit"),
        Promise(@"\bdodge\b", null, "miss"),
        Promise(@"\bcritical\b", null, "critical_attack"),
        Promise(@"\bgusto\b", null, "rage", "rage_recover_value"),
    ];

    public void Run(GameData data, Report report)
    {
        JsonTree texts = GameTexts.ReadEnglishOfTables(data.Folder);
        foreach (SkillRow skill in data.Tables.Rows<SkillRow>())
        {
            HashSet<string> deeds = DeedsOf(data.Tables, skill);
            Compare("skill", skill.Id, texts.GetString(skill.Desc), deeds);
            foreach ((Regex _, Regex? telling, string[] able) in s_promises)
                if (telling is not null && deeds.Contains(able[0]) && texts.GetString(skill.Desc) is { Length: > 0 } text && !telling.IsMatch(text))
                    report.Error("skill", skill.Id, $"its text doesn't tell of {able[0]}: {text}");
        }
        foreach (ObjectRow foe in data.Tables.Rows<ObjectRow>())
        {
            // A boss's kind is described with all that the boss does, and has one skill itself.
            if (foe.Name2.Contains("_kind_")) continue;
            IEnumerable<SkillRow?> skills = (foe.Skill ?? JsonTree.Empty).Keys.Select(id => data.Tables.Row<SkillRow>(id));
            Compare("object", foe.Id, texts.GetString($"{foe.Name2}_way"), [.. skills.OfType<SkillRow>().SelectMany(skill => DeedsOf(data.Tables, skill))]);
        }

        void Compare(string table, string row, string text, HashSet<string> deeds)
        {
            foreach ((Regex words, Regex? _, string[] able) in s_promises)
                if (words.IsMatch(text) && !deeds.Overlaps(able)) report.Error(table, row, $"its text promises {able[0]}, which isn't so: {text}");
        }
    }

    private static (Regex Words, Regex? Telling, string[] Deeds) Promise(string words, string? jest, params string[] deeds) =>
        (Pattern(words), jest switch { null => null, "" => Pattern(words), _ => Pattern($"{words}|{jest}") }, deeds);

    private static Regex Pattern(string words) => new(words, RegexOptions.IgnoreCase);

    private static HashSet<string> DeedsOf(GameTables tables, SkillRow skill)
    {
        HashSet<string> deeds = [skill.AttackType, $"{skill.ExecuteBeginTime.Count} blows", s_whom.GetValueOrDefault(skill.TargetFilterType, "")];
        if (skill.DamageType == Heals) deeds.Add("Heal");
        if (skill.SummonMonsterId.Length > 0 && !skill.SummonNonTrackable) deeds.Add("call");
        Gather(tables, skill.Tree, deeds, Steps);
        return deeds;
    }

    /// <summary>Kinds and properties of all effects that a value names, and of those that they bring.</summary>
    private static void Gather(GameTables tables, object? value, HashSet<string> deeds, int steps)
    {
        if (value is string id && steps > 0 && tables.Row<EffectRow>(id) is { } effect)
        {
            deeds.UnionWith([effect.EffectType, effect.NumericType]);
            Gather(tables, effect.Tree, deeds, steps - 1);
        }
        else if (value is JsonTree tree) foreach (object? member in tree.Values) Gather(tables, member, deeds, steps);
        else if (value is IEnumerable list and not string) foreach (object? member in list) Gather(tables, member, deeds, steps);
    }
}
