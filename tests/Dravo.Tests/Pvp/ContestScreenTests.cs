/*
 * Plays the noble arena, the guild league and the cup through a client whose widgets are clicked
 * and whose server runs along with it. A test moves the server's clock, opens a page, and lets the
 * game run until a battle or page is there. Battles are either ended by decree with End or decided
 * quickly by setting one side's hp to 1. Replies arrive only while the game runs, so each step
 * waits for its result before the next click. The tests share the global client state, and one
 * folder per test keeps what must outlast a restart.
 */
using Dravo.Server.Features;

namespace Dravo.Tests.Pvp;

/// <summary>Contests of several battles, played through their real screens.</summary>
[Collection("client")]
[TakesLong]
public sealed class ContestScreenTests : IDisposable
{
    private const string Room = "GuildMatchRoomDetailUI";
    private const string Report = "BattleReportDetailUI";

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-contests-").FullName;

    /// <summary>
    /// Null unless a battle is in its START state, so waiting for it passes over loading and over a
    /// battle that has just ended. Whoever needs the battle after its end must keep it in a
    /// variable first.
    /// </summary>
    private static BattleState? Battle => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle ? battle : null;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Plays a series of won, lost and won battles, and restarts the server during each of them, so
    /// each result goes to a server that did not see that battle begin.
    /// </summary>
    [Fact]
    public void A_noble_challenge_goes_on_when_the_server_is_back_and_costs_one_ticket()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle, folder: _folder);
        // The controller is kept for the whole test, because the tickets and stars read before the
        // challenge are compared with its values afterwards.
        NobilityArenaController arena = player.Actor.GetArenaController()!;
        UIArena.Show();
        player.Game.WaitFor("ArenaUI");
        (int tickets, int stars) = (arena.challenge_times, arena.stars_weekly);
        player.Game.Click("ArenaUI", "opponent_list/0/start");
        player.Game.Click("BabelSelectHeroListUI", "btn_Confirm");
        foreach (bool isWon in (bool[])[true, false, true])
        {
            player.Game.Until(() => Battle is not null, what: "a battle");
            // The restart comes before End, while the battle is still running; after End the
            // result might already have been sent to the old server.
            player.RestartServer();
            End(Battle!, isWon);
        }
        player.Game.WaitFor("ArenaRewardUI");
        // The more has been found, the longer it takes to show it.
        player.Game.Until(() => player.Game.Widget("ArenaRewardUI", "FuncBtns").ActiveSelf, what: "the way back");
        player.Game.Run(1);
        // On some days he has also left another tenth of all players behind.
        if (UIMgr.instance.IsUIActive("ArenaRankPromptUI")) player.Game.ClickBeside("ArenaRankPromptUI");
        player.Game.Run(1);
        player.Game.Click("ArenaRewardUI", "Back");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        player.Game.WaitFor("ArenaUI");
        // The whole series costs one ticket, while each won battle brings a star: two won and one
        // lost make two stars.
        Assert.Equal((tickets - 1, stars + 2), (arena.challenge_times, arena.stars_weekly));
        // Any time from 02:50:00 to 02:59:59 fits, which leaves ten minutes for what has run since
        // the ticket was spent.
        Assert.StartsWith("02:5", player.Game.TextOf("ArenaUI", "times_cd")); // the next ticket takes three hours
    }

    [Fact]
    public void A_leader_places_teams_and_fights_the_match_of_the_guild()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Server.Clock.GoTo(day: 3, hour: 12);
        UIGuildMatchMain.Show();
        // The page is open before its data has come, so a name in the room is the sign that it is
        // filled.
        player.Game.Until(() => player.Game.TextOf("GuildMatchMainUI", "my_room/a/name").Length > 0, what: "the own room");
        // No request may be under way when the room is opened, since its page builds on what they
        // bring.
        player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited);
        player.Game.Click("GuildMatchMainUI", "view");
        // Whoever has placed no team yet is there with the one of the ladder.
        Assert.Equal(player.Record.GetString("name"), OwnSide(player).GetString("formation.0.actor_info.name"));
        player.Game.Click(Room, "set_team");
        player.Game.Click("TeamListEditUI", "sureBtn");
        player.Game.Until(() => OwnSide(player).GetString("formation.0.actor_info.name") == player.Record.GetString("name"), what: "the own team");

        // The team must have reached the server before the attack begins.
        player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited);
        player.Game.Click(Room, "attack");
        List<string> fighters = [];
        // The number of battles isn't fixed: each turn waits for a battle or for the report, and
        // the report without a battle ends the loop. A new battle is found only because the one
        // marked as over no longer counts for Battle.
        while (true)
        {
            player.Game.Until(() => Battle is not null || UIMgr.instance.IsUIActive(Report), what: "a battle or the report");
            if (Battle is null) break;
            fighters.Add(Battle.GetAPlayer!.GetPropController()!.GetString("name"));
            End(Battle, isWon: true);
        }
        Assert.Equal(player.Record.GetString("name"), fighters[0]);
        // Distinct keeps the order of first appearance, so the lists are equal only if nobody
        // fought twice.
        Assert.Equal(fighters.Distinct(), fighters);
        player.Game.Click(Report, "Close");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        // The rooms are listed again before the room is read, so that the report of the match can
        // be found in it.
        player.Ask("guild_match/listRooms");
        Assert.NotEmpty(RoomOf(player).GetString("report_uid"));
    }

    /// <summary>A round goes from midnight to midnight, all other days from six to six.</summary>
    [Fact]
    public void A_room_of_the_league_is_open_as_long_as_its_round()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        // Five o'clock lies before the change of day at six, so the step to seven crosses it
        // within the same round.
        player.Server.Clock.GoTo(day: 3, hour: 5);
        UIGuildMatchMain.Show();
        player.Game.Until(() => player.Game.TextOf("GuildMatchMainUI", "my_room/a/name").Length > 0, what: "the own room");
        player.Game.Click("GuildMatchMainUI", "view");
        player.Game.WaitFor(Room);
        // At seven on day 3 the usual day has changed but the round has not, so the room stays; at
        // midnight the round is over and the room must close by itself.
        foreach ((int day, int hour, bool isOpen) in ((int, int, bool)[])[(3, 7, true), (4, 0, false)])
        {
            player.Server.Clock.GoTo(day, hour);
            // The client hears of the new time only through a sync, and the seconds after it let
            // the page react.
            player.Ask("sync/slowSync");
            player.Game.Run(5);
            Assert.Equal(isOpen, UIMgr.instance.IsUIActive(Room));
        }
    }

    [Fact]
    public void Whoever_places_a_team_that_will_not_fight_hears_of_it()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        string uid = player.Record.GetString("uid");
        // The test changes the server's world directly, from its own thread, and therefore holds
        // the gate meanwhile.
        lock (player.Server.World.Gate)
        {
            player.Server.World.Transactions.RunDue(call =>
            {
                Guild guild = Guild.Of(player.Server.World, uid)!;
                // Without more members than a party has teams, nobody would be left over and the
                // message could not come.
                Assert.True(guild.Members.Count > GuildLeague.TeamsOfParty);
                GuildSeason season = GuildSeason.EnsureBegun(call, "1");
                // Every member gets a team, the player too, and his t_cp of 1 then puts him behind
                // the others, so that his is the team left over.
                foreach (string member in guild.Members) season.Place(guild.Uid, member, new JsonTree());
                call.Other(uid).Set("t_cp", 1);
            });
        }
        player.Game.Run(1);
        GuildMatchController league = player.Actor.GetGuildMatchController()!;
        // The room is fetched and shown directly, without the main page of the league.
        league.getRoomDetailByGid(player.Record.GetString("guild.gid"), static room => UIGuildMatchRoomDetail.Show(room!));
        player.Game.Click(Room, "set_team");
        player.Game.Click("TeamListEditUI", "sureBtn");
        player.Game.WaitFor("AutoHiddenMessageUI");
        Assert.Equal(Localization.Get("s_league_reserve", GuildLeague.TeamsOfParty), player.Game.TextOf("AutoHiddenMessageUI", "Label"));
    }

    /// <summary>Three teams against three through the bracket of the last sixteen, which knows the next opponent afterwards.</summary>
    [Fact]
    public void Whoever_wins_a_match_of_the_cup_comes_back_to_a_bracket_that_knows_it()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        GoTo(player, day: 1);
        player.Ask("rank_arena/signUp2");
        GoTo(player, day: 3);
        // Ten won matches are what brings the player among the sixteen; without a place there the
        // button for the combat has no match to start.
        for (int i = 0; i < 10; i++) WinScoreMatch(player);
        GoTo(player, day: 4);
        Roads.Open("WorldRankMatchUI");
        player.Game.Click("WorldRankMatchUI", "btn/3");
        player.Game.Click("WorldRankMainUI", "combatBtn");
        for (int battles = 0; battles < 3; battles++)
        {
            player.Game.Until(() => Battle is not null, what: "a battle");
            // Battle turns null as soon as the battle leaves START, so the variable is needed to
            // see its END.
            BattleState battle = Battle!;
            // With 1 hp left the opponents fall to the first hits, so the battle is won by its own
            // course and goes through the usual end, unlike one ended with End.
            foreach (SceneObject opponent in battle.bPlayerFormation!) opponent.GetPropController()!.SetInt("hp", 1, true);
            player.Game.Until(() => battle.battleState == BATTLE_STATE.END, seconds: 200, what: "its end");
        }
        player.Game.Click("WorldRankMatchEndUI", "Back");
        player.Game.WaitFor("WorldRankMainUI");
        // The text is formatted with an empty name, which leaves its beginning; the real label
        // then matches whatever the opponent is called.
        string tomorrow = Localization.Get("s_world_rank_match_tomorrow_opponent_name", "");
        player.Game.Until(() => player.Game.TextOf("WorldRankMainUI", "combatLbl").StartsWith(tomorrow, StringComparison.Ordinal), what: "the next opponent");
    }

    /// <summary>His page has a button for each team, and he presses the one for the second.</summary>
    [Fact]
    public void Whoever_has_no_first_team_fights_in_the_cup_with_the_others()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        GoTo(player, day: 1);
        player.Ask("rank_arena/signUp2");
        // Two heroes for two teams of one each: they stand under 1 and 2, and nothing is sent for
        // team 0.
        string[] heroes = [.. player.Actor.GetHeroController()!.Take(2).Select(static hero => hero.GetString("uid"))];
        player.Ask("formation/update_mode_formation", JsonTree.Create("mode", "world_rank", "formation", JsonTree.Create(
            "1", JsonTree.Create("heroes", JsonTree.Create(heroes[0], new JsonTree())), "2", JsonTree.Create("heroes", JsonTree.Create(heroes[1], new JsonTree())))));
        GoTo(player, day: 3);
        player.Actor.GetWorldRankMatchController()!.StartScoreBattle();
        // The battles must come in the order of the teams. Each is lost on purpose, by setting the
        // hp of the player's only hero to 1, because a defeat is what calls up his next team.
        foreach (string hero in heroes)
        {
            player.Game.Until(() => Battle is not null || UIMgr.instance.IsUIActive("WorldRankMatchEndUI"), what: "a battle");
            BattleState battle = Battle!;
            Assert.Equal(hero, battle.aPlayerFormation.Single().GetPropController()!.GetString("uid"));
            battle.aPlayerFormation.Single().GetPropController()!.SetInt("hp", 1, true);
            player.Game.Until(() => battle.battleState == BATTLE_STATE.END, seconds: 200, what: "its end");
        }
    }

    /// <summary>He is in the cup of his own level, whose matches are on.</summary>
    [Fact]
    public void Whoever_looks_at_the_cup_of_others_reads_nothing_about_matches_of_his_own()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        GoTo(player, day: 1);
        player.Ask("rank_arena/signUp2");
        GoTo(player, day: 3);
        Roads.Open("WorldRankMatchUI");
        // Zone 3 is the one he signed up for, so only there the widget for the combat is shown. In
        // neither zone may the label tell him that he isn't enrolled.
        foreach ((int zone, bool isOwn) in ((int, bool)[])[(3, true), (1, false)])
        {
            player.Game.Click("WorldRankMatchUI", $"btn/{zone}");
            player.Game.Run(0.5f);
            Assert.Equal(isOwn, player.Game.Widget("WorldRankMatchUI", "combatWidget").ActiveInHierarchy);
            Assert.NotEqual(Localization.Get("s_world_rank_match_no_enroll"), player.Game.TextOf("WorldRankMatchUI", "descLabel"));
            player.Game.Click("WorldRankMatchUI", "ReturnBtn");
        }
    }

    /// <summary>Its page stays when it is closed, and he may rise into the next zone meanwhile.</summary>
    [Fact]
    public void The_cup_knows_which_level_its_player_has_by_now()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        GoTo(player, day: 1);
        // The border between the zones lies between 69 and 70. The second turn opens the same page
        // again, so it passes only if the level is read anew on opening.
        foreach ((int level, int zone) in ((int, int)[])[(69, 1), (70, 2)])
        {
            player.Actor.GetPropController()!.SetInt("level", level, true);
            Roads.Open("WorldRankMatchUI");
            player.Game.Click("WorldRankMatchUI", $"btn/{zone}");
            // The button is there from the start; that it can be pressed shows that the page takes
            // this zone for the player's own.
            player.Game.Until(() => player.Game.Widget("WorldRankMatchUI", "entrollBtn").GetComponent<Button>()!.IsInteractable, what: "the sign-up");
            player.Game.Click("WorldRankMatchUI", "ReturnBtn");
            UIMgr.instance.ResetAllUI();
        }
    }

    /// <summary>To noon of a day of the week, without the news that the time brings.</summary>
    private static void GoTo(PlayingClient player, int day)
    {
        // The order matters: the clock moves, the sync tells the client, three seconds let pages
        // appear that the new day brings, and then all of them are closed. Pages opened before the
        // call are closed, too, so open them after it.
        player.Server.Clock.GoTo(day, hour: 12);
        player.Ask("sync/slowSync");
        player.Game.Run(3);
        UIMgr.instance.ResetAllUI();
    }

    /// <summary>
    /// Wins a match by requests alone, without a battle on the screen. Battle 0 with all_over set
    /// makes one victory decide the match, and the start must be sent before the end, both with the
    /// report_uid of the match.
    /// </summary>
    private static void WinScoreMatch(PlayingClient player)
    {
        JsonTree? match = null;
        // The reply is needed here, so it is caught in a variable, and the game must run on until
        // it has come.
        Dravo.Client.Server.Ask("rank_arena/matchOpponent2", null, reply => match = reply);
        player.Game.Until(() => match is not null, what: "an opponent");
        JsonTree battle = JsonTree.Create("opponent_uid", match!.GetString("opponent_uid"), "battle_index", 0, "report_uid", match.GetString("report_uid"), "result", "success", "all_over", true);
        player.Ask("rank_arena/startCombat", battle);
        player.Ask("rank_arena/endCombat", battle);
    }

    /// <summary>
    /// The winner is passed first and the loser second; the player is on side A.
    /// </summary>
    private static void End(BattleState battle, bool isWon)
    {
        if (isWon) battle.MarkGameOver(battle.GetAPlayer, battle.GetBPlayer);
        else battle.MarkGameOver(battle.GetBPlayer, battle.GetAPlayer);
    }

    /// <summary>
    /// The guild may stand on either side of its room, so the gid of side a decides. This counts on
    /// the room being one of the player's own guild.
    /// </summary>
    private static JsonTree OwnSide(PlayingClient player) =>
        RoomOf(player) is var room && room.GetString("a.gid") == Gid(player) ? room.GetSubJsonTree("a")! : room.GetSubJsonTree("b")!;

    /// <summary>
    /// Turns a callback into a result by running the game until the room is there. A reply of null
    /// looks like no reply, and the wait goes on.
    /// </summary>
    private static JsonTree RoomOf(PlayingClient player)
    {
        JsonTree? found = null;
        player.Actor.GetGuildMatchController()!.getRoomDetailByGid(Gid(player), room => found = room);
        player.Game.Until(() => found is not null, what: "the room");
        return found!;
    }

    private static string Gid(PlayingClient player) => player.Actor.GetMainActorController()!.gid;
}
