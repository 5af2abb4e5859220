using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// The Guild League. A leader of either side starts the match of a room; where nobody does, and between guilds of neighbours, the teams
/// fight without him.
/// </summary>
internal sealed class GuildMatches() : BattleMode(Mode)
{
    private const string Mode = "guild_match";
    private const string Title = "s_guild_match";

    /// <summary>From this hour on matches are fought without a leader.</summary>
    private static readonly TimeSpan s_lastCall = TimeSpan.FromHours(23);

    private static readonly TimeSpan s_midnight = TimeSpan.FromHours(24);

    /// <summary>Of many matches at once the last one is over by then, unless the server's end has broken it off.</summary>
    private static readonly TimeSpan s_longestMatch = TimeSpan.FromMinutes(15);

    /// <summary>The evening comes whether somebody looks at the league or not.</summary>
    public override void StartDay(WorldCall call) => World.Due.Add(call, World.Clock.At(World.Clock.Day, s_lastCall.TotalHours).UtcDateTime, "guild_match.evening", new JsonTree());

    [Endpoint("guild_match/getSeasonBasicInfo")]
    private void SendSeason(PlayerCall call) => call.Reply["s"] = Season(call).Describe();

    [Endpoint("guild_match/listRooms")]
    private void SendRooms(PlayerCall call)
    {
        GuildSeason season = Season(call);
        // The list only shows who meets whom. Teams come with a single room; those of all would be a long letter.
        call.Reply["rooms"] = Enumerable.Range(0, season.RoomCount).Select(object? (no) => season.Heading(no)).ToList();
    }

    [Endpoint("guild_match/getRoomDetail")]
    private void SendRoom(PlayerCall call)
    {
        GuildSeason season = Season(call);
        if (season.Find(call.Body.GetString("room_uid")) is { } no) call.Reply["room"] = season.Room(no);
    }

    [Endpoint("guild_match/getRoomDetailByGid")]
    private void SendRoomOfGuild(PlayerCall call)
    {
        GuildSeason season = Season(call);
        if (season.RoomOf(call.Body.GetString("gid")) is { } no) call.Reply["room"] = season.Room(no);
    }

    /// <summary>The teams themselves are saved with the player's others; here they only come into the room of his guild.</summary>
    [Endpoint("guild_match/setTeam")]
    private void Place(PlayerCall call)
    {
        GuildSeason season = Season(call);
        string gid = call.Player.Text("guild.gid");
        Refusal.Unless(gid.Length > 0 && season.RoomOf(gid) is { } no && season.UidOf(no) == call.Body.GetString("room_uid"), "s_error_input");
        Refusal.When(season.ReportOf(season.RoomOf(gid)!.Value).Length > 0, "s_round_match_over");
        Refusal.When(Formations.Team(call.Player, Mode).Count == 0, "s_no_enough_team_hero");
        season.Place(gid, call.Player.Uid, Trees.Of(("time", ServerClock.Text(call.Now))));
    }

    [Endpoint("guild_match/startBattle", BeginsFight = true)]
    private void Start(PlayerCall call)
    {
        GuildSeason season = Season(call);
        string room = call.Body.GetString("room_uid");
        Refusal.Unless(season.Find(room) is not null, "s_error_input");
        int no = season.Find(room)!.Value;
        JsonTree sides = season.Room(no);
        Refusal.Unless(call.Player.Uid == sides.GetString("a.leader_uid") || call.Player.Uid == sides.GetString("b.leader_uid"), "s_need_guild_leader_perm");
        Refusal.Unless(season.State == "round", "s_match_not_open");
        Refusal.When(season.ReportOf(no).Length > 0, "s_round_match_over");
        RequireFirstTry(call, season, no);
        season.Begin(no, call.Player.Uid);
        (string own, string other) = call.Player.Uid == sides.GetString("a.leader_uid") ? ("a", "b") : ("b", "a");
        (JsonTree a, JsonTree b) = (sides.GetSubJsonTree(own)!, sides.GetSubJsonTree(other)!);
        (call.Reply["a_player"], call.Reply["b_player"]) = (a, b);
        call.Reply["report_uid"] = call.Open(Mode, room, a, b, new()
        {
            SceneName = "XingKongZhan",
            MaxBattleTime = call.Tables.Misc.CastleMaxBattleTime,
            CombatName = Title,
            NeedRecord = true,
            MostBattles = GuildLeague.TeamsOfParty,
            TeamByTeam = true,
        });
    }

    [Endpoint("guild_match/startOneBattle")]
    private void StartOne(PlayerCall call) => Refusal.Unless(call.Player.IsInContest(Mode), "s_match_not_open");

    [Endpoint("guild_match/endOneBattle", EndsFight = true)]
    private void EndOne(PlayerCall call)
    {
        Refusal.Unless(call.Player.IsInContest(Mode) && call.Player.ContestUid() == call.Body.GetString("report_uid"), "s_match_not_open");
        call.CountBattle();
    }

    [Endpoint("guild_match/endBattle")]
    private void End(PlayerCall call)
    {
        Refusal.Unless(call.Player.IsIn(Mode, call.Body.GetString("room_uid"), call.Body.GetString("report_uid")), "s_match_not_open");
        Refusal.When(OpenRoom(Season(call), call.Player.Opponent()) is null, "s_round_match_over");
        call.EndContest();
    }

    /// <summary>Enters what the leader has reached. A match that he has left is finished by the teams.</summary>
    public override void Settle(PlayerCall call, ContestEnd end)
    {
        GuildSeason season = GuildSeason.EnsureBegun(call, call.Role.Nation);
        if (OpenRoom(season, end.Opponent) is not { } no) return;
        // He may have left his guild since: it is the one for which he began.
        (string a, string b) = season.Pair(no);
        Keep(call, season, no, end.Sides.A.GetString("gid") == a ? (a, b) : (b, a), end.HasWon, end.Battles, end.Sides.Contest);
        call.Player.Did("guild.match");
    }

    /// <summary>The number of a room whose match isn't decided yet.</summary>
    private static int? OpenRoom(GuildSeason season, string uid) => season.Find(uid) is { } no && season.ReportOf(no).Length == 0 ? no : null;

    [Due("guild_match.over")]
    private void EndWithoutLeader(WorldCall call, JsonTree what)
    {
        string nation = what.GetString("nation");
        GuildSeason season = GuildSeason.EnsureBegun(call, nation, what.GetInt("day"));
        int? no = season.Find(what.GetString("room"));
        // A leader may have begun it while the teams were on their way. As long as its day lasts it is his.
        bool isLeaders = no is { } open && (season.ReportOf(open).Length > 0 || season.Number == World.Clock.LocalNow.DayNumber() && IsFought(call, season, open));
        if (!isLeaders) Keep(call, season, no, (what.GetString("a"), what.GetString("b")), what.GetString("match.winner") == "a", what.GetSubJsonTreeList("match.battles"), null);
        LetNextFight(call, season, nation);
    }

    /// <summary>A match that its leader has left is finished by the teams.</summary>
    private void RequireFirstTry(PlayerCall call, GuildSeason season, int no)
    {
        if (season.FighterOf(no) is not { Length: > 0 } fighter) return;
        Refusal.When(fighter != call.Player.Uid && IsFought(call, season, no), "s_league_fought");
        LetFight(call, season, no, call.Role.Nation);
        throw new Refusal(fighter == call.Player.Uid ? "s_cup_left" : "s_league_left");
    }

    /// <summary>Whether a leader is in the middle of the match. One who has closed the game and doesn't come back isn't for ever.</summary>
    private bool IsFought(WorldCall call, GuildSeason season, int no) =>
        season.FighterOf(no) is { Length: > 0 } fighter && call.Now - season.BegunAt(no) < PlayedMatch.Longest && World.Roles.Has(fighter) && call.Other(fighter).IsIn(Mode, season.UidOf(no));

    /// <summary>
    /// Nobody goes without his match because a leader was away. In the evening the teams fight all that nobody is in the middle of, and after
    /// midnight those that a leader has begun and left.
    /// </summary>
    [Due("guild_match.evening")]
    private void EndDay(WorldCall call, JsonTree what)
    {
        int day = World.Clock.LocalNow.DayNumber();
        if (!GuildSeason.IsDecisive(World.Clock.LocalNow)) return;
        // Where nobody is in a guild the league only goes on while somebody looks.
        foreach (string nation in World.Roles.Nations.FindAll(nation => Guild.Known(World, nation).Exists(static guild => guild.HasPeople)))
            foreach (DateTime time in (DateTime[])[call.Now, World.Clock.At(day, s_midnight.TotalHours).UtcDateTime])
                World.Due.Add(call, time, "guild_match.late", Trees.Of(("nation", nation), ("day", day)));
    }

    [Due("guild_match.late")]
    private void EndDayOf(WorldCall call, JsonTree what)
    {
        string nation = what.GetString("nation");
        LetNextFight(call, GuildSeason.EnsureBegun(call, nation, what.GetInt("day", World.Clock.LocalNow.DayNumber())), nation);
    }

    private bool IsLate => World.Clock.LocalNow.TimeOfDay >= s_lastCall;

    /// <summary>
    /// Guilds that neighbours lead fight as soon as somebody looks, the others after the last call. One match begins when the one before it
    /// is over, because the teams of ten players take their time; those of a round that is over begin all at once.
    /// </summary>
    private void LetNextFight(WorldCall call, GuildSeason season, string nation)
    {
        bool isOver = season.Number < World.Clock.LocalNow.DayNumber();
        for (int no = 0, rooms = season.State == "round" ? season.RoomCount : 0; no < rooms; no++)
        {
            if (season.ReportOf(no).Length > 0 || season.IsPast && !HasPeople(season, no) || !(isOver || (IsLate ? !IsFought(call, season, no) : IsOfNeighbours(season, no)))) continue;
            LetFight(call, season, no, nation);
            if (season.IsToday) return;
        }
    }

    private bool HasPeople(GuildSeason season, int no)
    {
        (string a, string b) = season.Pair(no);
        return Guild.Find(World, a)?.HasPeople == true || Guild.Find(World, b)?.HasPeople == true;
    }

    private bool IsOfNeighbours(GuildSeason season, int no)
    {
        (string a, string b) = season.Pair(no);
        return Guild.Find(World, a)?.IsLedByNeighbour == true && Guild.Find(World, b)?.IsLedByNeighbour == true;
    }

    private void LetFight(WorldCall call, GuildSeason season, int no, string nation)
    {
        (string a, string b) = season.Pair(no);
        if (season.IsPast || !season.IsToday && !HasPeople(season, no))
        {
            // Nobody will watch it any more: it only matters who was stronger then.
            Keep(call, season, no, (a, b), season.PowerOf(a) > season.PowerOf(b), [], null);
            return;
        }
        if (World.Matches.IsRunning(season.UidOf(no))) return;
        JsonTree match = Trees.Of(("nation", nation), ("room", season.UidOf(no)), ("day", season.Number), ("a", a), ("b", b));
        World.Matches.Begin(season.UidOf(no), season.Party(a), season.Party(b), isTeamByTeam: true, "guild_match.over", match, Title);
        World.Due.Add(call, World.Clock.Present + s_longestMatch, "guild_match.again", match);
    }

    /// <summary>The server's end may have broken it off.</summary>
    [Due("guild_match.again")]
    private void BeginAgain(WorldCall call, JsonTree what)
    {
        GuildSeason season = GuildSeason.EnsureBegun(call, what.GetString("nation"), what.GetInt("day"));
        if (OpenRoom(season, what.GetString("room")) is { } no) LetFight(call, season, no, what.GetString("nation"));
    }

    /// <param name="no">Null when its season is gone.</param>
    private void Keep(WorldCall call, GuildSeason season, int? no, (string A, string B) guilds, bool hasWon, List<JsonTree> battles, string? uid)
    {
        BattleReport report = new BattleReport(World, guilds.A, guilds.B, hasWon, battles, uid).ForEverybody("guild_match");
        report.Keep(call);
        if (no is { } room) season.End(room, report.Uid, hasWon ? guilds.A : guilds.B);
        Tell(call, season, guilds.A, season.NameOf(guilds.B), hasWon);
        Tell(call, season, guilds.B, season.NameOf(guilds.A), !hasWon);
    }

    /// <summary>Each member gets his slice, whether he has fought or not.</summary>
    private void Tell(WorldCall call, GuildSeason season, string gid, string opponent, bool hasWon)
    {
        foreach (string member in Guild.Find(World, gid)?.Members.Where(season.TakesSlice) ?? [])
            call.Post(member, hasWon ? "league_won" : "league_lost", ("ps_0", opponent));
    }

    private GuildSeason Season(PlayerCall call)
    {
        GuildSeason season = GuildSeason.EnsureBegun(call, call.Role.Nation);
        if (World.Options.FightProgram is not null) LetNextFight(call, season, call.Role.Nation);
        return season;
    }
}
