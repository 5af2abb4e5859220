using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>How high a neighbour has climbed. The floors are built so that a player's level is about his floor.</summary>
internal sealed class TowerOfNeighbours : NeighbourTrait
{
    private const int LaziestStopsShort = 8;

    public static int FloorAt(int level, int highest) => Math.Clamp(level, 0, highest);

    public override IEnumerable<(string Board, int Score)> Scores(Neighbour neighbour)
    {
        int floor = FloorOf(neighbour);
        if (floor > 0) yield return (Tower.Mode, floor);
    }

    public override void Complete(Neighbour neighbour, JsonTree record) => record.SetInt("babel.level", FloorOf(neighbour));

    private int FloorOf(Neighbour neighbour)
    {
        int opens = Tables.Row<FeatureRow>("Babel")?.LimitLevel.FirstOrDefault() ?? 0;
        if (neighbour.Level < opens) return 0;
        return FloorAt(neighbour.Level - (int)(neighbour.Luck("tower") * LaziestStopsShort), Tables.Misc.BabelMaxLevel);
    }
}
