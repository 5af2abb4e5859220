namespace Dravo.Server.Features;

/// <summary>
/// The one contest that a player is in: begun by a request, ended by another one that must fit. A result for anything else gives
/// nothing. Battles lie in memory until the report is made, since they are too large for the record.
/// </summary>
internal static class OpenSeries
{
    private const string Path = $"{PlayerWriter.Hidden}.contest";

    /// <summary>Whoever began something else before has left it.</summary>
    public static string Open(this PlayerWriter player, string mode, string opponent)
    {
        var uid = $"c{Accounts.Secrets.NewReadable(9)}";
        player.Set(Path, Trees.Of(("mode", mode), ("opponent", opponent), ("uid", uid), ("battles", 0), ("wins", 0)));
        player.World.OpenBattles[player.Uid] = [];
        return uid;
    }

    public static bool IsIn(this PlayerWriter player, string mode, string opponent, string? uid = null) =>
        player.Has(Path) && player.Text($"{Path}.mode") == mode && player.Text($"{Path}.opponent") == opponent && (uid is null || player.Text($"{Path}.uid") == uid);

    public static bool IsInContest(this PlayerWriter player, string mode) => player.Text($"{Path}.mode") == mode;

    /// <summary>The report that its battles belong to.</summary>
    public static string ContestUid(this PlayerWriter player) => player.Text($"{Path}.uid");

    public static int Battles(this PlayerWriter player) => player.Int($"{Path}.battles");

    public static int Wins(this PlayerWriter player) => player.Int($"{Path}.wins");

    /// <summary>Counts a battle of the open contest and keeps its record for the report.</summary>
    public static void AddBattle(this PlayerWriter player, bool hasWon, JsonTree? record)
    {
        player.Add($"{Path}.battles", 1);
        if (hasWon) player.Add($"{Path}.wins", 1);
        if (record is null) return;
        // A server that has started anew no longer has the first ones.
        if (!player.World.OpenBattles.TryGetValue(player.Uid, out List<JsonTree>? battles)) player.World.OpenBattles[player.Uid] = battles = [];
        battles.Add(record);
    }

    /// <summary>Ends the contest; returns the records of its battles.</summary>
    public static List<JsonTree> Close(this PlayerWriter player)
    {
        player.Remove(Path);
        return player.World.OpenBattles.Remove(player.Uid, out List<JsonTree>? battles) ? battles : [];
    }
}
