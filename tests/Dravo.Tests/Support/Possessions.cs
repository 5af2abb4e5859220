/*
 * Searches a player's record for contradictions and yields a sentence for each, so an empty result
 * means that none was found. It looks for pieces and heroes that are in two places, then for
 * marches that should have ended long ago. The search is lazy: it runs only while the caller
 * enumerates.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Support;

/// <summary>What can't be so in any player's record, whatever he has done.</summary>
internal static class Possessions
{
    /// <summary>A team stands before its target until its player comes, and over night in the midst of a fight.</summary>
    private static readonly TimeSpan s_patience = Marches.Patience + TimeSpan.FromDays(1.5);

    public static IEnumerable<string> Faults(JsonTree record, DateTime now)
    {
        IEnumerable<JsonTree> heroes = Trees(record, "hero");
        // Bag and worn equipment are counted in one list, so a piece that lies in the bag and is
        // also worn shows up twice.
        foreach (string uid in Twice([.. Trees(record, "items").Select(Uid), .. heroes.SelectMany(static hero => Trees(hero, "equip")).Select(Uid)])) yield return $"the piece {uid} is in two places";
        JsonTree[] marches = [.. Trees(record, Marches.Root)];
        foreach (string uid in Twice(marches.SelectMany(static march => march.GetSubJsonTree("heroes")?.Keys ?? []))) yield return $"the hero {uid} is in two marches";
        foreach (JsonTree march in marches)
        {
            // The latest of the three times counts, so one that is still ahead keeps the march
            // from being overdue.
            DateTime end = new[] { "arrive_time", "guard_end_time", "leaves" }.Max(name => ServerClock.Parse(march.GetString(name), DateTime.MinValue));
            if (end + s_patience < now) yield return $"a march to {march.GetString("t_castle_type")} in state {march.GetString("state")} has no end";
        }
    }

    private static string Uid(JsonTree thing) => thing.GetString("uid");

    private static IEnumerable<JsonTree> Trees(JsonTree tree, string path) => tree.GetSubJsonTree(path)?.Values.OfType<JsonTree>() ?? [];

    /// <summary>
    /// Things without a uid are left out, or they would pass for copies of one another. A uid found
    /// three times is still reported once.
    /// </summary>
    private static IEnumerable<string> Twice(IEnumerable<string> uids) => uids.Where(static uid => uid.Length > 0).GroupBy(static uid => uid).Where(static same => same.Count() > 1).Select(static same => same.Key);
}
