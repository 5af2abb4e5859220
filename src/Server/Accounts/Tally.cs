namespace Dravo.Server.Accounts;

/// <summary>Counts what happens under a name, and refuses it once it has happened too often within a while.</summary>
/// <param name="text">What whoever is refused reads; it says how long the while is.</param>
internal sealed class Tally(int most, TimeSpan within, string text)
{
    private const int NamesKept = 10_000;

    private readonly Lock _lock = new();

    // By digests, since anybody can make up names of any length.
    private readonly Dictionary<string, (int Count, DateTime Since)> _counts = [];

    public void Check(string name)
    {
        var digest = Secrets.Digest(name);
        lock (_lock)
            Refusal.When(_counts.TryGetValue(digest, out var known) && known.Count >= most && ServerClock.MachineNow - known.Since < within, text);
    }

    public void Add(string name)
    {
        var digest = Secrets.Digest(name);
        lock (_lock)
        {
            DateTime now = ServerClock.MachineNow;
            if (_counts.Count >= NamesKept) _counts.Clear();
            _counts.TryGetValue(digest, out var known);
            _counts[digest] = now - known.Since < within ? (known.Count + 1, known.Since) : (1, now);
        }
    }
}
