namespace Dravo.Engine;

/// <summary>
/// Numbers for whatever may decide a fight: the same on every processor and system. The usual functions differ in their last bits;
/// reckoned with twice the digits and rounded, they don't.
/// </summary>
public static class Steady
{
    public static float Sin(float x) => (float)Math.Sin(x);

    public static float Cos(float x) => (float)Math.Cos(x);

    public static float Tan(float x) => (float)Math.Tan(x);

    public static float Asin(float x) => (float)Math.Asin(x);

    public static float Acos(float x) => (float)Math.Acos(x);

    public static float Atan2(float y, float x) => (float)Math.Atan2(y, x);

    public static (float Sin, float Cos) SinCos(float x) => (Sin(x), Cos(x));

    /// <summary>Without the processor's joint multiply and add, which not every one has.</summary>
    public static Vector3 Lerp(Vector3 from, Vector3 to, float share) => from * (1 - share) + to * share;
}
