using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>How long a neighbour can guard a pie.</summary>
internal sealed class WatchOfNeighbours : NeighbourTrait
{
    public const string Ever = "endless";
    public const string Week = "endless_week";

    private const int LaziestStopsShort = 6;
    private const int WorstWeek = 4;

    /// <summary>The last wave that is not too strong for the heroes of a typical player.</summary>
    public static int WaveAt(int level, GameTables tables) => tables.Rows<EndlessMonsterRow>().Count(row => row.Level <= level + 10);

    public override IEnumerable<(string Board, int Score)> Scores(Neighbour neighbour)
    {
        int opens = Tables.Row<FeatureRow>("Endless")?.LimitLevel.FirstOrDefault() ?? 0;
        if (neighbour.Level < opens) yield break;
        int best = Math.Max(1, WaveAt(neighbour.Level, Tables) - (int)(neighbour.Luck("watch") * LaziestStopsShort));
        yield return (Ever, best);
        yield return (Week, Math.Max(1, best - (int)(neighbour.Luck("watch week") * WorstWeek)));
    }
}
