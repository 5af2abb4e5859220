namespace Dravo.Server.Neighbours;

/// <summary>The neighbours of one nation on one day. Each is reckoned when somebody first asks for him.</summary>
internal sealed class VillageDay
{
    private const int PeopleForWhomSomeLeave = 50;
    private static readonly TimeSpan s_week = TimeSpan.FromDays(7);

    private readonly GameWorld _world;
    private readonly string _nation;
    private readonly Neighbour?[] _neighbours;
    private readonly Villager?[] _villagers;
    private readonly HashSet<int> _givingWay;
    private readonly Dictionary<string, IReadOnlyList<Standing>> _boards = [];
    private Task<List<Villager>>? _reckoning;
    private List<Villager>? _all;
    private List<int>? _atHome;

    /// <param name="before">The day before; what hasn't changed since is taken over.</param>
    public VillageDay(GameWorld world, string nation, int day, double roadDay, VillageDay? before)
    {
        (_world, _nation, Day, RoadDay) = (world, nation, day, roadDay);
        _neighbours = new Neighbour?[world.Village.Size];
        _villagers = new Villager?[world.Village.Size];
        NameList names = world.Village.Names(nation);
        if (before?.RoadDay == roadDay) TakeOver(before);
        _givingWay = world.Roles.People.Where(role => role.Nation == nation).Select(role => names.Find(role.Name)).OfType<int>().ToHashSet();
    }

    /// <summary>The game day.</summary>
    public int Day { get; }

    /// <summary>How far the village has come on the road of the book.</summary>
    public double RoadDay { get; }

    /// <summary>Everybody who lives there. On a server with many people some have moved away.</summary>
    public IReadOnlyList<Villager> All
    {
        get
        {
            if (_all is not null) return _all;
            ReckonAll();
            BringStored();
            return _all = AtHome.Select(Villager).ToList();
        }
    }

    /// <summary>The same, but only who they are and how far they have come, which costs next to nothing.</summary>
    public IEnumerable<Neighbour> Walkers => AtHome.Select(Neighbour);

    /// <summary>Everybody who has a score on a board, the best first; reckoned when the day's first one asks.</summary>
    public IReadOnlyList<Standing> Board(string board)
    {
        if (!_boards.TryGetValue(board, out IReadOnlyList<Standing>? ranking))
            _boards[board] = ranking = Scores(board).OrderByDescending(one => one.Score).ToList();
        return ranking;
    }

    public Role Role(int number) => Villager(number).Role;

    public Neighbour Neighbour(int number) => _neighbours[number] ??= _world.Village.Meet(_nation, number, NameOf(number), RoadDay);

    public Villager Villager(int number) => _villagers[number] ??= Reckon(number);

    /// <summary>The record as it follows from the day alone, without what others changed in it.</summary>
    public JsonTree Record(int number)
    {
        JsonTree record = _world.Village.Maker.Make(Neighbour(number));
        if (_world.Village.Guilds(_nation).FirstOrDefault(guild => guild.Members.Contains(number)) is { } guild)
            record.SetString("guild.gid", guild.Uid);
        // He has already begun his day.
        record["private"] = Trees.Of(("day", Day));
        return record;
    }

    /// <summary>Somebody else has this neighbour's name now.</summary>
    public void GiveWay(int number)
    {
        if (!_givingWay.Add(number)) return;
        _neighbours[number] = null;
        _villagers[number] = null;
        _all = null;
        _world.Records.Forget(UidOf(number));
    }

    /// <summary>Nobody has walked on, but everybody has been seen again.</summary>
    private void TakeOver(VillageDay before)
    {
        before._neighbours.CopyTo(_neighbours, 0);
        // Days may follow each other faster than everybody is reckoned.
        _reckoning = before._reckoning;
        foreach (Villager villager in before._villagers.OfType<Villager>())
        {
            Neighbour neighbour = villager.Neighbour;
            (_neighbours[neighbour.Number], _villagers[neighbour.Number]) = (neighbour, villager);
            villager.Role.LoginTime = LastSeen(neighbour);
        }
    }

    private string UidOf(int number) => Neighbours.Neighbour.UidOf(_nation, number);

    private string NameOf(int number) => _world.Village.Names(_nation)[number] + (_givingWay.Contains(number) ? "_2" : "");

    private Villager Reckon(int number)
    {
        Neighbour neighbour = Neighbour(number);
        return Reckon(neighbour, _world.Records.IsStored(neighbour.Uid)
            ? _world.Records.Get(neighbour.Uid).Tree.GetSubJsonTreeList("hero")
            : _world.Village.Maker.Heroes(neighbour));
    }

    private Villager Reckon(Neighbour neighbour, List<JsonTree> heroes) =>
        new(neighbour, _world.Village.Maker.Face(neighbour), heroes, LastSeen(neighbour), ShortId(neighbour.Number));

    /// <summary>
    /// The first list of a day wants the power of everybody, and guilds and ladders that of those who have moved away. Half of the cores help,
    /// beside the rules where those can wait; the others go on answering.
    /// </summary>
    private void ReckonAll()
    {
        Task<List<Villager>> reckoning = _reckoning ??= BeginReckoning();
        _world.Errands.Await(reckoning);
        _reckoning = null;
        foreach (Villager villager in reckoning.GetAwaiter().GetResult())
        {
            int number = villager.Neighbour.Number;
            villager.Role.LoginTime = LastSeen(villager.Neighbour);
            // Not if he has been touched or has another name meanwhile.
            if (_neighbours[number] == villager.Neighbour) _villagers[number] ??= villager;
        }
    }

    private Task<List<Villager>> BeginReckoning()
    {
        NeighbourMaker maker = _world.Village.Maker;
        List<Neighbour> missing = Enumerable.Range(0, _neighbours.Length).Select(Neighbour).Where(neighbour => _villagers[neighbour.Number] is null && !_world.Records.IsStored(neighbour.Uid)).ToList();
        return _world.Errands.Begin(() => missing.AsParallel().WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2)).Select(neighbour => Reckon(neighbour, maker.Heroes(neighbour))).ToList());
    }

    private IEnumerable<Standing> Scores(string board) => board switch
    {
        Boards.Level => Walkers.Select(neighbour => new Standing(neighbour.Uid, neighbour.Level)),
        Boards.Power => All.Select(villager => new Standing(villager.Role.Uid, villager.Role.Power)),
        Boards.TeamPower => All.Select(villager => new Standing(villager.Role.Uid, villager.TeamPower)),
        _ when Boards.HeroOf(board) is { } hero =>
            from villager in All
            from owned in villager.Heroes
            where owned.Id == hero
            select new Standing(villager.Role.Uid, owned.Power),
        _ => from neighbour in Walkers
             from score in _world.Village.Maker.Scores(neighbour)
             where score.Board == board
             select new Standing(neighbour.Uid, score.Score),
    };

    // Some time in the twenty-four hours before this day began.
    private DateTime LastSeen(Neighbour neighbour) =>
        _world.Clock.StartOf(Day).AddMinutes(-neighbour.Dice($"seen {Day}").Below(24 * 60));

    // Below all numbers of people.
    private long ShortId(int number) => 10_000 + _world.Nations.IndexOf(_nation) * 1000L + number;

    private List<int> AtHome => _atHome ??= WhoStays();

    private List<int> WhoStays()
    {
        List<int> numbers = Enumerable.Range(0, _neighbours.Length).ToList();
        DateTime recently = _world.Clock.StartOf(Day) - s_week;
        int people = _world.Roles.People.Count(role => role.Nation == _nation && role.LoginTime >= recently);
        int leaving = people / PeopleForWhomSomeLeave * PeopleForWhomSomeLeave;
        if (leaving == 0) return numbers;
        BringStored();
        return numbers.OrderByDescending(HasFriends).ThenBy(number => number).Take(Math.Max(0, numbers.Count - leaving)).Order().ToList();
    }

    /// <summary>Those in whose records something was changed, all at once: a rule begins anew for each that it has to wait for.</summary>
    private void BringStored() => _world.Records.Bring(Enumerable.Range(0, _neighbours.Length).Select(UidOf).Where(_world.Records.IsStored));

    private bool HasFriends(int number)
    {
        string uid = UidOf(number);
        return _world.Records.IsStored(uid) && _world.Records.Get(uid).Tree.GetSubJsonTree("friend.friends") is { Count: > 0 };
    }
}
