namespace Dravo.Engine;

/// <summary>Chance that comes out the same each time: for landscapes, rocks and trees that are built anew on every start.</summary>
public sealed class SeededRandom(int seed)
{
#pragma warning disable RS0030 // With a seed of its own, .NET's generator repeats itself on every machine.
    private readonly Random _random = new(seed);

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float NextSingle() => _random.NextSingle();

    /// <summary>From 0 up to, but not including, the limit.</summary>
    public int Next(int limit) => _random.Next(limit);
#pragma warning restore RS0030
}
