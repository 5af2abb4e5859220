/*
 * Turns the material name of a layer into the surface it is painted with. Find looks up the plain
 * name in a fixed table of lit and shaded colours, then lets the surface adapt itself to the full
 * name.
 */
using SkiaSharp;
using static Dravo.Engine.Style.Colours;

namespace Dravo.Engine.Style;

/// <summary>What things are made of.</summary>
public static class Materials
{
    /// <summary>
    /// Keys are plain names; tones need no rows of their own. "shine" skips Define because it has
    /// to let the layers below show through.
    /// </summary>
    private static readonly Dictionary<string, Surface> s_all = new()
    {
        ["steel"] = Define(0xE3ECF8, 0x6F82A6),
        ["silver"] = Define(0xF4F7FC, 0x8490AC),
        ["gold"] = Define(0xFFE38C, 0xB56F1E),
        ["yellow"] = Define(0xFFEE9C, 0xE8962A),
        ["wood"] = Define(0xB4693A, 0x623420),
        ["leather"] = Define(0xB77646, 0x5E3320),
        ["fur"] = Define(0xF3E6CE, 0xB99A70),
        ["bone"] = Define(0xFFF6E0, 0xC0A47C),
        ["paper"] = Define(0xFFF1CE, 0xE0BE86),
        ["glass"] = Define(0xE2F2FF, 0x8DB0DC),
        ["stone"] = Define(0xC2CADD, 0x5A6686),
        ["white"] = Define(0xFFFFFF, 0xC4D2EA),
        ["black"] = Define(0x4A4262, 0x16101F),
        ["red"] = Define(0xFF8A74, 0xB01F36),
        ["orange"] = Define(0xFFB65E, 0xC8480E),
        ["green"] = Define(0x9CF08A, 0x1F8A4A),
        ["teal"] = Define(0x8CF0E4, 0x1A8A98),
        ["blue"] = Define(0x84CCFF, 0x1E5CC4),
        ["purple"] = Define(0xC79BFF, 0x5A259E),
        ["pink"] = Define(0xFF9BE0, 0xA82AB4),
        ["shine"] = new Surface(SKColors.White.Fade(210), SKColors.White.Fade(170)),
    };

    /// <summary>
    /// The full name is needed twice: for the tone, and in the error, which also gets the known
    /// names. An unknown material throws here rather than being painted in some default colour.
    /// </summary>
    public static Surface Find(string name)
    {
        return s_all.TryGetValue(Surface.PlainName(name), out Surface surface)
            ? surface.InToneOf(name)
            : throw new UnknownNameException("material", name, s_all.Keys);
    }

    private static Surface Define(uint lit, uint shaded) => new(Hex(lit), Hex(shaded));
}
