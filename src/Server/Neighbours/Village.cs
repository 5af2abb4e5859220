using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server.Neighbours;

/// <summary>
/// The made-up players of all nations. They are ordinary roles that are reckoned instead of stored, so a village that
/// nobody looks at costs nothing. Only to be used while holding the world's lock.
/// </summary>
internal sealed class Village(GameWorld world) : IRecordSource
{
    /// <summary>The same for all servers, so that the same day has the same village everywhere.</summary>
    private const ulong Seed = 1006;

    private const int Largest = 1000;

    /// <summary>Days of the road that a village can make up for in one day.</summary>
    private const int Haste = 3;

    private readonly Dictionary<string, VillageDay> _today = [];

    /// <summary>The day with which the world catches up, while others already live in the present one.</summary>
    private readonly Dictionary<string, VillageDay> _past = [];
    private readonly Dictionary<string, NameList> _names = [];
    private readonly Dictionary<string, List<VillageGuild>> _guilds = [];
    private NeighbourMaker? _maker;

    /// <summary>Houses in each nation.</summary>
    public int Size { get; } = Math.Clamp(world.Options.Neighbours ?? world.Configuration.GetInt("neighbours"), 0, Largest);

    public NeighbourMaker Maker => _maker ??= new NeighbourMaker(world.Content);

    public NeighbourBook Book => world.Content.Neighbours;

    /// <summary>The village of a nation as it is on this day.</summary>
    public VillageDay In(string nation)
    {
        int day = world.Clock.Day;
        (Dictionary<string, VillageDay> days, Dictionary<string, VillageDay> others) = day == world.Clock.Today ? (_today, _past) : (_past, _today);
        (VillageDay? known, VillageDay? other) = (days.GetValueOrDefault(nation), others.GetValueOrDefault(nation));
        if (known?.Day == day) return known;
        if (other?.Day == day) return other; // the present day of a moment ago
        double road = RoadDay(nation, day);
        return days[nation] = new VillageDay(world, nation, day, road, known?.RoadDay == road ? known : other);
    }

    /// <summary>Whether somebody is made up. Cheaper than <see cref="Find"/>, which reckons his strength.</summary>
    public bool Has(string uid) => TryRead(uid, out _, out _);

    /// <summary>Whether that uid is or was a neighbour's, also of a house or a nation that is there no more. Those of people begin otherwise.</summary>
    public static bool IsOfHouse(string uid) => uid.StartsWith('n');

    /// <summary>Whether somebody is a neighbour to whom nothing has happened yet: his record needn't be made to know that he is at home.</summary>
    public bool IsUntouched(string uid) => Has(uid) && !world.Records.IsStored(uid);

    /// <summary>The neighbour with that uid, also one who has moved away: others may still hold his letters.</summary>
    public Role? Find(string uid) => TryRead(uid, out string nation, out int number) ? In(nation).Role(number) : null;

    /// <summary>Who a neighbour is, without his heroes, which take long to reckon; null for anybody else.</summary>
    public Neighbour? Greet(string uid) => TryRead(uid, out string nation, out int number) ? In(nation).Neighbour(number) : null;

    /// <summary>What lists know of a neighbour; null for anybody else.</summary>
    public Villager? Meet(string uid) => TryRead(uid, out string nation, out int number) ? In(nation).Villager(number) : null;

    /// <summary>The guilds that the neighbours of a nation have founded.</summary>
    public IReadOnlyList<VillageGuild> Guilds(string nation)
    {
        if (!_guilds.TryGetValue(nation, out List<VillageGuild>? guilds))
            _guilds[nation] = guilds = IsNation(nation) ? VillageGuild.Of(nation, Size, Book.Guilds(world.Nations.IndexOf(nation))) : [];
        return guilds;
    }

    /// <summary>
    /// Reckons everybody where people live, so that the first one who looks needn't wait for it. Elsewhere a village begins with its first player,
    /// unless many play: some of them soon look at the lists of all nations.
    /// </summary>
    public Task Wake() => Task.Run(() => world.Errands.Run(() => Inhabited().ConvertAll(nation => In(nation).All)));

    /// <summary>Everybody goes on by a day where people live. On days on which nobody was there that is all that happens to them.</summary>
    public void WalkOn()
    {
        foreach (string nation in Inhabited()) In(nation);
    }

    private List<string> Inhabited() => world.Roles.AreMany ? [.. world.Nations.Ids] : world.Roles.Nations;

    int? IRecordSource.DayOf(string id) => Has(id) ? world.Clock.Day : null;

    JsonTree IRecordSource.Make(string id) => TryRead(id, out string nation, out int number) ? In(nation).Record(number) : new JsonTree();

    /// <summary>A person has taken a name: whoever had it in the village is called a little differently from now on.</summary>
    public void GiveWay(Role person)
    {
        if (_today.TryGetValue(person.Nation, out VillageDay? today) && Names(person.Nation).Find(person.Name) is { } number) today.GiveWay(number);
    }

    public NameList Names(string nation)
    {
        if (!_names.TryGetValue(nation, out NameList? names))
            _names[nation] = names = new NameList(Book.Names(world.Nations.IndexOf(nation), Size));
        return names;
    }

    public Neighbour Meet(string nation, int number, string name, double roadDay) =>
        new(nation, number, Seed, name, Book.Road, roadDay);

    public bool TryRead(string uid, out string nation, out int number)
    {
        (nation, number) = ("", 0);
        int dash = uid.LastIndexOf('-');
        if (dash < 2 || uid[0] != 'n') return false;
        ReadOnlySpan<char> house = uid.AsSpan(dash + 1);
        // Only as we write it: the same neighbour must not have two uids.
        if (!int.TryParse(house, NumberStyles.None, CultureInfo.InvariantCulture, out number) || (house[0] == '0' && house.Length > 1) || number >= Size) return false;
        foreach (string known in world.Nations.Ids)
            if (uid.AsSpan(1, dash - 1).SequenceEqual(known)) nation = known;
        return nation.Length > 0;
    }

    /// <summary>Tomorrow a village is as far as its foremost player, however far that is: a sample player brings his past along.</summary>
    public void CatchUp(string nation) => world.Settings.Set(LeapName(nation), 1);

    private static string LeapName(string nation) => $"village.{nation}.leap";

    private bool IsNation(string nation) => world.Nations.Ids.Contains(nation);

    /// <summary>
    /// How far the village has come on the road of the book. It keeps one day ahead of the foremost player, so that he always
    /// has somebody to climb past and finds the others grown when he comes back. It never turns round, and nobody grows up overnight
    /// because one player does.
    /// </summary>
    private double RoadDay(string nation, int day)
    {
        const double Parts = 1000;
        (string dayName, string roadName) = ($"village.{nation}.day", $"village.{nation}.road");
        (long before, double road) = (world.Settings.Number(dayName), world.Settings.Number(roadName) / Parts);
        if (before >= day && !WrongDate.Is((int)before, world.Clock)) return road;
        int level = world.Roles.People.Where(role => role.Nation == nation).Select(role => role.Level).DefaultIfEmpty(1).Max();
        bool isAtTop = level >= world.Tables.Misc.ActorMaxLevel;
        // At the last level days count, since strength still grows.
        long gone = day - before; // below 0 after a wrong date
        double most = before > 0 && world.Settings.Number(LeapName(nation)) == 0 ? road + Haste * Math.Max(1, gone) : double.MaxValue;
        road = Math.Min(most, Math.Max(isAtTop && before > 0 ? road + gone : road, Book.Road.DayOf(level) + 1));
        // Whole parts, or the same day would have another village after a restart.
        long walked = (long)(road * Parts);
        world.Settings.Set(roadName, walked);
        world.Settings.Set(dayName, day);
        world.Settings.Set(LeapName(nation), 0);
        return walked / Parts;
    }
}

/// <summary>The names of a village by house, and the house of a name.</summary>
internal sealed class NameList(string[] names)
{
    private readonly Dictionary<string, int> _houses =
        names.Index().ToDictionary(one => one.Item, one => one.Index, StringComparer.OrdinalIgnoreCase);

    public string this[int number] => names[number];

    public int? Find(string name) => _houses.TryGetValue(name, out int number) ? number : null;
}
