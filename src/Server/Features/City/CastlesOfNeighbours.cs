using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>The castles of the village: their buildings, and a Larder worth a visit.</summary>
internal sealed class CastlesOfNeighbours : NeighbourTrait
{
    public override void Complete(Neighbour neighbour, JsonTree record)
    {
        var opens = Tables.Row("feature", TownBuilding.Feature)?.GetIntList("limit_level").FirstOrDefault() ?? 0;
        if (neighbour.Level < opens) return;
        foreach (TownBuilding building in TownBuilding.All)
            record.SetInt(building.LevelPath, Math.Max(1, neighbour.Place.Whole("building", neighbour.Luck(building.Name))));
        JsonTree? larder = Tables.Row("store", record.GetInt(TownBuilding.Store.LevelPath));
        // Attackers find nothing in a Larder that is less than half full.
        foreach (var resource in (ReadOnlySpan<string>)["wood", "water", "crystal"])
            record.SetInt(resource, (int)((larder?.GetInt($"{resource}_capacity", 0) ?? 0) * (0.6 + 0.4 * neighbour.Luck(resource))));
    }
}
