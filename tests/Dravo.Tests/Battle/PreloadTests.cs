/*
 * Checks which sounds and models are gathered ahead of a battle for skills, summoned monsters and
 * effects. The PreloadController fills a dictionary from resource name to kind, which the tests
 * then read. Unknown ids must end in a logged error that the test expects, not in an exception.
 */
using static Dravo.Client.WaitForLoadLevel;

namespace Dravo.Tests.Battle;

/// <summary>What is gathered before a battle so that no blow waits for it.</summary>
[Collection("client")]
public sealed class PreloadTests
{
    [Theory]
    [InlineData("""{"sound_id": "sound/swing"}""", "Audio sound/swing")]
    [InlineData("""{"sound_id": "", "execute_action_id": "Attack1"}""", "Audio knight_m_s_attack1")]
    [InlineData("""{"skill_type": 4, "execute_fx": {"1": {"id": "sword_hit"}}}""", "Template effects/sword_hit, Audio sound/battle_sword")]
    [InlineData("""{"usable": false, "summon_monster_id": "207"}""", "")]
    public void A_skill_needs(string skill, string needed)
    {
        using Field field = new(isWatched: true, change: hero =>
        {
            // The sound of an action is named after this path: knight_m and Attack1 give
            // knight_m_s_attack1.
            hero.SetString("res_path", "knight_m");
            JsonTree entry = hero.GetSubJsonTree("skill.1001")!;
            // Emptied first, so that the skill's own effects add nothing to what the case names.
            foreach (string key in (string[])["execute_fx", "target_effect", "self_effect"]) entry.SetSubJsonTree(key, new JsonTree());
            foreach ((string key, object? value) in JsonTree.Parse(skill)!) entry[key] = value;
        });
        Dictionary<string, enProloadTypes> wanted = new Dictionary<string, enProloadTypes>();
        field.A().GetPreloadController()!.GetPreLoadSkillFxResource(wanted);
        // Compared as one text, so the order of gathering counts as well: the effect's template
        // comes before its sound.
        Assert.Equal(needed, string.Join(", ", wanted.Select(static w => $"{w.Value} {w.Key}")));
    }

    [Fact]
    public void Summoned_monsters_come_with_their_model()
    {
        using Field field = new();
        Dictionary<string, enProloadTypes> wanted = new Dictionary<string, enProloadTypes>();
        PreloadController.GetSummonMonsterSkillFxResource("207", wanted);
        Assert.Equal(enProloadTypes.Template, wanted[ConfigManager.tables.Row<ObjectRow>("207")!.ResPath]);
        Assert.Contains(enProloadTypes.Audio, wanted.Values);
        PreloadController.GetSummonMonsterSkillFxResource("nobody", wanted);
        field.Game.ExpectErrors("unknown monster to summon: nobody");
    }

    /// <summary>Two effects that cast each other.</summary>
    [Fact]
    public void A_ring_of_effects_comes_to_an_end()
    {
        using Field field = new();
        // A copy is changed, so the loaded table keeps its rows.
        JsonTree effects = ConfigManager.tables.Table<EffectRow>().Clone();
        effects["ring_a"] = JsonTree.Create("id", "ring_a", "fx_id", "stab", "attach_effect_id", EffectMaking.Ids("ring_b"));
        effects["ring_b"] = JsonTree.Create("id", "ring_b", "fx_id", "heal", "attach_effect_id", EffectMaking.Ids("ring_a", "no_such_effect"));
        // The text alone would not do: the table loaded before has to be dropped, so that the next
        // lookup reads the ring.
        BuiltInTexts.Provide("effect", effects.ToString());
        ConfigManager.UnloadConfig("effect");
        try
        {
            Dictionary<string, enProloadTypes> wanted = new Dictionary<string, enProloadTypes>();
            PreloadController.GetPreLoadEffectFxResource(wanted, "ring_a");
            Assert.Contains("effects/stab", wanted);
            Assert.Contains("effects/heal", wanted);
            field.Game.ExpectErrors("unknown effect id:no_such_effect");
        }
        finally
        {
            // Both steps are needed again, in this order, or later tests would find the ring in
            // their effect table.
            BuiltInTexts.Withdraw("effect");
            ConfigManager.UnloadConfig("effect");
        }
    }
}
