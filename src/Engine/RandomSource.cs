namespace Dravo.Engine;

/// <summary>Chance for everything that need not be repeated exactly; fights have a generator of their own.</summary>
public sealed class RandomSource
{
#pragma warning disable RS0030 // This is the place that the ban points to.
    private readonly Random _random;

    private RandomSource(Random random) => _random = random;

    public static RandomSource Shared { get; private set; } = new(new Random());

    /// <summary>Makes a run repeatable.</summary>
    public static void Seed(int seed) => Shared = new RandomSource(new Random(seed));

    /// <summary>From 0 to 1, both ends included.</summary>
    public float Value => _random.Next(1 << 24) / (float)((1 << 24) - 1);

    /// <summary>From 0 up to, but not including, the end.</summary>
    public int Next(int end) => _random.Next(end);

    public int Next(int from, int end) => _random.Next(from, end);
}
