/*
 * Runs battles of several teams a side through BattleController and watches them through Sink,
 * which receives each result and the result of the whole series. Player builds a side with one
 * team for each given level, and Fight starts the series. Sink answers each report, and the series
 * goes on or breaks off by that answer, so a test can also refuse one.
 */
namespace Dravo.Tests.Modes;

[Collection("client")]
public sealed class BattleSeriesTests
{
    /// <summary>
    /// Far above level 1, so that the winner of such a pair is certain.
    /// </summary>
    private const int Strong = 60;

    /// <summary>Each side wins once: whoever doesn't win more has lost. The third team of one side finds nobody to fight.</summary>
    [Fact]
    public void Team_fights_team_until_a_side_has_no_more()
    {
        using GameDriver game = new GameDriver();
        // Battle 0 sets 60 against 1 and is won, battle 1 sets 1 against 60 and is lost. The third
        // team has no opponent, so it stays one to one and the series is lost.
        Sink sink = Fight(game, Player("a", Strong, 1, Strong), Player("b", 1, Strong));
        game.Until(() => sink.Overall is not null, seconds: 300, what: "the end of the series");
        Assert.Equal(["0 success", "1 fail"], sink.Battles.Select(static battle => $"{battle.battle_index} {battle.result}"));
        Assert.Equal("fail", sink.Overall);
        Assert.All(sink.Battles, static battle => Assert.NotEmpty(battle.record.GetString("seq.data")));
        game.WaitFor("LevelCombatFailUI");
    }

    [Fact]
    public void The_dead_stay_dead_and_the_hurt_stay_hurt()
    {
        using GameDriver game = new GameDriver();
        JsonTree a = Player("a", 20, 20), b = Player("b", Strong, Strong);
        // The same heroes stand in both teams.
        a.SetSubJsonTree("formation.1", a.GetSubJsonTree("formation.0"));
        // One hero is dead before the first battle begins, so his state must be carried through
        // from the start.
        a.SetSubJsonTree("hero_state", JsonTree.Create("a00", JsonTree.Create("S", "D", "hp_percent", 0)));
        JsonTree? second = null;
        // The clone keeps the states as they were at the report. Each report overwrites it, so the
        // check below sees those of the last battle.
        Sink sink = Fight(game, a, b, () => second = GlobalManager.instance.currentBattleState!.CarriedStates.Clone());
        game.Until(() => sink.Overall is not null, seconds: 300, what: "the end of the series");
        Assert.Equal("D", HeroStateMgr.GetHeroState().GetString("a00.S"));
        Assert.True(HeroStateMgr.IsTeamAllDead(a, 0));
        Assert.True(HeroStateMgr.IsAllDead(a));
        Assert.False(HeroStateMgr.IsAllDead(b));
        Assert.Equal("D", second!.GetString("a01.S"));
    }

    [Fact]
    public void Without_a_team_there_is_no_battle()
    {
        using GameDriver game = new GameDriver();
        game.Step();
        Sink sink = Fight(game, Player("a", 1), Player("b"));
        // No frame runs between the start and these checks, so the series must tell its end at
        // once, within StartBattle.
        Assert.Equal("fail", sink.Overall);
        Assert.Empty(sink.Battles);
    }

    [Fact]
    public void Nobody_is_asked_whether_to_leave_what_nobody_may_leave()
    {
        using PlayingClient player = new PlayingClient();
        Fight(player.Game, Player("a", Strong), Player("b", Strong));
        player.Game.WaitFor("CombatUI");
        player.Game.Click("CombatUI", "PauseBtn");
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
        Assert.Equal(Localization.Get("s_castle_combatting_tip"), player.Game.TextOf("AutoHiddenMessageUI", "Label"));
    }

    /// <summary>Nobody may leave such a battle by himself.</summary>
    [Fact]
    public void A_refused_report_leads_out_of_the_battle()
    {
        using PlayingClient player = new PlayingClient();
        Sink sink = Fight(player.Game, Player("a", Strong), Player("b", 1));
        // Set while the battle still runs; Sink reads it when the battle is over and hands it to
        // the series.
        sink.Answer = JsonTree.Create("error", "s_error_input");
        player.Game.ExpectBox("s_error_input");
        player.Game.ClickAnswer(0);
        player.Game.WaitForState(GlobalManager.SN_CITY);
        // After the refusal no second battle may follow, and no overall result is reported.
        Assert.Single(sink.Battles);
        Assert.Null(sink.Overall);
    }

    private static Sink Fight(GameDriver game, JsonTree a, JsonTree b, Action? onOne = null)
    {
        game.Step();
        Sink sink = new Sink { OnOne = onOne };
        GlobalManager.root!.CheckAddComponent<BattleController>().StartBattle(new BattleReq(a, b, "test", sink, "jingjichang", ""));
        return sink;
    }

    /// <summary>Two heroes a team.</summary>
    private static JsonTree Player(string name, params int[] levels)
    {
        // Teams are keyed by their place, "0", "1" and so on, and the names of their heroes begin
        // with side and place, as in "a0". Without levels the side has no team.
        JsonTree formation = new JsonTree();
        for (int i = 0; i < levels.Length; i++)
            formation[$"{i}"] = JsonTree.Create("heroes", HeadlessBattle.Side($"{name}{i}", levels[i], "100", "108").GetSubJsonTree("team"));
        return JsonTree.Create("uid", name, "name", name, "level", 1, "formation", formation);
    }

    private sealed class Sink : IBattleSink
    {
        public List<BattleResult> Battles { get; } = [];

        public string? Overall { get; private set; }

        public JsonTree Answer { get; set; } = new();

        public Action? OnOne { get; init; }

        public void onOneBattleOver(BattleResult r, Action<JsonTree> cb)
        {
            Battles.Add(r);
            // Runs before the answer, so an observer sees the states before the series moves on.
            OnOne?.Invoke();
            cb(Answer);
            cb(Answer); // a second answer must move nothing
        }

        public void onAllBattleOver(string result, Action<JsonTree> cb)
        {
            Overall = result;
            cb(new JsonTree());
        }
    }
}
