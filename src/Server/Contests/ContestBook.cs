using Dravo.Server.Storage;

namespace Dravo.Server.Contests;

/// <summary>
/// What a contest began with: both players' cards as they were then, and what its battles are told. A hero who grows meanwhile changes
/// nothing in it.
/// </summary>
internal sealed record Sides(string Contest, JsonTree A, JsonTree B, JsonTree Parameters)
{
    /// <summary>By the machine's own time, which nobody moves; of a contest that is older than this server nobody knows it.</summary>
    public long? Begun { get; init; }

    /// <summary>The battles so far, for the report.</summary>
    public List<JsonTree> Replays { get; } = [];

    private (int Battle, Task<Fought> Fight)? _fought;

    /// <summary>Has a battle fought again, the first time that somebody asks for it.</summary>
    public Task<Fought> Once(int battle, Func<Task<Fought>> fight)
    {
        if (_fought is { } last && last.Battle == battle && !last.Fight.IsFaulted) return last.Fight;
        _fought = (battle, fight());
        return _fought.Value.Fight;
    }

    public int MostBattles => Parameters.GetInt("most_battles", 1);

    public override string ToString() => Trees.Of(("contest", Contest), ("a", A), ("b", B), ("parameters", Parameters)).ToString();

    public static Sides Parse(string text)
    {
        JsonTree tree = JsonTree.Parse(text)!;
        return new Sides(tree.GetString("contest"), tree.GetSubJsonTree("a")!, tree.GetSubJsonTree("b")!, tree.GetSubJsonTree("parameters")!);
    }
}

/// <summary>The sides of all open contests, one a player. They are too large for his record. Only to be used while holding the world's lock.</summary>
internal sealed class ContestBook(Database database)
{
    private readonly Dictionary<string, Sides> _open = [];

    public Sides? Find(string player, string contest)
    {
        if (_open.GetValueOrDefault(player) is { } known && known.Contest == contest) return known;
        // Only after a restart, or where a request was taken back.
        var kept = database.Run(db => db.First("SELECT sides FROM contests WHERE player = ?1", row => row.GetString(0), player)).GetAwaiter().GetResult();
        if (kept is null || Sides.Parse(kept) is not { } sides || sides.Contest != contest) return null;
        return _open[player] = sides;
    }

    public void Begin(WorldCall call, string player, Sides sides)
    {
        _open[player] = sides;
        call.Write(db => db.Execute("INSERT OR REPLACE INTO contests (player, sides) VALUES (?1, ?2)", player, sides.ToString()));
    }

    public void End(WorldCall call, string player)
    {
        _open.Remove(player);
        call.Write(db => db.Execute("DELETE FROM contests WHERE player = ?1", player));
    }
}
