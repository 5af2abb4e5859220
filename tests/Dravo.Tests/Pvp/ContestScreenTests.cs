namespace Dravo.Tests.Pvp;

/// <summary>Contests of several battles, played through their real screens.</summary>
[Collection("client")]
[TakesLong]
public sealed class ContestScreenTests : IDisposable
{
    private const string Room = "GuildMatchRoomDetailUI";
    private const string Report = "BattleReportDetailUI";

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-contests-").FullName;

    private static BattleState? Battle => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle ? battle : null;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_noble_challenge_goes_on_when_the_server_is_back_and_costs_one_ticket()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle, folder: _folder);
        NobilityArenaController arena = player.Actor.GetArenaController()!;
        UIArena.Show();
        player.Game.WaitFor("ArenaUI");
        (int tickets, int stars) = (arena.challenge_times, arena.stars_weekly);
        player.Game.Click("ArenaUI", "opponent_list/0/start");
        player.Game.Click("BabelSelectHeroListUI", "btn_Confirm");
        foreach (bool isWon in (bool[])[true, false, true])
        {
            player.Game.Until(() => Battle is not null, what: "a battle");
            player.RestartServer();
            End(Battle!, isWon);
        }
        player.Game.WaitFor("ArenaRewardUI");
        player.Game.Run(4);
        player.Game.Click("ArenaRewardUI", "Back");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        player.Game.WaitFor("ArenaUI");
        Assert.Equal((tickets - 1, stars + 2), (arena.challenge_times, arena.stars_weekly));
    }

    [Fact]
    public void A_leader_places_teams_and_fights_the_match_of_the_guild()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        DateTime now = player.Server.World.Clock.LocalNow;
        player.Server.Clock.Shift += CupWeek.MondayOf(now).AddDays(9).AddHours(12) - now;
        UIGuildMatchMain.Show();
        player.Game.Until(() => player.Game.TextOf("GuildMatchMainUI", "my_room/a/name").Length > 0, what: "the own room");
        player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited);
        player.Game.Click("GuildMatchMainUI", "view");
        Assert.NotEqual(player.Record.GetString("name"), OwnSide(player).GetString("formation.0.actor_info.name"));
        player.Game.Click(Room, "set_team");
        player.Game.Click("TeamListEditUI", "sureBtn");
        player.Game.Until(() => OwnSide(player).GetString("formation.0.actor_info.name") == player.Record.GetString("name"), what: "the own team");

        player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited);
        player.Game.Click(Room, "attack");
        while (true)
        {
            player.Game.Until(() => Battle is not null || UIMgr.instance.IsUIActive(Report), what: "a battle or the report");
            if (Battle is null) break;
            Assert.Equal(player.Record.GetString("name"), Battle.GetAPlayer!.GetPropController()!.GetString("name"));
            End(Battle, isWon: true);
        }
        player.Game.Click(Report, "Close");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        player.Ask("guild_match/listRooms");
        Assert.NotEmpty(RoomOf(player).GetString("report_uid"));
    }

    private static void End(BattleState battle, bool isWon)
    {
        if (isWon) battle.MarkGameOver(battle.GetAPlayer, battle.GetBPlayer);
        else battle.MarkGameOver(battle.GetBPlayer, battle.GetAPlayer);
    }

    private static JsonTree OwnSide(PlayingClient player) =>
        RoomOf(player) is var room && room.GetString("a.gid") == Gid(player) ? room.GetSubJsonTree("a")! : room.GetSubJsonTree("b")!;

    private static JsonTree RoomOf(PlayingClient player)
    {
        JsonTree? found = null;
        player.Actor.GetGuildMatchController()!.getRoomDetailByGid(Gid(player), room => found = room);
        player.Game.Until(() => found is not null, what: "the room");
        return found!;
    }

    private static string Gid(PlayingClient player) => player.Actor.GetMainActorController()!.gid;
}
