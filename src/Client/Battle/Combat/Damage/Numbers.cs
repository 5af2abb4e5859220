namespace Dravo.Client;

/// <summary>Conversions on which fights rely.</summary>
public static class Numbers
{
    public const int Most = 99999999;

    /// <summary>Truncates toward zero; what no whole number can hold becomes the most there is, and no number becomes 0.</summary>
    public static int ToInt(float v) => float.IsNaN(v) ? 0 : (int)Math.Clamp(v, -Most, Most);
}
