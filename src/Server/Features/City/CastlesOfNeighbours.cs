using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>The castles of the village: their buildings, and a Larder worth a visit.</summary>
internal sealed class CastlesOfNeighbours : NeighbourTrait
{
    /// <summary>So many of the strongest heroes may be out on a march. Whoever looks around finds a castle that he can take.</summary>
    private const int MostAway = 3;

    /// <summary>How much of his Larder is full on each new day, whoever came before. Attackers find nothing in one that is less than half full.</summary>
    public static double Stock(Neighbour neighbour, string resource) => 0.6 + 0.4 * neighbour.Luck(resource);

    public override void Complete(Neighbour neighbour, JsonTree record)
    {
        int opens = Tables.Row<FeatureRow>(TownBuilding.Feature)?.LimitLevel.FirstOrDefault() ?? 0;
        if (neighbour.Level < opens) return;
        foreach (TownBuilding building in TownBuilding.All)
            record.SetInt(building.LevelPath, Math.Max(1, neighbour.Place.Whole("building", neighbour.Luck(building.Name))));
        JsonTree wall = new JsonTree();
        foreach (HeroRecord hero in record.GetSubJsonTreeList("hero").OrderByDescending(static hero => hero.As<HeroRecord>().TCp)
            .Skip((int)(neighbour.Luck("wall") * (MostAway + 1))).Take(Neighbour.Team)) wall[hero.Uid] = new JsonTree();
        record.SetSubJsonTree("town.defense", wall);
    }
}
