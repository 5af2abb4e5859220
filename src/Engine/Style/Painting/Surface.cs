using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// How a material takes the light, from the lit upper side to the shade.
/// Each has two more tones, named like "gold_light" and "gold_deep".
/// </summary>
public readonly record struct Surface(SKColor Lit, SKColor Shaded)
{
    private const string LightSuffix = "_light";
    private const string DeepSuffix = "_deep";

    /// <summary>The name without its tone.</summary>
    public static string PlainName(string name) => name.Replace(LightSuffix, "").Replace(DeepSuffix, "");

    /// <summary>This surface in the tone that a name asks for.</summary>
    public Surface InToneOf(string name)
    {
        if (name.EndsWith(LightSuffix))
        {
            return new Surface(Lit.Lighter(0.7f), Lit.Mix(Shaded, 0.12f)); // an edge that catches the light
        }
        return name.EndsWith(DeepSuffix)
            ? new Surface(Lit.Mix(Shaded, 0.8f), Shaded.Darker(0.38f)) // the far side
            : this;
    }
}
