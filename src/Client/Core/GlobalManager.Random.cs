namespace Dravo.Client;

public sealed partial class GlobalManager
{
    /// <summary>From a to the larger of a and b, both reached half as often as the numbers between.</summary>
    public static int GetRandomRangeInt(int a, int b) => (int)MathF.Round((Math.Max(a, b) - a) * RandomSource.Value + a);

    public static float GetRandomRange(float a, float b) => (b - a) * RandomSource.Value + a;
}
