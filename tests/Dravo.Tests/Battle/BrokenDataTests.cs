/*
 * Records and tables are damaged on purpose, and the battle is then either refused or brought to
 * an end. A faulty opponent or a missing table row goes through ExpectNoBattle: no tick, no report
 * to the mode, back in the city. Where the battle may go on, the tests run it to its end and check
 * the result, the log or the number of reports. SpoiltTable changes the shared configuration, so
 * it has to be disposed before anything else relies on that table. Heroes gives three fighters a
 * side, and AsSent turns a side into plain data whose members can be overwritten.
 */
namespace Dravo.Tests.Battle;

/// <summary>Wrong records and tables never give the player a victory, and never leave him in a battle that does not end.</summary>
[Collection("client")]
public sealed class BrokenDataTests
{
    /// <summary>One hero of the opponent's three has this in its record. A battle against the other two would be no victory.</summary>
    [Theory]
    [InlineData("team", "'x'")]
    [InlineData("team.b0", "'x'")]
    [InlineData("team.b0.id", "'no such hero'")]
    [InlineData("team.b0.behavior_id", "'no such row'")]
    [InlineData("team.b0.level", "'x'")]
    [InlineData("team.b0.level", "-3")]
    [InlineData("team.b0.formation_row", "0")]
    [InlineData("team.b0.formation_row", "'x'")]
    [InlineData("team.b0.t_cp", "'x'")]
    [InlineData("team.b0.hp", "'x'")]
    [InlineData("team.b0.state", "{'S': 'H', 'hp': 0}")]
    [InlineData("team.b0.n_cp", "{}")]
    [InlineData("team.b0.n_cp", "'x'")]
    [InlineData("team.b0.n_cp.max_hp", "-5")]
    [InlineData("team.b0.n_cp.max_hp", "1e30")]
    [InlineData("team.b0.n_cp.max_rage", "1e30")]
    [InlineData("team.b0.n_cp.attack", "0")]
    [InlineData("team.b0.n_cp.attack", "'1e999'")]
    [InlineData("team.b0.n_cp.move_speed", "null")]
    [InlineData("team.b0.skill", "{}")]
    [InlineData("team.b0.skill", "{'no such skill': {'skill_id': 'no such skill', 'level': 1}}")]
    [InlineData("team.b0.skill.1001.level", "'x'")]
    public void An_opponent_that_cannot_fight_is_not_beaten(string member, string json)
    {
        using GameDriver game = new GameDriver();
        JsonTree b = AsSent(Heroes("b"));
        // The cases write single quotes to stay readable. They become double ones, and the
        // wrapping object lets a bare text, number or null be parsed like a whole document: 'x'
        // becomes {"value": "x"}, from which the value is taken and put at the dotted path.
        b.SetObject(member, JsonTree.Parse($$"""{"value": {{json.Replace('\'', '"')}}}""")!["value"]);
        ExpectNoBattle(game, Heroes("a"), b);
    }

    [Fact]
    public void The_player_reads_why_he_is_back_in_the_city()
    {
        using PlayingClient client = new PlayingClient();
        JsonTree b = Heroes("b");
        // Without health b0 can't fight, and the whole battle is refused, not only the hero.
        b.SetInt("team.b0.n_cp.max_hp", 0);
        client.Game.Root.StartBattle(GlobalManager.SN_ARENA, HeadlessBattle.Between(Heroes("a"), b));
        client.Game.WaitFor("MessageBox");
        Assert.Equal(Localization.Get("s_battle_load_error"), client.Game.TextOf("MessageBox", "Message"));
        // The way to the city is awaited only after the answer, as a player would go it.
        client.Game.ClickAnswer(0);
        client.Game.Until(() => client.Game.Root.currentState!.name == GlobalManager.SN_CITY, what: "the city");
        client.Game.ExpectErrors("the hero b0 can't fight: it has no health");
    }

    /// <summary>
    /// The first two cases take a single row that the heroes need, 108 being one of their ids; the
    /// last one, without a row, empties the table.
    /// </summary>
    [Theory]
    [InlineData("behavior", "fighter")]
    [InlineData("object", "108")]
    [InlineData("skill")]
    public void Without_these_rows_no_battle_begins(string table, string? row = null)
    {
        using GameDriver game = new GameDriver();
        // Both sides are built while the table is still whole, so the missing rows are met only
        // when the battle starts.
        JsonTree a = Heroes("a"), b = AsSent(Heroes("b"));
        using IDisposable spoilt = new SpoiltTable(table, rows => Remove(rows, row));
        ExpectNoBattle(game, a, b);
    }

    /// <summary>Both sides suffer the same; what matters is that it ends, and that somebody is told.</summary>
    [Theory]
    [InlineData("effect", null, "effect config error")]
    [InlineData("effect", "effect_type", "unknown effect type")]
    [InlineData("fx", null, "unknown fx")]
    [InlineData("skill", "attack_type", "unknown attack type")]
    [InlineData("skill", "execute_state", "nothing has happened")]
    [InlineData("skill", "skill_type", "skill not config the skill attr")]
    public void Unknown_names_in_the_tables_let_a_battle_end(string table, string? member, string message)
    {
        using GameDriver game = new GameDriver();
        JsonTree a = Heroes("a"), b = Heroes("b");
        using IDisposable spoilt = new SpoiltTable(table, rows =>
        {
            // Without a member the table is emptied. Otherwise 77, which is no known name, is put
            // into that member of each row. The tuple assigns from left to right, so the row is
            // unfrozen before it is written.
            if (member is null) Remove(rows, null);
            else foreach (JsonTree row in rows.Values.OfType<JsonTree>()) (row.frozen, row[member]) = (false, 77);
        });
        FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(a, b));
        // The result is left open, as either side could win; reaching the end state and the line
        // in the log are what count.
        Assert.Equal(BATTLE_STATE.END, battle.battleState);
        Assert.Contains(game.LogLines, l => l.Contains(message, StringComparison.Ordinal));
        game.ForgetErrors("");
    }

    [Theory]
    [InlineData("a")]
    [InlineData("a", "b")]
    public void A_side_without_heroes_has_not_won(params string[] empty)
    {
        using GameDriver game = new GameDriver();
        JsonTree a = Heroes("a"), b = Heroes("b");
        // An empty team is no fault that prevents the battle. It is fought and lost, even when the
        // other side is empty as well.
        foreach (string side in empty) (side == "a" ? a : b).SetSubJsonTree("team", new JsonTree());
        Assert.Equal("fail", HeadlessBattle.Fight(HeadlessBattle.Between(a, b)).Result);
    }

    /// <summary>The player's own team may be smaller than it should be; the mode hears of the end all the same.</summary>
    [Theory]
    [InlineData("n_cp.max_hp", "its max_hp is")]
    [InlineData("t_cp", "not in a correct format")]
    public void Who_is_left_of_a_team_fights(string member, string fault)
    {
        using GameDriver game = new GameDriver();
        JsonTree a = AsSent(Heroes("a"));
        // Only the middle hero of the player's team is spoilt. Unlike an opponent he is left out,
        // and the battle begins with 3 - 1 = 2 fighters.
        a.SetString("team.a1." + member, "");
        // A counter and not a flag, so that a second report of the same end would be noticed.
        int told = 0;
        JsonTree ps = HeadlessBattle.Between(a, Heroes("b"));
        ps.SetObject("on_over", new XEventHandler(_ => told++));
        FieldBattleState battle = HeadlessBattle.Start(ps);
        Assert.Equal(2, battle.aPlayerFormation.Count);
        // Hero and cause have to stand in the same line, so the log tells which record is wrong
        // and why.
        Assert.Contains(game.LogLines, l => l.Contains("the hero a1 can't fight", StringComparison.Ordinal) && l.Contains(fault, StringComparison.Ordinal));
        battle.RunToEnd();
        Assert.Equal(1, told);
        game.ForgetErrors("");
    }

    [Fact]
    public void A_state_that_fails_costs_the_fighter_that_state_only()
    {
        using Field field = new();
        BehaviorController hero = field.A().GetBehaviorController()!;
        hero.fsm.AddState(new FailingState("Failing", hero));
        // The state throws at its first update. The fighter must get out of it by himself, for
        // nothing here sends him to another.
        hero.GotoState("Failing", null);
        field.Battle.RunToEnd();
        Assert.InRange(field.Battle.useBattleTimeF, 5, 120);
        // Damage credited to a0 proves that he fought on; the duration alone could come from the
        // others.
        Assert.True(CombatStatMgr.instance.GetCombatStat().GetInt("a.a0.dmg.val") > 0);
        field.Game.ExpectErrors("broken state");
    }

    /// <summary>Blows, rage skills that hold the battle, deaths and the feast at the end: the view has a word in all of them.</summary>
    [Theory]
    [InlineData(50)]
    [InlineData(7)]
    public void A_view_that_fails_now_and_then_holds_nobody(int failsEvery)
    {
        using GameDriver game = new GameDriver();
        using IDisposable eyes = RecordingAvatar.Use();
        // Five seeds give five courses of battle, so the failing calls fall on different moments.
        for (int seed = 1; seed <= 5; seed++)
        {
            int told = 0;
            JsonTree ps = HeadlessBattle.Between(Heroes("a"), Heroes("b"), seed, limit: 0);
            ps.SetObject("on_over", new XEventHandler(_ => told++));
            FieldBattleState battle = HeadlessBattle.Start(ps, canFreeze: true);
            // Set after the start, so the view may fail during the fight but not while the battle
            // is being made. It is static and has to go back to 0, or the next seed would begin
            // with a failing view.
            RecordingAvatar.FailsEvery = failsEvery;
            battle.RunToEnd();
            RecordingAvatar.FailsEvery = 0;
            Assert.Equal(1, told);
            // Nothing but the deliberate error is forgiven, so a different one that follows from
            // it isn't hidden.
            game.ForgetErrors("broken view");
        }
    }

    /// <summary>
    /// Starts a battle that must be refused. One second would be enough for it to begin, yet there
    /// may be no tick, no result and no report; the root has to be in the city and the loading
    /// error in the log.
    /// </summary>
    private static void ExpectNoBattle(GameDriver game, JsonTree a, JsonTree b)
    {
        bool isTold = false;
        JsonTree ps = HeadlessBattle.Between(a, b);
        ps.SetObject("on_over", new XEventHandler(_ => isTold = true));
        FieldBattleState battle = HeadlessBattle.Start(ps);
        game.Run(1);
        Assert.False(isTold);
        Assert.Equal((0, ""), (battle.tickCount, battle.Result));
        Assert.Equal(GlobalManager.SN_CITY, game.Root.currentState!.name);
        Assert.Contains(game.LogLines, l => l.Contains(Localization.Get("s_battle_load_error"), StringComparison.Ordinal));
        game.ForgetErrors("");
    }

    private static JsonTree Heroes(string name) => HeadlessBattle.Side(name, 10, "100", "108", "109");

    /// <summary>A side as a server sends it: without the tables behind it.</summary>
    private static JsonTree AsSent(JsonTree side) => JsonTree.Parse(side.ToString())!;

    private static void Remove(JsonTree rows, string? key)
    {
        // The keys are copied into a list first, because rows can't be removed from a collection
        // while its own keys are enumerated.
        foreach (string row in key is null ? [.. rows.Keys] : new[] { key }) rows.Remove(row);
    }

    private sealed class FailingState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
    {
        /// <summary>
        /// Throws at each update for as long as a fighter is in this state.
        /// </summary>
        public override void OnSmartUpdate() => throw new InvalidOperationException("broken state");
    }

    /// <summary>A table that is wrong for a while.</summary>
    private sealed class SpoiltTable : IDisposable
    {
        private readonly string _name;

        public SpoiltTable(string name, Action<JsonTree> spoil)
        {
            _name = name;
            JsonTree rows = ConfigManager.GetConfig(name)!;
            // These are the shared rows and not a copy, so the change is seen by whoever reads the
            // table. They are frozen by default and must be released before they can be spoilt.
            rows.frozen = false;
            spoil(rows);
        }

        /// <summary>
        /// Drops the spoilt rows, so the table is loaded afresh when it is next asked for.
        /// </summary>
        public void Dispose() => ConfigManager.UnloadConfig(_name);
    }
}
