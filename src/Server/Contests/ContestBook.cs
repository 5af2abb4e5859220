using Dravo.Server.Storage;

namespace Dravo.Server.Contests;

/// <summary>
/// What a contest began with: both players' cards as they were then, and what its battles are told. A hero who grows meanwhile changes
/// nothing in it.
/// </summary>
internal sealed record Sides(string Contest, JsonTree A, JsonTree B, JudgedBattleRecord Parameters)
{
    /// <summary>By the machine's own time, which nobody moves; of a contest that is older than this server nobody knows it.</summary>
    public long? Begun { get; init; }

    /// <summary>The battles so far by their numbers, for the report.</summary>
    public SortedList<int, JsonTree> Replays { get; private init; } = [];

    private (int Battle, Task<Fought> Fight)? _fought;
    private (int Battle, Task<Fought> Fight)? _left;

    /// <summary>Has a battle fought again, the first time that somebody asks for it. What has failed is tried again.</summary>
    public Task<Fought> Once(int battle, Func<Task<Fought>> fight)
    {
        if (_fought is { } last && last.Battle == battle && !last.Fight.IsFaulted) return last.Fight;
        _fought = (battle, fight());
        return _fought.Value.Fight;
    }

    /// <summary>The same for a battle that its player has left. What has failed while he was there is tried again, but only once.</summary>
    public Task<Fought> OnceLeft(int battle, Func<Task<Fought>> fight)
    {
        if (_left?.Battle != battle) _left = (battle, Once(battle, fight));
        return _left.Value.Fight;
    }

    public int MostBattles => Parameters.MostBattles;

    public override string ToString() => Trees.Of(("contest", Contest), ("a", A), ("b", B), ("parameters", Parameters.Tree)).ToString();

    public static Sides Parse(string text, IEnumerable<(int Battle, string Replay)> battles)
    {
        JsonTree tree = JsonTree.Parse(text)!;
        return new Sides(tree.GetString("contest"), tree.GetSubJsonTree("a")!, tree.GetSubJsonTree("b")!, tree.GetSubJsonTree("parameters")!)
        {
            Replays = new SortedList<int, JsonTree>(battles.ToDictionary(b => b.Battle, b => JsonTree.Parse(b.Replay)!)),
        };
    }
}

/// <summary>The sides of all open contests, one a player. They are too large for his record. Only to be used while holding the world's lock.</summary>
internal sealed class ContestBook(Database database, Errands errands)
{
    /// <summary>No contest lasts so long, but some are never ended: whoever returns to one finds it in the database.</summary>
    private const int MostMinutesInMemory = 60;

    private readonly Arrivals<Sides?> _arrivals = new(database, errands, static (db, player) =>
    {
        string? sides = db.First("SELECT sides FROM contests WHERE player = ?1", row => row.GetString(0), player);
        List<(int, string)> battles = db.Rows(
            "SELECT battle, replay FROM contest_battles WHERE player = ?1", row => (row.GetInt32(0), row.GetString(1)), player);
        return () => sides is null ? null : Sides.Parse(sides, battles);
    });

    private readonly Dictionary<string, Sides> _open = [];
    private readonly Queue<(long Since, string Player, string Contest)> _kept = [];

    public Sides? Find(string player, string contest)
    {
        if (_open.GetValueOrDefault(player) is { } known && known.Contest == contest) return known;
        // Only after a restart, or where a request was taken back.
        if (_arrivals.Take(player) is not { } sides || sides.Contest != contest) return null;
        Keep(player, sides);
        return sides;
    }

    public void Begin(WorldCall call, string player, Sides sides)
    {
        Keep(player, sides);
        _arrivals.Forget(player);
        call.Write(db =>
        {
            db.Execute("DELETE FROM contest_battles WHERE player = ?1", player);
            db.Execute("INSERT OR REPLACE INTO contests (player, sides) VALUES (?1, ?2)", player, sides.ToString());
        });
    }

    /// <summary>Keeps a battle for the report at the end, which may come after a restart.</summary>
    public void AddReplay(WorldCall call, string player, string contest, int battle, JsonTree replay)
    {
        Sides sides = Find(player, contest)!;
        sides.Replays[battle] = replay;
        if (sides.MostBattles == 1) return;
        call.Write(db => db.Execute("INSERT OR REPLACE INTO contest_battles (player, battle, replay) VALUES (?1, ?2, ?3)", player, battle, replay.ToString()));
    }

    public void End(WorldCall call, string player)
    {
        if (_open.Remove(player, out Sides? sides)) call.IfTakenBack(() => _open[player] = sides);
        _arrivals.Forget(player);
        call.Write(db =>
        {
            db.Execute("DELETE FROM contests WHERE player = ?1", player);
            db.Execute("DELETE FROM contest_battles WHERE player = ?1", player);
        });
    }

    private void Keep(string player, Sides sides)
    {
        while (_kept.TryPeek(out (long Since, string Player, string Contest) oldest) && Environment.TickCount64 - oldest.Since > MostMinutesInMemory * 60_000)
        {
            _kept.Dequeue();
            if (_open.GetValueOrDefault(oldest.Player)?.Contest == oldest.Contest) _open.Remove(oldest.Player);
        }
        _kept.Enqueue((Environment.TickCount64, player, sides.Contest));
        _open[player] = sides;
    }
}
