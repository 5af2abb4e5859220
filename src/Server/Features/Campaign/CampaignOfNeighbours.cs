using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>How many stars a neighbour has won in the campaign.</summary>
internal sealed class CampaignOfNeighbours : NeighbourTrait
{
    private const int MostStars = 3;

    // The careless ones miss one star in five levels.
    private const double MissedShare = 0.2;

    public override IEnumerable<(string Board, int Score)> Scores(Neighbour neighbour)
    {
        int won = Math.Min(neighbour.Place.Whole("cleared"), Tables.Table<LevelsRow>().Count);
        yield return (Campaign.StarBoard, won * MostStars - (int)(won * MissedShare * neighbour.Luck("stars")));
    }
}
