/*
 * Whole battles are run here, most without a view, to check how they end, what the mode is told
 * and what carries over from one battle to the next. HeadlessBattle builds the parameters from two
 * sides and starts or fights the battle; a test that needs the end calls RunToEnd and then reads
 * Result, the battle time or the tree handed to on_over. A GameDriver or a Field comes first in
 * each test, because battles live in its world. Heroes and StandStill supply the usual sides and
 * fighters that do nothing.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class BattleFlowTests
{
    /// <summary>
    /// A limit of 90 ends at 89.5 and one of 91 at 90.5, so the end follows the limit at half a
    /// second's distance. A tenth of a second is allowed for the last tick.
    /// </summary>
    [Theory]
    [InlineData(90, 89.5)]
    [InlineData(91, 90.5)]
    public void Time_that_runs_out_is_a_defeat(int limit, double end)
    {
        using GameDriver game = new GameDriver();
        // Fighters that stand still can't decide the battle earlier, so only the clock can end it.
        FieldBattleState battle = StandStill(HeadlessBattle.Start(HeadlessBattle.Between(Heroes("a"), Heroes("b"), limit: limit)));
        battle.RunToEnd();
        Assert.Equal("fail", battle.Result);
        Assert.InRange(battle.useBattleTimeF, end - 0.001, end + 0.1);
    }

    /// <summary>A closed laptop, or a window held by its frame.</summary>
    [Fact]
    public void A_fight_goes_on_where_it_stood_when_the_machine_slept()
    {
        using GameDriver game = new GameDriver();
        game.Root.StartBattle("arena", HeadlessBattle.Between(Heroes("a"), Heroes("b")));
        // The pattern is false while there is no battle state, so this waits for loading as well
        // as for the first second.
        game.Until(() => game.Root.currentBattleState is { useBattleTimeF: > 1 }, what: "the first second");
        float before = game.Root.currentBattleState!.useBattleTimeF;
        // Sixty seconds pass at once for the world, yet the battle may advance by half a second at
        // the utmost.
        game.World.Step(60);
        Assert.InRange(game.Root.currentBattleState!.useBattleTimeF, before, before + 0.5f);
    }

    [Fact]
    public void A_battle_in_which_nothing_happens_ends_without_a_victory()
    {
        using GameDriver game = new GameDriver();
        // With a limit of 0 the clock doesn't end the battle. It has to notice by itself that
        // nothing happens, which the expected error confirms.
        FieldBattleState battle = StandStill(HeadlessBattle.Start(HeadlessBattle.Between(Heroes("a"), Heroes("b"), limit: 0)));
        battle.RunToEnd();
        Assert.Equal("fail", battle.Result);
        game.ExpectErrors("nothing has happened");
    }

    [Fact]
    public void The_mode_hears_how_the_battle_went()
    {
        using GameDriver game = new GameDriver();
        JsonTree? told = null;
        // Level 60 against 10 makes the victory of side a certain.
        JsonTree ps = HeadlessBattle.Between(Heroes("a", level: 60), Heroes("b"));
        ps.SetObject("on_over", new XEventHandler(e => told = e.ps));
        FieldBattleState battle = HeadlessBattle.Fight(ps);
        Assert.Equal("success", told!.GetString("result"));
        // The winner is handed over as the very player object, not as a copy.
        Assert.Same(battle.GetAPlayer, told.GetObject("winner"));
        Assert.Equal(told.GetInt("b_hp1"), told.GetInt("hp_dmg"));
        Assert.Equal("D", told.GetString("hero_state.b0.S"));
        // Three heroes on either side give six entries, so the fallen are listed too.
        Assert.Equal(6, told.GetSubJsonTree("hero_state")!.Count);
    }

    /// <summary>Of three heroes one fell and one was hurt in the battle before.</summary>
    [Fact]
    public void A_series_carries_wounds_on()
    {
        using GameDriver game = new GameDriver();
        JsonTree ps = HeadlessBattle.Between(Heroes("a"), Heroes("b"));
        // These are the marks that on_over hands out: D keeps a0 out of the battle, a1 starts with
        // the 77 health and 300 rage given, and a2, having no entry, starts with full health and
        // no rage.
        ps.SetSubJsonTree("hero_state", JsonTree.Create(
            "a0", JsonTree.Create("S", "D"), "a1", JsonTree.Create("S", "H", "hp", 77, "rage", 300)));
        FieldBattleState battle = HeadlessBattle.Start(ps);
        Assert.Null(battle.GetHeroByUID("a0"));
        CombatController hurt = battle.GetHeroByUID("a1")!.GetCombatController()!;
        Assert.Equal((77, 300), (hurt.GetHP(), hurt.GetRage()));
        CombatController whole = battle.GetHeroByUID("a2")!.GetCombatController()!;
        Assert.Equal((whole.GetMaxHP(), 0), (whole.GetHP(), whole.GetRage()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hero_that_cannot_be_made_is_no_victory_for_the_other_side(bool isNoRecord)
    {
        using GameDriver game = new GameDriver();
        bool isTold = false;
        // Either a text stands where a record belongs, or the record names a hero that doesn't
        // exist. It is the only hero of its side, so skipping it would leave side a without an
        // opponent.
        object hero = isNoRecord ? "no record" : JsonTree.Create("id", "no such hero", "uid", "b0");
        JsonTree broken = JsonTree.Create("uid", "b", "level", 1, "team", JsonTree.Create("b0", hero));
        JsonTree ps = HeadlessBattle.Between(Heroes("a"), broken);
        ps.SetObject("on_over", new XEventHandler(_ => isTold = true));
        FieldBattleState battle = HeadlessBattle.Start(ps);
        game.Run(3);
        // The mode must hear nothing, since any report would count as a played battle.
        Assert.False(isTold);
        Assert.NotEqual("success", battle.Result);
        Assert.Equal(GlobalManager.SN_CITY, game.Root.currentState!.name);
        game.ForgetErrors(isNoRecord ? "is no record" : "model");
        game.ForgetErrors(Localization.Get("s_battle_load_error"));
    }

    [Fact]
    public void A_listener_that_throws_costs_a_line_in_the_log_and_not_the_battle()
    {
        using GameDriver game = new GameDriver();
        FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(Heroes("a"), Heroes("b")));
        // Two kinds of callback fail: a listener when a0 uses a skill, and a call delayed by one
        // second.
        battle.GetHeroByUID("a0")!.GetEventController()!.SetEventListener("use_skill", null, _ => throw new InvalidOperationException("broken"), true);
        battle.GetHeroByUID("a0")!.GetMoveController()!.DelayCall(1, _ => throw new InvalidOperationException("broken too"));
        battle.RunToEnd();
        // A duration in this range shows that the battle was really fought, neither broken off at
        // once nor left hanging.
        Assert.InRange(battle.useBattleTimeF, 5, 120);
        Assert.Contains(game.LogLines, l => l.Contains("broken too", StringComparison.Ordinal));
        game.ForgetErrors("broken");
    }

    [Fact]
    public void The_statistics_name_every_hit()
    {
        using Field field = new Field(a: 2).Still();
        // A summoned monster has its own uid, but its damage belongs to its summoner: 30 + 12 = 42
        // for a0, two hits taken by b0, and no second entry on side a.
        SceneObject summon = SkillHelper.CreateSummonMonster(field.A(), JsonTree.Empty, field.Cell(1, 3), "207")!;
        CombatStatMgr.instance.PushCombatDamage(summon.GetPropController()!.GetString("uid"), "b0", DAMAGE_TYPE.PHYSICAL_ATTACK, 30);
        CombatStatMgr.instance.PushCombatDamage("a0", "b0", DAMAGE_TYPE.PHYSICAL_ATTACK, 12);
        JsonTree stat = CombatStatMgr.instance.GetCombatStat();
        Assert.Equal(42, stat.GetInt("a.a0.dmg.val"));
        Assert.Equal(2, stat.GetInt("b.b0.be_dmg.n"));
        Assert.Single(stat.GetSubJsonTree("a")!);
    }

    /// <summary>
    /// Three heroes whose uids are the side's name and an index, such as a0, a1 and a2.
    /// </summary>
    private static JsonTree Heroes(string name, int level = 10) => HeadlessBattle.Side(name, level, "100", "108", "109");

    private static FieldBattleState StandStill(FieldBattleState battle)
    {
        // Has to happen between the start and the first tick, before anybody can act.
        foreach (SceneObject hero in battle.GetAllHeros()) Field.Quieten(hero);
        return battle;
    }
}
