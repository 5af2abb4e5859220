using System.Globalization;
using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// A boss whom many fight at once. His health, the ranking and his end follow from all blows in the order of their times: those of people
/// are written down, those of neighbours are drawn from the boss's uid. So everybody sees the same, and nothing runs while nobody looks.
/// </summary>
internal sealed class Boss
{
    private readonly RecordWriter _book;
    private readonly float _size;
    private readonly List<(string Uid, int Damage)> _blows = [];

    /// <param name="neighbours">Who comes to fight him; asked once a visit.</param>
    /// <param name="size">The share of his health that he brings along; asked once a visit.</param>
    public Boss(WorldCall call, BossVisit visit, Func<IEnumerable<string>> neighbours, Func<double>? size = null)
    {
        (World, Visit) = (call.World, visit);
        Row = call.Tables.Need<BossRow>(visit.Table, visit.Row);
        _book = call.Shared(visit.Book);
        if (_book.Text("visit") != visit.Uid)
        {
            _book.Set("visit", visit.Uid);
            _book.Set("neighbours", neighbours().Take(60).ToList());
            _book.Set("size", (float)(size?.Invoke() ?? 1));
            _book.Remove("blows");
            _book.Remove("paid");
        }
        _size = _book.Float("size", 1);
        Monster = Made(call.Tables, visit, Row, _size);
        MostHealth = Monster.GetInt("n_cp.max_hp");
        Count(call.Now);
    }

    public GameWorld World { get; }
    public BossVisit Visit { get; }
    public BossRow Row { get; }
    public JsonTree Monster { get; }
    public int MostHealth { get; }
    public int Health { get; private set; }
    public bool IsDead => Health <= 0;

    /// <summary>When he gives up if only those come who mean to; null if he stays to the end.</summary>
    public DateTime? GivesUpAt { get; private set; }

    public string Name => Row.Name;
    public float Share => (float)Health / MostHealth;

    /// <summary>People who have hit him and wait for their prizes; each is named once. Who was still fighting when he gave up comes later.</summary>
    public List<string> TakePrizes()
    {
        List<string> waiting = People.Where(uid => !_book.Bool($"paid.{uid}")).ToList();
        foreach (string uid in waiting) _book.Set($"paid.{uid}", true);
        return waiting;
    }

    /// <summary>All who have hit him, the strongest first.</summary>
    public List<(string Uid, int Damage)> Ranking { get; private set; } = [];

    /// <summary>People who have hit him, alone or in a rally.</summary>
    public IEnumerable<string> People => _book.Keys("blows").Where(blow => _book.Int($"blows.{blow}.damage") > 0)
        .SelectMany(blow => _book.Texts($"blows.{blow}.friends").Prepend(_book.Text($"blows.{blow}.uid"))).Distinct();

    /// <summary>What counts of it is told: nobody can take more than is left.</summary>
    /// <param name="friends">People who were there with him.</param>
    public int Hit(string uid, int damage, DateTime now, params List<string> friends)
    {
        int before = DamageOf(uid);
        JsonTree blow = Trees.Of(("uid", uid), ("damage", Math.Clamp(damage, 0, MostHealth)), ("time", ServerClock.Text(now)));
        if (friends.Count > 0) blow["friends"] = friends;
        _book.Set($"blows.{_book.Keys("blows").Count}", blow);
        Count(now);
        return DamageOf(uid) - before;
    }

    /// <summary>From 0; -1 for somebody who has not hit him.</summary>
    public int PlaceOf(string uid) => Ranking.FindIndex(one => one.Uid == uid);

    public int DamageOf(string uid) => Ranking.Find(one => one.Uid == uid).Damage;

    /// <summary>The boss as a side of a battle, with the health that he has left.</summary>
    public JsonTree Side()
    {
        HeroRecord monster = Monster.CopyTrees();
        monster.Tree["state"] = State();
        JsonTree info = Trees.Of(("uid", Visit.Uid), ("name", Name), ("level", Monster.GetInt("level")), ("head_id", ""));
        JsonTree team = Trees.Of(("heroes", Trees.Of((monster.Uid, monster))), ("actor_info", info), ("t_cp", monster.TCp));
        JsonTree side = info.CopyTrees();
        side["formation"] = Trees.Of(("0", team));
        side["where"] = Visit.Where;
        return side;
    }

    public JsonTree State() => Trees.Of(("hp", Health), ("max_hp", MostHealth), ("hp_percent", Share), ("S", IsDead ? "D" : Health < MostHealth ? "H" : "I"));

    private void Count(DateTime now)
    {
        List<(string Uid, int Damage, DateTime Time)> all = NeighbourBlows().ToList();
        foreach (string blow in _book.Keys("blows"))
            all.Add((_book.Text($"blows.{blow}.uid"), _book.Int($"blows.{blow}.damage"), _book.Time($"blows.{blow}.time", Visit.Start)));
        _blows.Clear();
        GivesUpAt = null;
        int left = Health = MostHealth;
        foreach ((string uid, int damage, DateTime time) in all.OrderBy(static blow => blow.Time))
        {
            int taken = Math.Min(damage, left);
            left -= taken;
            if (time <= now)
            {
                Health = left;
                _blows.Add((uid, taken));
            }
            if (left > 0) continue;
            GivesUpAt = time;
            break;
        }
        Ranking = _blows.GroupBy(static blow => blow.Uid).Select(static one => (one.Key, one.Sum(static blow => blow.Damage)))
            .OrderByDescending(static one => one.Item2).ToList();
    }

    /// <summary>A nation's boss stands a hundred battles, and a neighbour has time for two; a whole boss of a guild stands thirty, and each member comes three times.</summary>
    private double StrongestNeighbour => Visit.Table == BossVisit.OfGuild ? 0.1 / _size : 0.02;

    private IEnumerable<(string Uid, int Damage, DateTime Time)> NeighbourBlows()
    {
        List<string> fighters = _book.Texts("neighbours");
        // On some days they nearly manage alone.
        double together = 0.7 + 0.35 * Luck("together");
        double share = Math.Min(StrongestNeighbour, together / Math.Max(1, fighters.Count));
        foreach (string uid in fighters)
            yield return (uid, (int)(MostHealth * share * (0.5 + Luck(uid))), Visit.Start + (Visit.End - Visit.Start) * Luck($"{uid}'s hour"));
    }

    private double Luck(string purpose) => Lots.Fraction(Lots.Mix(Lots.Mix(Lots.Mix(0, Visit.Book), Visit.Uid), purpose));

    private static JsonTree Made(GameTables tables, BossVisit visit, BossRow row, float size)
    {
        SpawnRow spawn = tables.Need<SpawnRow>(row.SpawnId);
        JsonTree strength = spawn.MonsterFactor!.CopyTrees();
        strength.SetFloat("max_hp", strength.GetFloat("max_hp") * size);
        HeroRecord monster = Trees.Of(("id", spawn.MonsterId), ("uid", $"boss-{visit.Number.ToString(CultureInfo.InvariantCulture)}"),
            ("level", row.Level), ("quality", 0), ("monster_factor", strength),
            // A figure of the campaign lends him its looks, not its name.
            ("name", row.Name), ("name2", row.Name));
        MonsterNumbers.Complete(monster, tables);
        monster.Tree.prototype = null;
        return monster;
    }
}
