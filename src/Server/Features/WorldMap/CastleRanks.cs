/*
 * Sends the best looters of all nations from Siege.LootBoard, the same board for which
 * LootOfNeighbours works out the scores of neighbours.
 */
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Whose teams have carried home most from other castles, over all nations.</summary>
internal sealed class CastleRanks : Module
{
    private const int Shown = 50;

    [Endpoint("/castle/getCastleRankInfo")]
    private void List(PlayerCall call)
    {
        call.Player.RequireFeature(WorldMap.Feature);
        // The cut comes before Describe, so only those shown are introduced.
        call.Reply["rank"] = new Ranking(World, Siege.LootBoard, World.Nations.Ids).All
            .Take(Shown).Select(object? (one) => Describe(one.Uid, World.Roles.Introduce(one.Uid), one.Score)).ToList();
    }

    private static JsonTree Describe(string uid, (string Name, string Nation) role, int score) => Trees.Of(("uid", uid), ("nation_id", role.Nation), ("name", role.Name), ("score", score));
}

/// <summary>Neighbours have visited others, too; some like it more.</summary>
internal sealed class LootOfNeighbours : NeighbourTrait
{
    private const int OpenFrom = 16;

    public override IEnumerable<(string Board, int Score)> Scores(Neighbour neighbour)
    {
        // Up to level 16 a neighbour has no entry at all, not a zero. At level 36, with 40 for
        // wood and a luck of 0.5, it is 20 * 40 * 0.5 / 40 = 10; fractions are dropped.
        if (neighbour.Level > OpenFrom) yield return (Siege.LootBoard, (int)((neighbour.Level - OpenFrom) * neighbour.Place["wood"] * neighbour.Luck("loot") / 40));
    }
}
