/*
 * Turns names and quality numbers into colours, and colours into the bracketed hex tags that tint
 * a text. A name goes through NameToColor, which looks it up or parses it; a quality picks a place
 * in the hero or the item table, by Of for a colour and by TagOf for a tag. ColorToBBCode writes
 * the opening tag on both paths. The tables are filled once and not changed here, so calls can
 * come in any order.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Colours by name and by quality, and the tags that colour a text.</summary>
public static class XColorTable
{
    public static readonly SKColor purple = new(163, 73, 164);
    public static readonly SKColor orange = new(255, 128, 64);
    public static readonly SKColor quality_green = new(50, 255, 0);
    public static readonly SKColor quality_orange = new(255, 102, 0);
    public static readonly SKColor quality_blue = new(0, 255, 255);
    public static readonly SKColor quality_purple = new(255, 0, 255);
    public static readonly SKColor quality_red = new(255, 0, 0);
    public static readonly SKColor pink = new(218, 96, 164);

    /// <summary>
    /// Must stand below purple, orange and pink: static fields are set in the order of the text,
    /// and from above them it would take in empty colours. Its entries keep their order, which lets
    /// the random picks go by index.
    /// </summary>
    private static readonly OrderedDictionary<string, SKColor> s_clrTable = new()
    {
        ["blue"] = new(0, 0, 255),
        ["black"] = SKColors.Black,
        ["cyan"] = new(0, 255, 255),
        ["green"] = new(0, 255, 0),
        ["gray"] = new(128, 128, 128),
        ["magenta"] = new(255, 0, 255),
        ["red"] = new(255, 0, 0),
        ["white"] = SKColors.White,
        ["yellow"] = new(255, 235, 4),
        ["purple"] = purple,
        ["orange"] = orange,
        ["pink"] = pink,
    };

    /// <summary>
    /// Place 0 belongs to quality 1, and qualities 6 and 7 share red.
    /// </summary>
    private static readonly SKColor[] s_hero_quality_colorTable =
        [SKColors.White, quality_green, quality_blue, quality_purple, quality_orange, quality_red, quality_red];

    /// <summary>
    /// Items have eight steps, so the same number can differ from the hero table: quality 5 is
    /// purple here and orange there.
    /// </summary>
    private static readonly SKColor[] s_item_quality_colorTable =
        [SKColors.White, quality_green, quality_blue, quality_blue, quality_purple, quality_purple, quality_orange, quality_red];

    private static readonly string[] s_quality_letters = ["D", "C", "B", "A", "S"];

    /// <summary>A name of the table, or "red.green.blue" with an optional alpha, each from 0 to 255; else black.</summary>
    public static SKColor NameToColor(string name)
    {
        // Names match by exact case: "Red" is not found, fails as a number too and ends as black.
        if (s_clrTable.TryGetValue(name, out SKColor known)) return known;
        string[] parts = name.Split('.');
        var channels = new byte[parts.Length];
        // Takes bare digits without sign or space, so "256.0.0" and an empty name both come out
        // black.
        for (int i = 0; i < parts.Length; i++)
            if (!byte.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out channels[i])) return SKColors.Black;
        return channels switch
        {
            [var red, var green, var blue] => new SKColor(red, green, blue),
            [var red, var green, var blue, var alpha] => new SKColor(red, green, blue, alpha),
            _ => SKColors.Black,
        };
    }

    public static string NameToBBCode(string name) => ColorToBBCode(NameToColor(name));

    /// <summary>
    /// Two hex digits for each channel, alpha dropped: orange with 255, 128 and 64 becomes
    /// "[FF8040]".
    /// </summary>
    public static string ColorToBBCode(SKColor colour) => $"[{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}]";

    public static string TintString(string text, SKColor colour) => $"{ColorToBBCode(colour)}{text}[-]";

    /// <summary>The colour of the six digits at the start of a text; white when there are none.</summary>
    public static SKColor BBCodeToColor(string text) =>
        text.Length >= 6 && SKColor.TryParse(text[..6], out SKColor colour) ? colour : SKColors.White;

    public static SKColor GetRandomColor() => s_clrTable.GetAt(GlobalManager.GetRandomRangeInt(0, s_clrTable.Count - 1)).Value;

    public static string GetRandomColorName() => s_clrTable.GetAt(GlobalManager.GetRandomRangeInt(0, s_clrTable.Count - 1)).Key;

    /// <summary>
    /// Quality 9 gives red here, while QualityToBBCode writes white for it.
    /// </summary>
    public static SKColor QualityToColor(int quality) => Of(s_hero_quality_colorTable, quality);

    public static SKColor MonsterQualityToColor(int quality) => QualityToColor(quality);

    public static SKColor ItemQualityToColor(int quality) => Of(s_item_quality_colorTable, quality);

    public static string QualityToBBCode(int quality) => TagOf(s_hero_quality_colorTable, quality);

    public static string ItemQualityToIBBCode(int quality) => TagOf(s_item_quality_colorTable, quality);

    /// <summary>
    /// Letters go from D for 1 to S for 5; a number outside that range reads D.
    /// </summary>
    public static string QualityToLetter(int quality) => quality is >= 1 and <= 5 ? s_quality_letters[quality - 1] : "D";

    /// <summary>
    /// A number outside 1 to 5 takes the key of quality 1.
    /// </summary>
    public static string QualityToName(int quality) => Localization.Get("s_quality_" + (quality is >= 1 and <= 5 ? quality : 1));

    /// <summary>Beyond the table's end its last colour counts.</summary>
    private static SKColor Of(SKColor[] table, int quality) =>
        quality < 1 ? SKColors.White : table[Math.Min(quality, table.Length) - 1];

    /// <summary>Tags, unlike colours, are white beyond the table's end.</summary>
    private static string TagOf(SKColor[] table, int quality) =>
        ColorToBBCode(quality >= 1 && quality <= table.Length ? table[quality - 1] : SKColors.White);
}
