namespace Dravo.Engine;

/// <summary>Chance for everything that need not be repeated exactly; fights have a generator of their own.</summary>
public static class RandomSource
{
#pragma warning disable RS0030 // This is the place that the ban points to.
    private static Random s_random = new();

    /// <summary>The general generator, the same for all.</summary>
    public static Random Shared => s_random;

    /// <summary>From 0 to 1, both ends included.</summary>
    public static float Value => s_random.Next(1 << 24) / (float)((1 << 24) - 1);

    /// <summary>Makes a run repeatable.</summary>
    public static void Seed(int seed) => s_random = new Random(seed);
#pragma warning restore RS0030
}
