/*
 * Tests the watch over the pie from both sides. The client tests go through Begin, which walks
 * from the city to a running EndlessBattleState with its reserve ready, and DragFirst, which puts
 * the first helper of the reserve on the field; they check energy, crumbs, tricks and the guide's
 * words. The server tests send endless/enter and endless/leave themselves and check how much of a
 * claim is believed and where the next watch starts. Two theories at the end try the search for a
 * free place on small tables.
 */
using Dravo.Server;
using Dravo.Server.Contests;

namespace Dravo.Tests.Challenges;

/// <summary>The watch over the pie, from its door to its last crumb.</summary>
[Collection("client")]
[TakesLong]
public sealed class PieWatchTests
{
    [Fact]
    public void Helpers_are_dragged_onto_the_field_and_guests_leave_crumbs()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        playing.Command("setHeroLevel", "level", 100);
        playing.Command("setHeroQuality", "quality", 7);
        EndlessBattleState battle = Begin(playing);
        int found = 0;
        object? carrier = null;
        // Adds up the crumbs as they are announced and remembers who dropped the latest ones. The
        // listener is set before any helper stands, so nothing is missed in the sum.
        UIMgr.instance.eventService.SetEventListener("refresh_reward", null, e => (found, carrier) = (found + e.ps!.GetInt("drop.score"), e.ps.GetObject("go")), false);
        int crumbs = playing.Record.GetInt("endless_score");
        // The energy at the start is the base of the calculation below.
        Assert.Equal((100, 0), (battle.m_energy, battle.PlacedHeroes));
        for (int i = 0; i < 2; i++) DragFirst(game);
        // The third helper is placed by the other gesture, a touch first and then a pull.
        DragFirst(game, isTouchedBefore: true);
        Assert.Equal(3, battle.PlacedHeroes);
        // The three cost 20, 25 and 30, which leaves 25 of 100. The upper bound of 39 leaves room
        // for energy that comes back while the hands are moving.
        Assert.InRange(battle.m_energy, 100 - 20 - 25 - 30, 39);

        // The fourth takes more than there is, and says so.
        string next = game.Widget("CombatUI", "prepareHero").Child(0).Name;
        DragFirst(game);
        Assert.Equal(3, battle.PlacedHeroes);
        // A helper who could not be paid for stays in the reserve and is not lost.
        Assert.Contains(battle.battle_heros, hero => hero.GetString("id") == next);

        game.Until(() => found > 0, seconds: 120, what: "the first crumbs");
        // The carrier's death is reported a second time; what was announced and what is recorded
        // must still agree below.
        battle.OnDie(new XEvent { ps = JsonTree.Create("gameObject", carrier) }); // some get up again, with nothing left to lose
        // The watch ends when the guard falls, so his death is the short way to the last screen.
        battle.m_guardHero!.GetBehaviorController()!.__goDeath();
        game.WaitFor("EndlessEndUI");
        Assert.Equal(crumbs + found, playing.Record.GetInt("endless_score"));
        game.Until(() => game.Widget("EndlessEndUI", "FuncBtns").ActiveSelf, what: "the way home");
        // Escape has to do the same as the way home, but only once the buttons are there.
        game.Press(Key.Escape);
        game.WaitFor("EndlessForestUI");
        // A countdown still running when the watch ended must not stay over the forest.
        Assert.False(UIMgr.instance.IsUIActive("WaveCountDown"));
    }

    [Fact]
    public void Whoever_leaves_hears_at_home_what_is_kept()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        playing.Command("setHeroLevel", "level", 100);
        EndlessBattleState battle = Begin(playing);
        for (int i = 0; i < 3; i++) DragFirst(playing.Game);
        bool isFound = false;
        // Once true, the flag stays true, even if a later event brings no crumbs.
        UIMgr.instance.eventService.SetEventListener("refresh_reward", null, e => isFound |= e.ps!.GetInt("drop.score") > 0, false);
        playing.Game.Until(() => isFound, seconds: 120, what: "the first crumbs");
        // The watch is left in two steps, first the battlefield and then the screen; the message
        // must come in the city, where the player ends up.
        battle.ForceLeaveBattlefield();
        battle.ReturnToLastUI();
        playing.Game.WaitForState(GlobalManager.SN_CITY);
        playing.Game.WaitFor("AutoHiddenMessageUI");
    }

    /// <summary>It is paid when it has struck, and a second one may be pressed before.</summary>
    [Fact]
    public async Task A_trick_on_its_way_has_left_the_purse()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        // Five diamonds pay for exactly one trick. They are set on the server, so the client
        // learns of them only by the sync that follows.
        await playing.Server.World.Transactions.Run(playing.Record.GetString("uid"), new RequestBody(new JsonTree()), "", static call => call.Player.Set("diamond", 5));
        playing.Ask("sync/slowSync");
        EndlessBattleState battle = Begin(playing);
        // The trick cannot be used before there are guests for it, so the test waits until the
        // guard's controller would allow it.
        playing.Game.Until(() => battle.m_guardHero!.GetCombatController()!.SeemsUsable("watch_pepper"), seconds: 60, what: "guests before the guard");
        playing.Game.Click("CombatUI", "endless_skill_list/watch_pepper");
        playing.Game.WaitFor("EndlessUseSkill");
        playing.Game.Run(0.5f);
        // The trick itself only opens the question, however often it is pressed.
        playing.Game.Touch(PlayerHand.PlaceOf(playing.Game.Widget("CombatUI", "endless_skill_list/watch_pepper")));
        Assert.DoesNotContain(battle.OrderLog, static order => order.Contains("skill"));
        playing.Game.Click("EndlessUseSkill", "useBtn");
        // The second trick's panel is opened while the first is still on its way and the record
        // may still show all five diamonds. Its button must not send an order, because that money
        // is already spoken for.
        UIEndlessUseSkill.Show(JsonTree.Create("skill_id", "watch_lid"));
        playing.Game.Click("EndlessUseSkill", "useBtn");
        // Exactly one order mentions a skill, and its last word is the id of the first trick.
        Assert.Equal("watch_pepper", Assert.Single(battle.OrderLog, static order => order.Contains("skill")).Split(' ')[^1]);
        playing.Game.Until(() => playing.Record.GetInt("diamond") == 0, what: "the price of one trick");
    }

    [Fact]
    public void Beside_a_tricks_panel_the_fight_is_played_on()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        EndlessBattleState battle = Begin(playing);
        game.Click("CombatUI", "endless_skill_list/watch_pepper");
        game.WaitFor("EndlessUseSkill");
        // The panel is open during the drag and must not keep the hand from the field.
        DragFirst(game);
        Assert.Equal(1, battle.PlacedHeroes);
        string first = game.TextOf("EndlessUseSkill", "name");
        // A chosen helper goes to a place on the field, not to where a button lies.
        string helper = "prepareHero/" + game.Widget("CombatUI", "prepareHero").Child(0).Name;
        // This click only chooses the helper. The click on the other trick that follows must
        // change the panel and not set him down under the button, so the count stays at 1.
        game.Click("CombatUI", helper);
        game.Click("CombatUI", "endless_skill_list/watch_tea");
        game.Run(0.5f);
        Assert.Equal(1, battle.PlacedHeroes);
        Assert.NotEqual(first, game.TextOf("EndlessUseSkill", "name"));
        game.Click("CombatUI", helper);
        // A touch on the open field, given as a share of the screen, is what places a chosen
        // helper.
        game.Touch(new Vector2(0.4f, 0.45f) * GlobalManager.uiCamera.PixelSize);
        Assert.Equal(2, battle.PlacedHeroes);
        game.Press(Key.Escape);
        game.Run(0.5f);
        // Escape closes the panel and nothing more; if the same press also reached the battle, the
        // pause screen would be open.
        Assert.False(UIMgr.instance.IsUIActive("EndlessUseSkill") || UIMgr.instance.IsUIActive("BattlePauseUI"));
    }

    [Fact]
    public void While_the_fight_stands_the_tricks_wait_no_less()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        EndlessBattleState battle = Begin(playing);
        ActionSkillObject trick = (ActionSkillObject)battle.m_guardHero!.GetCombatController()!.GetSkillObject("watch_pepper")!;
        // The wait is kept in two places, in the skill itself and in the display on its button,
        // and the test looks at both.
        XSkillCD wait = playing.Game.Widget("CombatUI", "endless_skill_list/watch_pepper").GetWidget<XSkillCD>("skill_cd")!;
        battle.Pause();
        // The pause lasts a second longer than the whole wait, so a clock that ran on would be
        // finished by now.
        playing.Game.Run(trick.GetSkillCD() + 1);
        Assert.True(wait.isColding);
        battle.Resume();
        playing.Game.Until(() => !wait.isColding, what: "the end of the wait");
        // The display may be done a moment before the skill is; the short run lets the skill catch
        // up.
        playing.Game.Run(0.2f);
        Assert.False(trick.IsInCD());
    }

    [Fact]
    public void The_first_words_leave_in_sight_what_they_speak_of()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        Begin(playing);
        // The guide's line is shown directly. Single makes the test fail if the table ever holds
        // two such lines for this screen.
        UIGuideDialog.ShowGuideDialog(ConfigManager.tables.Rows<GuideListRow>().Single(static row => row.Ui == "CombatUI" && row.Command == "guide_ui_say"), null);
        playing.Game.WaitFor("GuideDialogUI");
        playing.Game.Run(0.5f);
        // The lowest corner of the words is their lower edge, since Y grows upwards.
        float wordsEnd = Corners("GuideDialogUI", "SayArea").Min(static corner => corner.Y);
        // The top of each part has to lie below that edge, or the words would cover what they
        // explain.
        Assert.All((string[])["prepareHero", "energy"], part => Assert.True(Corners("CombatUI", part).Max(static corner => corner.Y) < wordsEnd, part));

        // World corners can be compared between two screens, where positions relative to a parent
        // could not.
        Vector3[] Corners(string screen, string part) => playing.Game.Widget(screen, part).GetComponent<Dravo.Engine.Ui.Widget>()!.WorldCorners;
    }

    /// <summary>The server gives no more than the guests have carried.</summary>
    [Fact]
    public void Nobody_brings_home_more_than_there_was()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        int crumbs = playing.Record.GetInt("endless_score"), first = playing.Record.GetInt("endless.start_wave");
        playing.Ask("endless/enter", JsonTree.Create("level_id", 1));
        // The claim is far too high on purpose: two waves past the start, but a hundred thousand
        // crumbs.
        playing.Ask("endless/leave", JsonTree.Create("id", 1, "result", "success", "wave", first + 2, "drop_score", 100_000, "drop_items", JsonTree.Create("5019", 500)));
        int Crumbs(int wave) => ConfigManager.tables.Row<EndlessMonsterRow>($"{wave}")!.Score;
        // Only the two waves watched are paid, each with the score of its row. From a start at 45
        // these would be waves 46 and 47.
        Assert.Equal(crumbs + Crumbs(first + 1) + Crumbs(first + 2), playing.Record.GetInt("endless_score"));
    }

    /// <summary>A guard who has just joined falls at once where others have come.</summary>
    [Fact]
    public async Task A_watch_begins_a_little_before_the_end_of_the_last_one()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"] });
        using ServerClient player = await ServerClient.InWorld(server);
        // The command makes the player a complete one; Testers with a star lets him use it.
        await player.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        int best = player.Record.GetInt("endless.wave_max"), first = player.Record.GetInt("endless.start_wave");
        Assert.Equal(best - 15, first);
        // The last watch counts, not the best: falling at first + 10 puts the next start 15 waves
        // earlier, at first - 5.
        Assert.Equal(first - 5, await FirstAfter(first + 10));
        // Falling one wave after that start moves it again, first - 4 - 15 = first - 19, while the
        // best wave stays. The tuple is evaluated from left to right, so wave_max is read after
        // the watch.
        Assert.Equal((first - 19, best), (await FirstAfter(first - 4), player.Record.GetInt("endless.wave_max")));

        // Plays one lost watch by requests alone and returns the start that the server keeps for
        // the next.
        async Task<int> FirstAfter(int wave)
        {
            await player.Do("endless/enter", ("level_id", 1));
            await player.Do("endless/leave", ("id", 1), ("result", "fail"), ("wave", wave));
            return player.Record.GetInt("endless.start_wave");
        }
    }

    /// <summary>Sixty waves take a quarter of an hour, and whoever ends his program draws new finds only once a day.</summary>
    [Fact]
    public async Task Nobody_has_watched_for_longer_than_he_was_there()
    {
        // The same list goes into the server's options and is emptied after the growth, so the
        // claims below come from a player who is no longer listed as a tester.
        List<string> testers = ["*"];
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = testers });
        using ServerClient player = await ServerClient.InWorld(server);
        await player.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        testers.Clear();
        await player.Enter();
        (int crumbs, int best, int tries) = (player.Record.GetInt("endless_score"), player.Record.GetInt("endless.wave_max"), player.Record.GetInt("endless.times"));
        await player.Do("endless/enter", ("level_id", 1));
        (string, object?)[] claim = [("id", 1), ("result", "success"), ("wave", 60), ("drop_score", 100_000)];
        // However busy the machine is, no time has passed for him.
        await BeginAgo(-60);
        // A beginning one minute ahead gives a negative time on the watch, and the claim is
        // refused outright.
        Assert.Equal("s_error_input", await player.Try("endless/leave", claim));
        // The refused claim must have left the watch open, or there would be nothing here to set
        // back.
        await BeginAgo(0.5);
        await player.Do("endless/leave", claim);
        // Half a second is accepted as a watch but is too short for a wave, so neither crumbs nor
        // the best wave change.
        Assert.Equal((crumbs, best), (player.Record.GetInt("endless_score"), player.Record.GetInt("endless.wave_max")));
        for (int watch = 0; watch < 2; watch++)
        {
            // Each of these watches is broken off by entering the world again instead of leaving.
            await player.Do("endless/enter", ("level_id", 1));
            await player.Enter();
        }
        // Over the three watches entered since tries was read, the count goes down by two.
        Assert.Equal(tries - 2, player.Record.GetInt("endless.times"));

        // Moves the beginning of the open watch and keeps the rest of it. Begun is in milliseconds
        // of the machine's clock: 0.5 puts it 500 before now, -60 puts it 60,000 after.
        Task BeginAgo(double seconds) => server.World.Transactions.RunOutside(call =>
        {
            Sides sides = server.World.Contests.Find(player.Uid, call.Reach(player.Uid).ContestUid())!;
            server.World.Contests.Begin(call, player.Uid, sides with { Begun = Environment.TickCount64 - (long)(seconds * 1000) });
        });
    }

    /// <summary>
    /// The lists hold the free x of each row z. Wanted 6 in row 3 gives 5, the nearest there. Row 4
    /// is empty, so 5/4 goes to row 5, although row 3 is as near. Row 6 is empty too, and 5/6 ends
    /// at 4/5.
    /// </summary>
    [Theory]
    [InlineData(5, 3, 5, 3)]
    [InlineData(6, 3, 5, 3)]
    [InlineData(5, 4, 5, 5)]
    [InlineData(5, 6, 4, 5)]
    public void A_taken_place_leads_to_the_next_free_one(int wantedX, int wantedZ, int x, int z)
    {
        JsonTree table = new JsonTree();
        table.SetIntList("3", [4, 5]);
        table.SetIntList("4", []);
        // Only the last case gets a 4 here, so that it has to change both row and column.
        table.SetIntList("5", wantedZ == 6 ? [4] : [5]);
        table.SetIntList("6", []);
        Assert.True(EndlessPlaces.CheckHeroXZ(table, wantedX, wantedZ, out int freeX, out int freeZ));
        Assert.Equal((x, z), (freeX, freeZ));
    }

    /// <summary>
    /// With every row empty the search must end and return false; the places it hands out then mean
    /// nothing.
    /// </summary>
    [Fact]
    public void Without_a_free_place_there_is_none()
    {
        JsonTree table = new JsonTree();
        table.SetIntList("1", []);
        table.SetIntList("2", []);
        Assert.False(EndlessPlaces.CheckHeroXZ(table, 0, 1, out _, out _));
    }

    /// <summary>
    /// Walks from the city through the entry screens into the watch and returns its state. On
    /// return the first four of the reserve have their figures, which DragFirst relies on when it
    /// takes hold of the first one.
    /// </summary>
    private static EndlessBattleState Begin(PlayingClient playing)
    {
        GameDriver game = playing.Game;
        playing.Do(SampleScenes.City());
        // Whoever has risen hears first of what is open now.
        if (game.Waits(static () => UIMgr.instance.IsUIActive("NewFunctionUI"))) UIMgr.instance.CloseUI("NewFunctionUI");
        game.Click("MainUI", "PveEntryUI");
        game.Click("PveEntryUI", "Endless/join");
        game.WaitFor("EndlessForestUI");
        Assert.False(game.Widget("EndlessForestUI", "buy_times").GetComponent<Button>()!.IsInteractable); // all tries are left
        game.Click("EndlessForestUI", "Combat");
        game.Until(() => GlobalManager.instance.isBattleStart && UIMgr.instance.IsUIActive("CombatUI"), what: "the watch");
        EndlessBattleState battle = (EndlessBattleState)GlobalManager.instance.currentBattleState!;
        game.Until(() => battle.battle_heros.Take(4).All(hero => battle.GetPrepareHero(hero.GetString("id")) is not null), what: "the reserve");
        return battle;
    }

    /// <param name="isTouchedBefore">Somebody touches the face, sees it rise, and pulls without moving the hand.</param>
    private static void DragFirst(GameDriver game, bool isTouchedBefore = false)
    {
        // The face's place is turned into a share of the screen and then into pixels. Child 0 is
        // whoever is first now, so repeated calls place one helper after another.
        Vector3 face = GlobalManager.uiCamera.WorldToViewport(game.Widget("CombatUI", "prepareHero").Child(0).GetComponentInChildren<XViewBox>()!.Object.Position);
        Vector2 screen = GlobalManager.uiCamera.PixelSize;
        Vector2 hand = new Vector2(face.X, face.Y) * screen;
        if (isTouchedBefore)
        {
            // The hand's place was worked out before the touch, so the pull starts there even
            // though the face has risen since.
            game.Touch(hand);
            game.Run(0.5f);
        }
        // Every helper is dropped on the same point, so after the first it takes the search for a
        // free place to put them beside each other.
        game.Drag(hand, new Vector2(0.5f, 0.45f) * screen);
        game.Run(0.5f);
    }
}
