/*
 * Tries skills from the tables in small battles and compares the outcome with what their rows
 * promise. SkillsInUse pairs each skill with an owner, and a fresh SkillTrial per case plays the
 * battle and keeps the record. Missing and IsSeen then read that record against the row and its
 * effects. The two table-wide tests gather faults in a list and assert at the end, so one bad row
 * doesn't hide the next.
 */
namespace Dravo.Tests.Battle;

/// <summary>Every skill of every hero, monster, boss and mount does in a battle what its row says.</summary>
[Collection("client")]
public sealed class SkillDeedTests
{
    /// <summary>
    /// Fields of an effect's tree that list the ids of further effects; Casts follows them.
    /// </summary>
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
            SkillRow row = ConfigManager.tables.Row<SkillRow>(skill)!;
            bool isPassive = row.SkillType == (int)SKILL_TYPE.STATE_SKILL;
            SkillTrial trial = new SkillTrial(owner);
            trial.Watch(0.2f);
            // Another clip would stand in, and with it another time to the blow.
            if (!trial.Caster.GetComponent<AnimationController>()!.HaveState(row.ExecuteActionId)) faults.Add($"{row.Name} of {owner}: no clip {row.ExecuteActionId}");
            // A passive skill isn't cast: its effects must show by themselves soon after the
            // start, while an active one gets 4 seconds to land.
            if (!isPassive) trial.Use(skill);
            trial.Watch(isPassive ? 0.3f : 4);
            foreach (string fault in Missing(row, trial)) faults.Add($"{row.Name} of {owner}: {fault}");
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
            foreach (EffectRow effect in EffectsOf(ConfigManager.tables.Row<SkillRow>(skill)!))
            {
                // A mere chance proves nothing.
                if (effect.EffectType != "CombatEventTrigger" || effect.BaseValueAdded > 0) continue;
                SkillTrial trial = new SkillTrial(owner);
                trial.Watch(0.2f);
                // The trigger of an active skill is there only once the skill has been cast; a
                // passive one needs no cast.
                if (ConfigManager.tables.Row<SkillRow>(skill)!.SkillType != (int)SKILL_TYPE.STATE_SKILL)
                {
                    trial.Use(skill);
                    trial.Watch(2);
                }
                trial.Provoke(effect.Event);
                trial.Watch(3);
                // One of the effects that the trigger casts directly is enough.
                if (!Casts(effect).Any(trial.HasSeen)) faults.Add($"{effect.Id} does nothing on {effect.Event}");
            }
        Assert.Empty(faults);
    }

    [Fact]
    public void A_baker_hits_harder_for_each_friend_who_faints()
    {
        using GameDriver game = new GameDriver();
        SkillTrial trial = new SkillTrial("228");
        trial.Watch(0.3f);
        float Attack() => trial.Caster.GetCombatController()!.GetCombatProps().GetFloat("attack");
        float calm = Attack(), last = calm;
        // The trial gives the caster two friends, so this loop uses up both.
        for (int friend = 0; friend < 2; friend++)
        {
            trial.Provoke("teamate_die");
            trial.Watch(0.3f);
            // Each death must add more than a fifth of the calm attack to the last value. From a
            // calm 100 the first must lead above 120; if it gives 125, the second must lead above
            // 145.
            Assert.True(Attack() > last + calm * 0.2f);
            last = Attack();
        }
    }

    /// <summary>Each skill once, with the first fighter that has it.</summary>
    private static SortedDictionary<string, string> SkillsInUse()
    {
        SortedDictionary<string, string> found = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (ObjectRow row in ConfigManager.tables.Rows<ObjectRow>())
            if (row.Type is "hero" or "monster" or "boss")
                foreach ((string skill, object? _) in row.Skill ?? JsonTree.Empty) found.TryAdd(skill, row.Id);
        foreach (RideRow row in ConfigManager.tables.Rows<RideRow>()) found.TryAdd(row.SkillId, Host);
        return found;
    }

    /// <summary>
    /// Yields one text for each promise that wasn't kept, and nothing when the skill did its work.
    /// Damage and healing are expected only with an ExecuteDepth above zero.
    /// </summary>
    private static IEnumerable<string> Missing(SkillRow skill, SkillTrial trial)
    {
        DAMAGE_TYPE type = (DAMAGE_TYPE)skill.DamageType;
        bool isHit = skill.ExecuteDepth > 0;
        if (isHit && type is DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK && trial.Damage == 0) yield return "no damage";
        if (isHit && type == DAMAGE_TYPE.HEAL && trial.Healing == 0) yield return "no healing";
        if (skill.SummonMonsterId.Length > 0 && trial.Newcomers == 0) yield return "nobody comes";
        foreach (EffectRow effect in EffectsOf(skill))
            if (!IsSeen(effect, trial, 0)) yield return $"no {effect.Id}";
    }

    /// <summary>Some are gone in the moment in which they have cast others: those speak for them.</summary>
    private static bool IsSeen(EffectRow effect, SkillTrial trial, int depth) =>
        trial.HasSeen(effect.Id) || s_momentary.Contains(effect.EffectType)
        || (depth < 3 && Casts(effect).Any(id => IsSeen(ConfigManager.tables.Row<EffectRow>(id)!, trial, depth + 1)));

    private static IEnumerable<string> Casts(EffectRow effect) => s_casts.SelectMany(effect.Tree.GetStringList);

    /// <summary>
    /// A missing list counts as empty, and entries that aren't trees are passed over. Effects for
    /// summons are added from their own list.
    /// </summary>
    private static IEnumerable<EffectRow> EffectsOf(SkillRow skill) =>
        (from list in (JsonTree?[])[skill.TargetEffect, skill.SelfEffect]
         from entry in list ?? JsonTree.Empty
         where entry.Value is JsonTree
         select ((JsonTree)entry.Value!).GetString("id"))
        .Concat(skill.SummonEffectIds).Select(static id => ConfigManager.tables.Row<EffectRow>(id)!);
}
