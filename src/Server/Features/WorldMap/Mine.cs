using System.Globalization;
using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// A sugar mine of a nation. It opens with the day; the longer it is open, the sooner its sugar is loose. People's guilds that hold it are
/// written down; guilds of neighbours come and go by the clock.
/// </summary>
internal sealed class Mine
{
    /// <summary>Counts a player's fights for mines on one day.</summary>
    public const string Trips = $"{PlayerWriter.Hidden}.mines";

    private const double HeldByNeighbours = 0.5;

    private readonly GameWorld _world;
    private readonly string _nation;

    private Mine(GameWorld world, string nation, int grade) => (_world, _nation, Grade) = (world, nation, grade);

    /// <summary>1 is the richest.</summary>
    public int Grade { get; }

    public string Uid => $"mine-{Grade}";
    public (int X, int Y) Place => Land.PlaceOfCastle(_world, $"{_nation}-{Uid}");
    public int Level => Of("union_mine_levels");
    public int Sugar => Of("union_mine_sugar");
    private int Teams => Of("union_mine_teams");

    /// <summary>How long it must be held by whoever takes it now.</summary>
    public TimeSpan Hold
    {
        get
        {
            double open = (_world.Clock.UtcNow - _world.Clock.StartOf(_world.Clock.Day)).TotalHours;
            List<UnionMineOccupyTimeRow> bands = _world.Tables.Rows<UnionMineOccupyTimeRow>().ToList();
            UnionMineOccupyTimeRow band = bands.FindLast(row => row.MineOpenTime[0] <= open) ?? bands[0];
            return TimeSpan.FromMinutes(band.MineOccupyNeedTime);
        }
    }

    public static IEnumerable<Mine> All(GameWorld world, string nation) =>
        Enumerable.Range(1, world.Tables.Misc.UnionMineSugar.Count).Select(grade => new Mine(world, nation, grade));

    public static Mine? Find(GameWorld world, string nation, string uid) => All(world, nation).FirstOrDefault(mine => mine.Uid == uid);

    /// <summary>The guild that holds it now, until when, and whose rally does.</summary>
    public (string Gid, DateTime End, string Leader, string March)? Holder()
    {
        if (_world.Records.Get($"shared:{Book}").Tree.GetSubJsonTree(Uid) is { } entry && ServerClock.Parse(entry.GetString("end"), DateTime.MinValue) is var end && end > _world.Clock.UtcNow)
            return (entry.GetString("gid"), end, entry.GetString("leader"), entry.GetString("march"));
        // Each hour may belong to a guild of neighbours, for the time that it takes.
        DateTime hour = _world.Clock.UtcNow.Date.AddHours(_world.Clock.UtcNow.Hour);
        ulong seed = Lots.Mix(Lots.Mix(Lots.Mix(0, _nation), Uid), hour.Ticks.ToString(CultureInfo.InvariantCulture));
        List<VillageGuild> guilds = _world.Village.Guilds(_nation).Where(static guild => guild.Members.Count > 0).ToList();
        if (guilds.Count == 0 || Lots.Fraction(seed) >= HeldByNeighbours || hour + Hold <= _world.Clock.UtcNow) return null;
        return (guilds[(int)(Lots.Fraction(Lots.Mix(seed, "guild")) * guilds.Count)].Uid, hour + Hold, "", "");
    }

    public void Take(WorldCall call, string gid, DateTime end, string leader, string march) =>
        call.Shared(Book).Set(Uid, Trees.Of(("gid", gid), ("end", ServerClock.Text(end)), ("leader", leader), ("march", march)));

    public void Leave(WorldCall call, string march)
    {
        RecordWriter book = call.Shared(Book);
        if (book.Text($"{Uid}.march") == march) book.Set($"{Uid}.end", call.Now);
    }

    public void Free(WorldCall call) => call.Shared(Book).Remove(Uid);

    /// <summary>The strongest members of the guild that holds it, or the moles that live there.</summary>
    public JsonTree Defenders()
    {
        if (Holder() is var (gid, _, _, _) && Guild.Find(_world, gid) is { } guild)
        {
            JsonTree side = new JsonTree();
            JsonTree formation = new JsonTree();
            foreach (string member in guild.Members.OrderByDescending(uid => _world.Roles.Find(uid)?.Power ?? 0).Take(Teams))
            {
                JsonTree card = PlayerCard.Of(_world, member, "union_mine");
                if (side.Count == 0) side = card;
                formation[formation.Count.ToString(CultureInfo.InvariantCulture)] = card.GetSubJsonTree("formation.0");
            }
            side["formation"] = formation;
            side["name"] = guild.Name;
            return side;
        }
        return MonsterTeam.Side(_world, Uid, "s_union_mine", Level, _world.Tables.Need<LandRow>(Level.ToString(CultureInfo.InvariantCulture)).CaveGuards!,
            Enumerable.Range(0, Teams).Select(team => Level - 3 * team));
    }

    public JsonTree Describe()
    {
        (string Gid, DateTime End, string Leader, string March)? holder = Holder();
        return Trees.Of(("uid", Uid), ("castle_type", (int)CASTLE_TYPE.UNION_MINE), ("name", "s_union_mine"), ("lvl", Grade), ("posx", Place.X), ("posy", Place.Y),
            ("owner_uid", holder?.Gid ?? ""), ("owner_name", holder is var (gid, _, _, _) ? Guild.Find(_world, gid)?.Name ?? "" : ""),
            ("union_score", Sugar.ToString(CultureInfo.InvariantCulture)), ("end_time", ServerClock.Text(holder?.End ?? _world.Clock.UtcNow)));
    }

    private string Book => $"mines:{_nation}";

    private int Of(string list) => _world.Tables.Misc.Tree.GetIntList(list)[Grade - 1];
}
