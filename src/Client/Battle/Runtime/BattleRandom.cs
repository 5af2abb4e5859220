namespace Dravo.Client;

/// <summary>
/// Chance for what is no combat roll: rests between decisions, random targets and places. A source of its own, so that it
/// never shifts the rolls; seeded with the battle, so that the same battle runs the same way again.
/// </summary>
public static class BattleRandom
{
    private const uint OwnRow = 0x9E3779B9;

    private static readonly XRandom s_random = new();

    static BattleRandom() => s_random.SetSeed(OwnRow);

    /// <summary>Where in its row chance stands: whoever only looks puts it back.</summary>
    internal static (uint, uint) State
    {
        get => s_random.State;
        set => s_random.State = value;
    }

    public static float Value => s_random.value;

    public static void SetSeed(uint seed) => s_random.SetSeed(unchecked(seed * OwnRow + 1));

    public static float Range(float a, float b) => s_random.Range(a, b);

    /// <summary>A whole number from 0 up to but not including n.</summary>
    public static int Next(int n) => Math.Min((int)(s_random.value * n), n - 1);

    /// <summary>A whole number between both ends, each of which is half as likely as one between.</summary>
    public static int RangeInt(int a, int b) => s_random.GetRangedInt(a, b);

    /// <summary>So many different numbers below n, in rising order.</summary>
    public static int[] Select(int n, int count)
    {
        var chosen = new int[Math.Min(n, count)];
        int found = 0;
        for (int j = 0; found < chosen.Length; j++)
            if (s_random.value <= (float)(chosen.Length - found) / (n - j)) chosen[found++] = j;
        return chosen;
    }

    public static void Shuffle<T>(List<T> list)
    {
        for (int n = list.Count; n > 1;)
        {
            int k = Next(n);
            n--;
            (list[k], list[n]) = (list[n], list[k]);
        }
    }
}
