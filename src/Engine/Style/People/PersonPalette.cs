using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Turns colour names into materials. A person's description overrides the usual colours.</summary>
public sealed class PersonPalette(IReadOnlyDictionary<string, string> overrides)
{
    private static readonly Dictionary<string, string> s_usual = new()
    {
        ["skin"] = "#f0bd95",
        ["hide"] = "#8fbf4a",
        ["belly"] = "#d9c7a0",
        ["hair"] = "#6b3d24",
        ["eye"] = "#3a7bd0",
        ["main"] = "#3a78d8",
        ["second"] = "#e9e2d0",
        ["trim"] = "#f2c14e",
        ["metal"] = "#b4c0d4",
        ["blade"] = "#dfe9f5",
        ["leather"] = "#74492f",
        ["pants"] = "#6a5038",
        ["cape"] = "#2456b8",
        ["hood"] = "#3f8f3a",
        ["plume"] = "#f06a4e",
        ["horn"] = "#efe3c4",
        ["bone"] = "#efe6d2",
        ["wood"] = "#8a5a3a",
        ["stone"] = "#9a93a8",
        ["fur"] = "#a9794f",
        ["feather"] = "#fbf6ea",
        ["straw"] = "#e0b868",
        ["glow"] = "#7fe8ff",
        ["dark"] = "#1d1424",
        ["white"] = "#fffaf4",
        ["mouth"] = "#8a3b3c",
        ["blush"] = "#2eff5a4a",
        ["shade"] = "#267a2a38",
    };

    /// <summary>
    /// Colours are multiplied with these on the dark side. Gold and red turn brown there and blue stays blue;
    /// one shade for all makes gold look like mud. Skin is lighter still, or people look ill.
    /// </summary>
    private static readonly SKColor s_skinShade = Colours.Hex(0xE6C0B4);

    private static readonly SKColor s_warmShade = Colours.Hex(0xCC9A8C);
    private static readonly SKColor s_coolShade = Colours.Hex(0xB0B6D2);

    public Surface this[string name]
    {
        get
        {
            string plain = Surface.PlainName(name);
            if (!overrides.TryGetValue(plain, out string? hex) && !s_usual.TryGetValue(plain, out hex))
            {
                throw new ContentException($"There is no colour '{name}'.");
            }
            SKColor colour = SKColor.Parse(hex);
            float warmth = Math.Clamp((colour.Red - colour.Blue) / 110f, 0, 1);
            SKColor shade = plain == "skin" ? s_skinShade : s_coolShade.Mix(s_warmShade, warmth);
            return new Surface(colour.Lighter(0.14f).WithAlpha(colour.Alpha), Multiply(colour, shade)).InToneOf(name);
        }
    }

    public SKColor Plain(string name) => this[name].Lit.Mix(this[name].Shaded, 0.4f);

    private static SKColor Multiply(SKColor colour, SKColor shade)
    {
        return new SKColor(
            (byte)(colour.Red * shade.Red / 255),
            (byte)(colour.Green * shade.Green / 255),
            (byte)(colour.Blue * shade.Blue / 255),
            colour.Alpha);
    }
}
