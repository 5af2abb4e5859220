namespace Dravo.Client;

public sealed partial class GlobalManager
{
    /// <summary>The generator of all fights, seeded anew for each so that it can be repeated.</summary>
    public static XRandom combatRandom { get; } = XRandom.NewXRandom();

    /// <summary>For everything else.</summary>
    public static RandomSource random => RandomSource.Shared;

    /// <summary>From a to the larger of a and b, both reached half as often as the numbers between.</summary>
    public static int GetRandomRangeInt(int a, int b) => (int)MathF.Round((Math.Max(a, b) - a) * RandomSource.Shared.Value + a);

    public static float GetRandomRange(float a, float b) => (b - a) * RandomSource.Shared.Value + a;
}
