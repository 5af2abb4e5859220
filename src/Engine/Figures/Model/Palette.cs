/*
 * Resolves a name in two steps: a literal "#rrggbb" goes straight to Define, while other names are
 * looked up in the fixed table before the overrides are considered. The table is static and shared
 * by all palettes; the overrides belong to one instance. An override makes a changed copy of the
 * paint, so the shared entry stays as it was.
 */
namespace Dravo.Engine.Figures;

/// <summary>
/// Turns colour names into paints. A figure's description overrides the colours;
/// whether a name means metal, skin or light is fixed here.
/// </summary>
public sealed class Palette(IReadOnlyDictionary<string, string> overrides)
{
    private static readonly Dictionary<string, Paint> s_defaults = new()
    {
        ["skin"] = Define("#f0bd95") with { IsSkin = true },
        ["hide"] = Define("#8fbf4a"),
        ["belly"] = Define("#d9c7a0"),
        ["hair"] = Define("#6b3d24"),
        ["eye"] = Define("#3a7bd0") with { Outline = 0 },
        ["main"] = Define("#3a78d8"),
        ["second"] = Define("#e9e2d0"),
        ["trim"] = Define("#f2c14e", gloss: 0.7f),
        ["metal"] = Define("#b4c0d4", gloss: 0.85f),
        ["blade"] = Define("#dfe9f5", gloss: 1),
        ["leather"] = Define("#74492f"),
        ["pants"] = Define("#6a5038"),
        ["cape"] = Define("#2456b8"),
        ["hood"] = Define("#3f8f3a"),
        ["plume"] = Define("#f06a4e"),
        ["horn"] = Define("#efe3c4"),
        ["bone"] = Define("#efe6d2"),
        ["wood"] = Define("#8a5a3a"),
        ["stone"] = Define("#9a93a8"),
        ["fur"] = Define("#a9794f"),
        ["feather"] = Define("#fbf6ea"),
        ["glow"] = Define("#7fe8ff", glow: 0.85f),
        ["dark"] = Define("#1d1424"),
        ["white"] = Define("#fffaf4"),
        ["mouth"] = Define("#8a3b3c") with { Outline = 0 },
    };

    public Paint this[string name]
    {
        get
        {
            if (name.StartsWith('#'))
            {
                return Define(name);
            }
            if (!s_defaults.TryGetValue(name, out Paint? paint))
            {
                throw new UnknownNameException("colour", name, s_defaults.Keys);
            }
            // The override replaces the colour alone; gloss, glow, outline and the skin mark still
            // come from the table. With "trim" set to "#ff0000" the result is a red that keeps
            // gloss 0.7. An override for a name the table lacks is not reached, because the lookup
            // above has already thrown.
            return overrides.TryGetValue(name, out string? hex) ? paint with { Colour = Paint.ParseHex(hex) } : paint;
        }
    }

    private static Paint Define(string hex, float gloss = 0, float glow = 0)
    {
        return new Paint(Paint.ParseHex(hex), gloss, glow);
    }
}
