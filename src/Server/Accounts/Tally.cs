using System.Diagnostics;

namespace Dravo.Server.Accounts;

/// <summary>Counts what happens under a name, and refuses it once it has happened too often within a while.</summary>
/// <param name="text">What whoever is refused reads; it says how long the while is.</param>
internal sealed class Tally(int most, TimeSpan within, string text)
{
    private const int NamesKept = 10_000;

    private readonly Lock _lock = new();

    // By digests, since anybody can make up names of any length. The date may be set back, and nobody is to wait until it is there again.
    private readonly Dictionary<string, (int Count, long Since)> _counts = [];

    public void Check(string name)
    {
        string digest = Secrets.Digest(name);
        lock (_lock)
            Refusal.When(_counts.TryGetValue(digest, out (int Count, long Since) known) && known.Count >= most
            && Stopwatch.GetElapsedTime(known.Since) < within, text);
    }

    public void Add(string name)
    {
        string digest = Secrets.Digest(name);
        lock (_lock)
        {
            if (_counts.Count >= NamesKept) _counts.Clear();
            _counts[digest] = _counts.TryGetValue(digest, out (int Count, long Since) known) && Stopwatch.GetElapsedTime(known.Since) < within
                ? (known.Count + 1, known.Since) : (1, Stopwatch.GetTimestamp());
        }
    }
}
