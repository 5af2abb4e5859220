namespace Dravo.Rules;

/// <summary>
/// The seeded generator of battles (two multiply-with-carry halves). Every call makes exactly one step, so a battle can be
/// fought again roll by roll.
/// </summary>
public sealed class XRandom
{
    // (2^31 - 1) / 2^63, not 2^-32: the largest states give exactly 1.
    private const double Scale = int.MaxValue / 9223372036854775808.0;

    private uint m_seed1;
    private uint m_seed2;

    /// <summary>One step: above 0, up to 1.</summary>
    public float value => (float)Step();

    public static XRandom NewXRandom(DateTime now)
    {
        var random = new XRandom();
        random.InitSeed(now);
        return random;
    }

    public void SetSeed(uint seed) => (m_seed1, m_seed2) = ((seed >> 16) + 7759, (seed & 0xFFFF) + 9283);

    /// <summary>Seeds from a date and returns the seed.</summary>
    public uint InitSeed(DateTime now)
    {
        uint seed = unchecked((uint)now.Ticks);
        SetSeed(seed);
        return seed;
    }

    public float Range(float a, float b) => (b - a) * value + a;

    /// <summary>Both ends included, each half as likely as a number between.</summary>
    public int GetRangedInt(int a, int b) => (int)Math.Round((double)(((float)b - a) * value + a));

    private double Step()
    {
        m_seed1 = 36969 * (m_seed1 & 0xFFFF) + (m_seed1 >> 16);
        m_seed2 = 18000 * (m_seed2 & 0xFFFF) + (m_seed2 >> 16);
        uint n = unchecked((m_seed1 << 16) + m_seed2);
        return (n + 1.0) * Scale;
    }
}
