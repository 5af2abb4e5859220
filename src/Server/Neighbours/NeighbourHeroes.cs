using System.Collections.Concurrent;

namespace Dravo.Server.Neighbours;

/// <summary>Which heroes a neighbour has, and how far he has raised them.</summary>
internal sealed class NeighbourHeroes(GameTables tables, IReadOnlyList<NeighbourTrait> traits)
{
    /// <summary>Places of a team that may go to heroes of the favourite class instead of one of each.</summary>
    private const int MostTaste = 2;

    private readonly List<string> _hosts = tables.Misc.MainHeroId;

    // Everybody who can be invited, by class.
    private readonly List<List<string>> _guests = tables.Rows<ObjectRow>()
        .Where(row => row.Type == "hero" && row.FragmentId.Length > 0)
        .GroupBy(row => row.Talent, row => row.Id)
        .OrderBy(group => group.Key).Select(group => group.ToList()).ToList();

    private readonly int _highestStar = tables.Misc.HeroMaxStar;
    private readonly ConcurrentDictionary<string, JsonTree> _skills = new();
    private readonly ConcurrentDictionary<QualityStep, JsonTree> _factors = [];
    private readonly ConcurrentDictionary<(string Hero, QualityStep Step), JsonTree> _growth = [];

    /// <summary>His heroes in the order in which they joined; the first six are his team.</summary>
    public List<JsonTree> Of(Neighbour neighbour, int most = int.MaxValue)
    {
        RoadPlace spare = neighbour.Place.Road.At(neighbour.Place.Road.DayOf(neighbour.Place["spare_level"]));
        List<string> joined = Order(neighbour);
        int count = Math.Clamp(neighbour.Place.Whole("heroes"), 1, Math.Min(most, joined.Count));
        List<JsonTree> heroes = new List<JsonTree>(count);
        for (int i = 0; i < count; i++)
            heroes.Add(Raise(neighbour, joined[i], i < Neighbour.Team ? neighbour.Place : spare));
        return heroes;
    }

    /// <summary>The host, then one guest of each other class, then the rest as luck brings them.</summary>
    private List<string> Order(Neighbour neighbour)
    {
        Dice dice = neighbour.Dice("heroes");
        string host = _hosts[dice.Below(_hosts.Count)];
        int own = tables.Need<ObjectRow>(host).Talent;
        List<string> order = [host];
        List<string> later = [];
        foreach (List<string> guests in _guests)
        {
            int first = dice.Below(guests.Count);
            bool isOwn = tables.Need<ObjectRow>(guests[0]).Talent == own;
            for (int i = 0; i < guests.Count; i++) (i == first && !isOwn ? order : later).Add(guests[i]);
        }
        while (later.Count > 0)
        {
            int next = dice.Below(later.Count);
            order.Add(later[next]);
            later.RemoveAt(next);
        }
        FollowTaste(neighbour, order);
        return order;
    }

    /// <summary>Some like one class so well that they do without another one or two, so that each team asks for something else.</summary>
    private void FollowTaste(Neighbour neighbour, List<string> order)
    {
        Dice dice = neighbour.Dice("taste");
        List<string> liked = _guests[dice.Below(_guests.Count)];
        for (int left = dice.Below(MostTaste + 1); left > 0; left--)
        {
            int given = 1 + dice.Below(Neighbour.Team - 1);
            int taken = order.FindIndex(Neighbour.Team, liked.Contains);
            if (taken > 0 && !liked.Contains(order[given])) (order[given], order[taken]) = (order[taken], order[given]);
        }
    }

    private JsonTree Raise(Neighbour neighbour, string id, RoadPlace place)
    {
        ObjectRow row = tables.Need<ObjectRow>(id);
        double luck = neighbour.Luck(id);
        int level = place.Whole("level");
        JsonTree step = QualitySteps.RowOf(Math.Min(QualitySteps.HighestLevel, place.Whole("quality", luck)), tables);
        HeroRecord hero = Trees.Of(
            ("uid", $"{neighbour.Uid}-{id}"), ("id", id), ("level", level), ("exp", 0), ("quality", step.GetInt("quality")),
            ("sub_quality", step.GetInt("sub_quality")), ("skill", Skills(id, level)),
            ("awake", Trees.Of(("star", Math.Clamp(place.Whole("star", luck), row.Star, _highestStar)))));
        foreach (NeighbourTrait trait in traits) trait.Equip(neighbour, hero, place);
        HeroSums sums = HeroStrength.Of(hero, Growth(id, QualityStep.Of(step)), tables);
        hero.Tree["n_cp"] = sums.Amounts;
        if (sums.Shares.Count > 0) hero.Tree["n_cp_p"] = sums.Shares;
        hero.Tree["cp"] = sums.Whole();
        hero.Tree["t_cp"] = CombatPower.Reckon(hero, tables);
        return hero;
    }

    private JsonTree Skills(string hero, int level)
    {
        // Copies of one pattern share their names, which makes them cheap.
        JsonTree skills = _skills.GetOrAdd(hero, static (id, tables) => Pattern(tables.Need<ObjectRow>(id), tables), tables).CopyTrees();
        foreach ((string _, object? value) in skills)
        {
            SkillRecord skill = (JsonTree)value!;
            skill.Usable = level >= skill.Level;
            skill.Level = level;
        }
        return skills;
    }

    /// <summary>A hero's skills, each with the level that opens it.</summary>
    private static JsonTree Pattern(ObjectRow hero, GameTables tables)
    {
        JsonTree skills = new JsonTree();
        foreach (string id in hero.Skill!.Keys)
            skills[id] = JsonTree.Create("skill_id", id, "usable", false, "level", tables.Need<SkillRow>(id).ActivateLevel);
        return skills.FreezeAll();
    }

    // A new day brings new steps, and the first neighbour who is asked for has a hundred heroes.
    private JsonTree Growth(string id, QualityStep step) => _growth.GetOrAdd((id, step), key => HeroNumbers.QualityGrowth(key.Hero, Factors(key.Step), tables).FreezeAll());

    private JsonTree Factors(QualityStep step) => _factors.GetOrAdd(step, step => HeroNumbers.QualityFactors(step, tables).FreezeAll());
}
