using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// A season of the Guild League is a week: two days to place teams, four rounds of a day each, and a day of rest. In each round every
/// guild of the nation meets another one in a room.
/// </summary>
internal sealed class GuildSeason
{
    public const int Rounds = 4;

    private const int SignDays = 2;
    private const string Mode = "guild_match";

    private readonly WorldCall _call;
    private readonly string _nation;
    private readonly RecordWriter _record;
    private readonly DateTimeOffset _now;
    private Dictionary<string, int>? _wins;

    /// <summary>The next season has begun since.</summary>
    private readonly bool _isGone;

    private GuildSeason(WorldCall call, string nation, int? day)
    {
        DateTimeOffset today = call.World.Clock.LocalNow;
        (_call, _nation, _now) = (call, nation, day is { } past && past != today.DayNumber() ? call.World.Clock.At(past, 0) : today);
        _record = call.Shared($"guild_match:{nation}");
        DateTimeOffset present = call.World.Clock.ToLocal(call.World.Clock.Present);
        int week = CupZone.WeekOf(_now), presentWeek = CupZone.WeekOf(present);
        (IsPast, IsToday) = (week < presentWeek, Number == present.DayNumber());
        _isGone = IsPast && _record.Int("week") == presentWeek;
    }

    /// <summary>Whoever looks at a season first begins it: the nation's record forgets the last one and takes in the guilds.</summary>
    /// <param name="day">By its number, for a round that is over: what is still open there is decided now. By default it is today.</param>
    public static GuildSeason EnsureBegun(WorldCall call, string nation, int? day = null)
    {
        GuildSeason season = new GuildSeason(call, nation, day);
        if (!season._isGone) season.TakeIn(CupZone.WeekOf(season._now));
        return season;
    }

    /// <summary>Whether something is decided at the end of a day: who meets whom, or a round.</summary>
    public static bool IsDecisive(DateTimeOffset day) => CupWeek.DayOf(day) is >= SignDays and <= SignDays + Rounds;

    /// <summary>The world catches up with a season that nobody sees any more.</summary>
    public bool IsPast { get; }

    /// <summary>Its day is the present one, so people may watch what is fought.</summary>
    public bool IsToday { get; }

    /// <summary>Days begin at midnight here.</summary>
    public int Number => _now.DayNumber();

    public string State => Day <= SignDays ? "sign" : Day <= SignDays + Rounds ? "round" : "over";

    /// <summary>The round that is on; before the first one that one, afterwards the last.</summary>
    public int Round => Math.Clamp(Day - SignDays, 1, Rounds);

    private int Day => CupWeek.DayOf(_now);

    private void TakeIn(int week)
    {
        if (_record.Int("week") != week)
        {
            _record.Set("week", week);
            foreach (string part in (ReadOnlySpan<string>)["uid", "teams", "rooms", "slices", "guilds"]) _record.Remove(part);
        }
        // It stays when a wrong date is put right: what was decided on that counts, and isn't fought and paid again.
        _record.SetMissing("uid", $"{_nation}-{week}");
        // Until the first round a new guild may still come in.
        if (State == "sign" || !_record.Has("guilds"))
        {
            List<Guild> guilds = Entrants();
            _record.Set("guilds", guilds.ConvertAll(object? (guild) => guild.Uid));
            // Who dissolves in the middle of a season still has a name in it.
            _record.Set("signs", Trees.Of([.. guilds.Select(guild => (guild.Uid, (object?)Trees.Of(("name", guild.Name), ("logo", guild.Logo))))]));
        }
        Guild.Bring(_call.World, _record.Texts("guilds"));
    }

    public JsonTree Describe()
    {
        DateTime end = _call.World.Clock.At(Number + (Day <= SignDays ? SignDays + 1 - Day : 1), 0).UtcDateTime;
        return Trees.Of(("state", State), ("state_end_time", ServerClock.Text(end)),
            ("round", Trees.Of(("no", Round))), ("max_round", Rounds), ("table", Table()));
    }

    /// <summary>All guilds of the season, those with the most wins first, and of these the strongest.</summary>
    private List<object?> Table()
    {
        Dictionary<string, Guild> guilds = Guild.In(_call.World, _nation).ToDictionary(static guild => guild.Uid);
        return [.. _record.Texts("guilds").OrderByDescending(WinsOf).ThenByDescending(gid => guilds.GetValueOrDefault(gid)?.Power).Select(gid => Describe(gid, guilds.GetValueOrDefault(gid)))];
    }

    public int RoomCount => _isGone ? 0 : _record.Texts("guilds").Count / 2;

    /// <summary>The guilds of a room.</summary>
    public (string A, string B) Pair(int no)
    {
        List<string> guilds = _record.Texts("guilds");
        return (guilds[SeatOf(no, guilds.Count)], guilds[SeatOf(guilds.Count - 1 - no, guilds.Count)]);
    }

    /// <summary>Who sits where in this round: first and last meet, and so on inwards. All but the first one move on by a place each round, so that nobody meets the same guild twice.</summary>
    private int SeatOf(int place, int count) => place == 0 ? 0 : 1 + (place - 1 + Round) % (count - 1);

    public int? RoomOf(string gid) => Enumerable.Range(0, RoomCount).Cast<int?>().FirstOrDefault(no => Pair(no!.Value) is var (a, b) && (a == gid || b == gid));

    public int? Find(string room) => Enumerable.Range(0, RoomCount).Cast<int?>().FirstOrDefault(no => UidOf(no!.Value) == room);

    public string UidOf(int no) => $"{_record.Text("uid")}-{Round}-{no}";

    public string ReportOf(int no) => _record.Text($"rooms.{UidOf(no)}.report");

    /// <summary>The leader who has begun the match of a room.</summary>
    public string FighterOf(int no) => _record.Text($"rooms.{UidOf(no)}.by");

    public DateTime BegunAt(int no) => _record.Time($"rooms.{UidOf(no)}.since", DateTime.UnixEpoch);

    public void Begin(int no, string leader)
    {
        _record.Set($"rooms.{UidOf(no)}.by", leader);
        _record.Set($"rooms.{UidOf(no)}.since", _call.Now);
    }

    public void End(int no, string report, string winner)
    {
        _record.Set($"rooms.{UidOf(no)}.report", report);
        _record.Set($"rooms.{UidOf(no)}.winner", winner);
        _wins = null;
    }

    /// <summary>There is one a day for everybody, however many guilds he has been in.</summary>
    public bool TakesSlice(string uid)
    {
        string slice = $"slices.{Number - _record.Int("week") * 7}.{uid}";
        if (_call.World.Village.Has(uid) || _record.Has(slice)) return false;
        _record.Set(slice, true);
        return true;
    }

    public JsonTree Room(int no) => Room(no, Party);

    /// <summary>The same without anybody's teams.</summary>
    public JsonTree Heading(int no) => Room(no, gid => Describe(gid, Guild.Find(_call.World, gid)));

    public void Place(string gid, string uid, JsonTree teams) => _record.Set($"teams.{gid}.{uid}", teams);

    /// <summary>A guild with its teams, one of each member: those that were placed, then the strongest of the others.</summary>
    public JsonTree Party(string gid)
    {
        Guild? guild = Guild.Find(_call.World, gid);
        JsonTree formation = new JsonTree();
        foreach (JsonTree team in PlacedBy(guild).Concat(Others(guild)).Take(GuildLeague.TeamsOfParty)) formation[formation.Count.ToString(CultureInfo.InvariantCulture)] = team;
        JsonTree party = Describe(gid, guild);
        party["formation"] = formation;
        return party;
    }

    /// <summary>How strong the teams are that a guild would send, without making them and everybody else's.</summary>
    public int PowerOf(string gid)
    {
        GameWorld world = _call.World;
        IReadOnlyList<string> members = Guild.Find(world, gid)?.Members ?? [];
        IEnumerable<int> people = members.Where(uid => !world.Village.Has(uid)).Select(uid => PlayerCard.TeamPower(world.Records.Get(uid).Tree, _record.Has($"teams.{gid}.{uid}") ? Mode : "arena"));
        IEnumerable<int> neighbours = members.Select(world.Village.Greet).OfType<Neighbours.Neighbour>().OrderByDescending(static one => one.Place["day"]).Take(GuildLeague.TeamsOfParty).Select(world.Village.Maker.TeamPower);
        return people.Concat(neighbours).OrderDescending().Take(GuildLeague.TeamsOfParty).Sum();
    }

    private JsonTree Room(int no, Func<string, JsonTree> describe)
    {
        (string a, string b) = Pair(no);
        return Trees.Of(("uid", UidOf(no)), ("no", no + 1), ("a", describe(a)), ("b", describe(b)), ("report_uid", ReportOf(no)), ("winner", _record.Text($"rooms.{UidOf(no)}.winner")));
    }

    private int WinsOf(string gid) => (_wins ??= _record.Keys("rooms").CountBy(room => _record.Text($"rooms.{room}.winner")).ToDictionary()).GetValueOrDefault(gid);

    public string NameOf(string gid) => Guild.Find(_call.World, gid)?.Name ?? _record.Text($"signs.{gid}.name");

    private JsonTree Describe(string gid, Guild? guild) => Trees.Of(("gid", gid), ("wins", WinsOf(gid)), ("gname", NameOf(gid)), ("name", NameOf(gid)),
        ("logo", guild?.Logo ?? _record.Text($"signs.{gid}.logo")), ("leader_uid", guild?.LeaderUid ?? ""));

    /// <summary>
    /// In each week they meet in another order. Where one is left over, the smallest guild without people takes a rest. People who have read whom
    /// they will meet do so, whoever founds or joins a guild before the first round.
    /// </summary>
    private List<Guild> Entrants()
    {
        List<Guild> guilds = Guild.Known(_call.World, _nation);
        HashSet<string> ofPeople = [.. guilds.Where(static guild => guild.HasPeople).Select(static guild => guild.Uid)];
        List<(string A, string B)> told = [.. Enumerable.Range(0, RoomCount).Select(Pair).Where(pair => ofPeople.Contains(pair.A) || ofPeople.Contains(pair.B))];
        if (guilds.Count % 2 == 1)
            guilds.Remove(guilds.Where(guild => !ofPeople.Contains(guild.Uid)).OrderBy(guild => told.Exists(pair => pair.A == guild.Uid || pair.B == guild.Uid))
                .ThenBy(static guild => guild.Members.Count).FirstOrDefault() ?? guilds[^1]);
        int first = guilds.Count == 0 ? 0 : _record.Int("week") % guilds.Count;
        guilds = [.. guilds[first..], .. guilds[..first]];
        foreach ((string a, string b) in told) LetMeet(guilds, guilds.FindIndex(guild => guild.Uid == a), guilds.FindIndex(guild => guild.Uid == b));
        return guilds;
    }

    /// <summary>The second one changes places with whoever would meet the first.</summary>
    private void LetMeet(List<Guild> guilds, int a, int b)
    {
        if (a < 0 || b < 0) return;
        int place = Enumerable.Range(0, guilds.Count).First(place => SeatOf(place, guilds.Count) == a), facing = SeatOf(guilds.Count - 1 - place, guilds.Count);
        (guilds[facing], guilds[b]) = (guilds[b], guilds[facing]);
    }

    private IEnumerable<JsonTree> PlacedBy(Guild? guild) => Strongest(guild, hasPlaced: true).Select(role => PlayerCard.Of(_call.World, role.Uid, Mode).GetSubJsonTree("formation.0")!);

    /// <summary>Whoever has placed no team is there with the one that holds his place on the ladder.</summary>
    private IEnumerable<JsonTree> Others(Guild? guild) => Strongest(guild, hasPlaced: false)
        .Select(role => PlayerCard.Of(_call.World, role.Uid, "arena").GetSubJsonTree("formation.0")).OfType<JsonTree>().Where(static team => team.GetSubJsonTree("heroes") is { Count: > 0 });

    /// <summary>A guild may have more members than fight, and then it isn't the oldest who do.</summary>
    private IEnumerable<Role> Strongest(Guild? guild, bool hasPlaced) => guild is null ? [] : guild.Members.Where(uid => _record.Has($"teams.{guild.Uid}.{uid}") == hasPlaced)
        .Select(_call.World.Roles.Find).OfType<Role>().OrderByDescending(static role => role.Power).Take(GuildLeague.TeamsOfParty);
}
