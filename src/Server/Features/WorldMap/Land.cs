using System.Globalization;
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>
/// A field or a cave outside the gates. It is there for two days, and all there is to know follows from its uid and its
/// nation, so land that nobody looks at costs nothing.
/// </summary>
internal sealed class Land
{
    public const int OfEach = 2;

    /// <summary>Half of the fields have a neighbour on them for some of the day.</summary>
    private const double HeldByNeighbours = 0.5;

    /// <summary>What has gone this morning may still be needed by teams that were there.</summary>
    public const int DaysKept = 2;

    private const string Field = "field";
    private const string Cave = "cave";

    public static readonly string[] Fields = ["wood", "water", "crystal", "money"];
    public static readonly string[] Caves = ["exp", "money", "spirit", "elite"];

    private readonly GameWorld _world;
    private readonly ulong _seed;

    private Land(GameWorld world, string nation, bool isCave, string kind, int level, int number, int day)
    {
        (_world, Nation, IsCave, Kind, Level, Day) = (world, nation, isCave, kind, level, day);
        Uid = $"{(isCave ? Cave : Field)}-{kind}-{level}-{number}-{day}";
        _seed = Lots.Mix(Lots.Mix(0, nation), Uid);
    }

    public string Uid { get; }
    public string Nation { get; }
    public bool IsCave { get; }
    public string Kind { get; }
    public int Level { get; }
    public int Day { get; }

    public CASTLE_TYPE Type => IsCave ? CASTLE_TYPE.CAVE_MONSTER : CASTLE_TYPE.RESOURCE;

    public string Name => $"s_land_{(IsCave ? Cave : Field)}_{Kind}";

    public (int X, int Y) Place => PlaceOf(_world, _seed);

    /// <summary>From 1; a better field takes longer and yields as much more.</summary>
    public int Quality => 1 + (int)(Fraction("quality") * _world.Tables.Misc.FieldHours.Count);

    public TimeSpan Gathering => TimeSpan.FromHours(_world.Tables.Misc.FieldHours[Quality - 1]);

    /// <summary>When it is gone, whoever stands there by then may finish.</summary>
    public DateTime End => _world.Clock.StartOf(Day + 2);

    private bool IsThere => Day >= _world.Clock.Day - 1;

    private LandRow Row => _world.Tables.Need<LandRow>(Level.ToString(CultureInfo.InvariantCulture));

    /// <summary>What a whole time of gathering brings.</summary>
    public int Yield
    {
        get
        {
            List<int> hours = _world.Tables.Misc.FieldHours;
            return Math.Max(1, (Kind == "money" ? Row.Coins : Row.Resource) * hours[Quality - 1] / hours[^1]);
        }
    }

    /// <summary>Treasures of a cave, item and count in turn.</summary>
    public List<string> Treasures => IsCave ? Row.Tree.GetStringList($"cave_{Kind}") : [];

    /// <summary>Whom the monsters want to see in a team, a row of "formation_req"; only those of elite caves are choosy.</summary>
    public string Wish
    {
        get
        {
            if (!IsCave || Kind != "elite") return "";
            List<string> wishes = _world.Tables.Table<FormationReqRow>().GetKeys();
            return wishes[(int)(Fraction("wish") * wishes.Count)];
        }
    }

    /// <summary>Where a castle stands; it never moves.</summary>
    public static (int X, int Y) PlaceOfCastle(GameWorld world, string uid) => PlaceOf(world, Lots.Mix(0, uid));

    public static bool IsUid(string uid) => uid.Split('-') is [Field or Cave, _, _, _, _];

    /// <summary>The land of that uid; null when there is none now or has never been.</summary>
    public static Land? Find(GameWorld world, string nation, string uid) => FindKept(world, nation, uid) is { IsThere: true } land ? land : null;

    /// <summary>The same for a player: what has gone is still there for him if his team came in time.</summary>
    public static Land? Find(PlayerWriter player, string uid) => FindKept(player.World, player.Role.Nation, uid) is { } land
        && (land.IsThere || Marches.Of(player).Any(march => march.Record.TUid == uid && (march.State == ATTACK_STATE.GUARD || march.State == ATTACK_STATE.ARRIVE && march.ArriveTime < land.End))) ? land : null;

    private static Land? FindKept(GameWorld world, string nation, string uid)
    {
        if (uid.Split('-') is not [var sort, var kind, var level, var number, var day] || sort is not (Field or Cave)) return null;
        if (!int.TryParse(level, out int l) || !int.TryParse(number, out int n) || !int.TryParse(day, out int d)) return null;
        if (!(sort == Cave ? Caves : Fields).Contains(kind) || world.Tables.Row<LandRow>(l) is null || n is < 1 or > OfEach) return null;
        if (d > world.Clock.Day || d < world.Clock.Day - DaysKept) return null;
        Land land = new Land(world, nation, sort == Cave, kind, l, n, d);
        // Another way to write the same numbers would be another place.
        return land.Uid == uid ? land : null;
    }

    /// <summary>All of today's land of a kind between two levels.</summary>
    public static IEnumerable<Land> Today(GameWorld world, string nation, bool isCave, string kind, int lowest, int highest)
    {
        for (int level = lowest; level <= highest; level++)
        {
            if (world.Tables.Row<LandRow>(level) is null) continue;
            for (int number = 1; number <= OfEach; number++) yield return new Land(world, nation, isCave, kind, level, number, world.Clock.Day);
        }
    }

    /// <summary>The neighbour who gathers here now, and from when to when.</summary>
    public (string Uid, DateTime Start, DateTime End)? Neighbour()
    {
        if (IsCave || Fraction("held") >= HeldByNeighbours) return null;
        DateTime start = _world.Clock.StartOf(Day).AddMinutes((int)(Fraction("since") * 16 * 60));
        if (_world.Clock.UtcNow < start || _world.Clock.UtcNow >= start + Gathering) return null;
        List<Neighbour> near = _world.Village.In(Nation).Walkers.Where(one => Math.Abs(one.Level - Level) <= 5).ToList();
        return near.Count == 0 ? null : (near[(int)(Fraction("who") * near.Count)].Uid, start, start + Gathering);
    }

    /// <summary>The monsters that live here, as a side of a battle.</summary>
    public JsonTree Guards() =>
        MonsterTeam.Side(_world, Uid, Name, Level, (IsCave ? Row.CaveGuards : Row.FieldGuards)!, [Level + (int)(Fraction("guards") * 5) - 2]);

    private double Fraction(string purpose) => Lots.Fraction(Lots.Mix(_seed, purpose));

    private static (int X, int Y) PlaceOf(GameWorld world, ulong seed)
    {
        int size = world.Tables.Misc.LandSize;
        return ((int)(Lots.Fraction(Lots.Mix(seed, "x")) * size), (int)(Lots.Fraction(Lots.Mix(seed, "y")) * size));
    }
}
