/*
 * Keeps one table from a name to a text style and to whether the text wraps. Labels and the Text
 * of a Skin refer to styles by these names. The kit's styles are there from the first use, and
 * Looks.Add puts in those of the features through Add. Find always gives a style, falling back to
 * Default, so a misspelt name shows only in the look of the text; Has is the way to tell.
 */
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>How a label's text appears.</summary>
/// <param name="Wraps">Breaks into lines by itself; others stay on one line and shrink to fit.</param>
public readonly record struct TextSkin(TextStyle Style, bool Wraps = false);

/// <summary>All text styles by name.</summary>
public static class TextSkins
{
    /// <summary>
    /// Has to be a key of s_all: Find reads that entry without a check when a name is missing, and
    /// would throw if it were gone.
    /// </summary>
    public const string Default = "body";

    /// <summary>
    /// Each "with" makes a changed copy, so the shared style in TextRole stays as it is and a
    /// change there reaches all entries built on it, except in the members they set themselves.
    /// Wrapping isn't part of the role: "field" comes from Body like "body" does, yet stays on one
    /// line because it doesn't ask for Wraps.
    /// </summary>
    private static readonly Dictionary<string, TextSkin> s_all = new()
    {
        ["display"] = new(TextRole.Display),
        ["logo"] = new(TextRole.Display with { Size = 124, Outline = 6 }),
        ["story"] = new(TextRole.Body with { Colour = Palette.Cream, Size = 21 }, Wraps: true),
        ["title"] = new(TextRole.Title),
        ["title.outline"] = new(TextRole.Title with { Outline = 1.8f }),
        ["title.small"] = new(TextRole.Title with { Size = 20 }),
        ["ribbon"] = new(TextRole.Title with
        {
            Colour = Colours.Hex(0xFFF8E2),
            LowColour = Colours.Hex(0xFFD586),
            Outline = 1.6f,
            OutlineColour = Palette.Crimson.Darker(0.7f),
        }),
        ["heading"] = new(TextRole.Heading),
        ["name"] = new(TextRole.Name),
        ["name.large"] = new(TextRole.Name with { Size = 17 }),
        ["number"] = new(TextRole.Number),
        ["number.large"] = new(TextRole.Number with { Size = 21 }),
        ["number.gold"] = new(TextRole.Number with { Colour = Palette.Gold }),
        ["number.outline"] = new(TextRole.Number with { Colour = SKColors.White, Outline = 1.5f }),
        ["number.quiet"] = new(TextRole.Number with { Colour = Palette.Muted }),
        ["number.small"] = new(TextRole.Number with { Size = 13 }),
        ["number.bar"] = new(TextRole.Number with { Size = 13, Colour = SKColors.White, Outline = 1.3f }),
        ["number.mark"] = new(TextRole.Number with { Size = 12, Shadow = false }),
        ["body"] = new(TextRole.Body, Wraps: true),
        ["body.large"] = new(TextRole.Body with { Size = 16 }, Wraps: true),
        ["body.cream"] = new(TextRole.Body with { Colour = Palette.Cream }, Wraps: true),
        ["small"] = new(TextRole.Small, Wraps: true),
        ["small.outline"] = new(TextRole.Small with { Colour = Palette.Cream, Outline = 1.3f }, Wraps: true),
        ["muted"] = new(TextRole.Body with { Colour = Palette.Muted }, Wraps: true),
        ["gold"] = new(TextRole.Name with { Colour = Palette.Gold }),
        ["good"] = new(TextRole.Number with { Colour = Palette.Good }),
        ["bad"] = new(TextRole.Number with { Colour = Palette.Bad }),
        ["badge"] = new(TextRole.Badge),
        ["outline"] = new(TextRole.Name with { Outline = 1.4f }),
        ["button"] = new(TextRole.Button),
        ["button.large"] = new(TextRole.Button with { Size = 23 }),
        ["button.small"] = new(TextRole.Button with { Size = 14, Outline = 1.4f }),
        ["button.note"] = new(TextRole.Button with { Weight = FontWeight.Bold, Size = 13, Outline = 1.3f }),
        ["tab"] = new(TextRole.Heading with { Size = 14.5f, Colour = Palette.Muted }),
        ["chip"] = new(TextRole.Name with { Size = 14.5f, Colour = Palette.Soft }),
        ["plate"] = new(TextRole.Heading with { Size = 14, Colour = Colours.Hex(0xFFF1CB) }),
        ["toast"] = new(TextRole.Name with { Size = 17, Outline = 1.4f }),
        ["field"] = new(TextRole.Body with { Colour = Palette.Cream }),
    };

    /// <summary>
    /// A live view of the keys, which also shows the styles that features add later.
    /// </summary>
    public static IReadOnlyCollection<string> Names => s_all.Keys;

    internal static void Add(string name, TextSkin skin)
    {
        // The present style stays when the name is taken; the exception names the clash instead of
        // letting the order of the features decide.
        if (!s_all.TryAdd(name, skin)) throw new InvalidOperationException($"there is a text style '{name}' already");
    }

    /// <summary>
    /// Looks for the exact name with no fallback, so it can be false where Find still returns a
    /// style.
    /// </summary>
    public static bool Has(string name) => s_all.ContainsKey(name);

    /// <summary>
    /// Both "" and an unknown name give the style of Default, unlike Skins.Find, which gives null
    /// for them.
    /// </summary>
    public static TextSkin Find(string name) =>
        s_all.TryGetValue(name.Length == 0 ? Default : name, out TextSkin skin) ? skin : s_all[Default];
}
