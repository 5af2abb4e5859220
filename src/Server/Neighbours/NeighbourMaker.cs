using System.Collections.Concurrent;
using System.Globalization;
using Dravo.Server.Content;

namespace Dravo.Server.Neighbours;

/// <summary>
/// Makes the record of a neighbour. It depends on nothing but the content, his nation, number and day, and the seed, so it may
/// run on several threads at once.
/// </summary>
internal sealed class NeighbourMaker
{
    private readonly GameContent _content;
    private readonly NeighbourHeroes _heroes;
    private readonly List<string> _faces;
    private readonly List<NeighbourTrait> _traits;

    /// <summary>Who stays where he is on the road is as strong as yesterday; whoever catches up with years asks again and again.</summary>
    private readonly ConcurrentDictionary<string, (RoadPlace Place, int Power)> _powers = [];

    public NeighbourMaker(GameContent content)
    {
        _content = content;
        _traits = typeof(NeighbourTrait).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(NeighbourTrait)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => Start(type, content.Tables)).ToList();
        _heroes = new NeighbourHeroes(content.Tables, _traits);
        _faces = content.Tables.Rows<ActorIconRow>().Where(row => row.CanSelect).Select(row => row.Id).ToList();
    }

    public string Face(Neighbour neighbour) => _faces[(int)(neighbour.Luck("face") * _faces.Count)];

    /// <summary>Only his heroes, the team of six first.</summary>
    public List<JsonTree> Heroes(Neighbour neighbour) => _heroes.Of(neighbour);

    /// <summary>Of his team of six, for which the others needn't be made.</summary>
    public int TeamPower(Neighbour neighbour)
    {
        if (_powers.TryGetValue(neighbour.Uid, out (RoadPlace Place, int Power) known) && known.Place == neighbour.Place) return known.Power;
        int power = _heroes.Of(neighbour, Neighbour.Team).Sum(static hero => hero.As<HeroRecord>().TCp);
        _powers[neighbour.Uid] = (neighbour.Place, power);
        return power;
    }

    /// <summary>What he has reached on the boards of all features.</summary>
    public IEnumerable<(string Board, int Score)> Scores(Neighbour neighbour) => _traits.SelectMany(trait => trait.Scores(neighbour));

    /// <summary>The whole record, as a player's own would be. It belongs to the caller.</summary>
    public JsonTree Make(Neighbour neighbour)
    {
        JsonTree record = _content.Features.Record.CopyTrees();
        List<JsonTree> heroes = _heroes.Of(neighbour);
        record["uid"] = neighbour.Uid;
        record["nation_id"] = neighbour.Nation;
        record["name"] = neighbour.Name;
        record["head_id"] = Face(neighbour);
        record["house"] = true;
        record["level"] = neighbour.Level;
        record["max_hero_level"] = neighbour.Level;
        record["master_hero"] = heroes[0].GetString("id");
        record["t_cp"] = heroes.Sum(hero => hero.As<HeroRecord>().TCp);
        JsonTree owned = new JsonTree();
        foreach (HeroRecord hero in heroes) owned[hero.Uid] = hero;
        record["hero"] = owned;
        record["mode_form"] = Formations(heroes);
        record.SetInt("arena.nobility", neighbour.Place.Whole("nobility"));
        foreach (NeighbourTrait trait in _traits) trait.Complete(neighbour, record);
        return record;
    }

    // Where a mode wants several teams, each gets its share of strong and weak heroes.
    private JsonTree Formations(List<JsonTree> heroes)
    {
        JsonTree modes = new JsonTree();
        foreach ((string mode, int teams) in _content.Features.TeamsOfMode)
        {
            JsonTree formation = new JsonTree();
            for (int team = 0; team < teams && team < heroes.Count; team++)
            {
                JsonTree members = new JsonTree();
                for (int hero = team; hero < heroes.Count && members.Count < Neighbour.Team; hero += teams)
                    members[heroes[hero].GetString("uid")] = new JsonTree();
                formation[team.ToString(CultureInfo.InvariantCulture)] = Trees.Of(("heroes", members));
            }
            modes[mode] = formation;
        }
        return modes;
    }

    private static NeighbourTrait Start(Type type, GameTables tables)
    {
        NeighbourTrait trait = (NeighbourTrait)Activator.CreateInstance(type)!;
        typeof(NeighbourTrait).GetProperty(nameof(NeighbourTrait.Tables))!.SetValue(trait, tables);
        return trait;
    }
}
