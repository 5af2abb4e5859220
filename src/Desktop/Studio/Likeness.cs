using System.Globalization;
using System.Numerics;

namespace Dravo.Desktop.Studio;

/// <summary>
/// Tells whether a figure still looks as it did when its picture was taken, without taking another: where its corners are and in which
/// colours, on average, and where the camera stands. Kept beside the pictures. Another processor reckons a little differently, so it is no hash.
/// </summary>
public sealed record Likeness(float[] Numbers)
{
    private const float Tolerance = 0.002f;

    /// <summary>Makes a single changed eye tell among ten thousand corners.</summary>
    private const double Scale = 100;

    public static Likeness Of(IReadOnlyList<Corner> corners, View view)
    {
        (double x, double y, double z) = (0, 0, 0);
        foreach ((_, Vector3 place, Vector3 colour) in corners)
        {
            // Squares: what moves on both sides alike would not change a sum.
            x += place.X * place.X * (1 + colour.X);
            y += place.Y * place.Y * (1 + colour.Y);
            z += place.Z * place.Z * (1 + colour.Z);
        }
        double share = Scale / corners.Count;
        return new Likeness([(float)(x * share), (float)(y * share), (float)(z * share), view.Eye.X, view.Eye.Y, view.Eye.Z]);
    }

    public static Likeness Parse(IEnumerable<string> numbers) => new([.. numbers.Select(static number => float.Parse(number, CultureInfo.InvariantCulture))]);

    public bool IsLike(Likeness other) => Numbers.Zip(other.Numbers).All(static pair => MathF.Abs(pair.First - pair.Second) < Tolerance);

    public override string ToString() => string.Join(' ', Numbers.Select(static number => number.ToString("0.0000", CultureInfo.InvariantCulture)));
}
