namespace Dravo.Engine;

/// <summary>Something large that was left and that somebody may want again.</summary>
public interface ILeftover
{
    /// <summary>How much memory it holds, wherever that is. None while it is being read: somebody waits for it and would only have it read again.</summary>
    long Bytes { get; }

    /// <summary>Gives it back. Whoever wants the thing again has it read or built anew.</summary>
    void Drop();
}

/// <summary>
/// The one rule for all that is large, landscapes, maps, pictures and sounds: what a place or a page needs is there when it opens, and goes when it is
/// left. People go back and forth, so what was left last stays, as much as there is room for. Only the game's own thread comes here.
/// </summary>
public sealed class Leftovers(long room)
{
    private readonly List<ILeftover> _things = []; // the one that was left last is the last

    /// <summary>Room for two maps, or for the pictures of some pages.</summary>
    public static Leftovers Shared { get; } = new(34_000_000);

    /// <summary>Room for the way back, which is the city or a battlefield. They take seconds to build, so no page or piece of music pushes them out.</summary>
    public static Leftovers Places { get; } = new(50_000_000);

    /// <summary>Nobody shows it now.</summary>
    public void Add(ILeftover thing)
    {
        _things.Remove(thing);
        _things.Add(thing);
        long bytes = 0;
        foreach (ILeftover left in _things) bytes += left.Bytes;
        if (bytes <= room) return;
        foreach (ILeftover oldest in _things.SkipLast(1).Where(static left => left.Bytes > 0).ToArray())
        {
            bytes -= oldest.Bytes;
            _things.Remove(oldest);
            oldest.Drop();
            if (bytes <= room) return;
        }
    }

    /// <summary>It is shown again, or gone already.</summary>
    public void Take(ILeftover thing) => _things.Remove(thing);
}
