namespace Dravo.Client;

/// <summary>Small helpers that have no better home.</summary>
public static partial class XUtil
{
    private const float Kilo = 1024;
    private const float Mega = 1024 * 1024;

    /// <summary>Both ends included.</summary>
    public static int RangedInt(int a, int b) => RandomSource.Shared.Next(Math.Min(a, b), Math.Max(a, b) + 1);

    /// <summary>So many different numbers below n, in rising order; each choice is equally likely.</summary>
    public static int[] RandomSelect(int n, int count)
    {
        var chosen = new int[count];
        int found = 0;
        for (int j = 0; j < n && found < count; j++)
            if (RandomSource.Shared.Value <= (float)(count - found) / (n - j)) chosen[found++] = j;
        return chosen;
    }

    public static void Shuffle<T>(IList<T> list)
    {
        for (int k = list.Count; k > 1;)
        {
            int i = GlobalManager.random.Next(k--);
            (list[i], list[k]) = (list[k], list[i]);
        }
    }

    public static float RoundToN(float f, int n)
    {
        float p = MathF.Pow(10, n);
        return MathF.Round(p * f) / p;
    }

    public static string FormatBytes(int bytes) => bytes switch
    {
        > (int)Mega => FormatHalvesUp(bytes / Mega, "f1") + "M",
        > (int)Kilo => FormatHalvesUp(bytes / Kilo, "f1") + "K",
        _ => bytes.ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>
    /// A number as players expect it, with halves away from zero. The library's own formats of a float take them to the
    /// even neighbour; only its decimals don't.
    /// </summary>
    public static string FormatHalvesUp(float value, string format) =>
        MathF.Abs(value) < (float)decimal.MaxValue / 2 ? ((decimal)value).ToString(format, LocalizationMgr.Habits) : value.ToString(format, LocalizationMgr.Habits);

    public static string FormatSpeed(int bytesPerSecond) => $"{bytesPerSecond / 1024}KB/S";

    public static long GetUnixTimeStamp() => (long)(World.Current.Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;
}
