/*
 * Gives each rank its four colours: Of takes the rank's number as the index into a table that is
 * built once and shared by all callers.
 */
using SkiaSharp;
using static Dravo.Engine.Style.Colours;

namespace Dravo.Engine.Style;

/// <summary>Ranks of heroes and items, from common to the best.</summary>
public enum Quality
{
    White,
    Green,
    Blue,
    Purple,
    Orange,
    Red,
    Gold,
}

/// <param name="Well">The ground behind the item.</param>
public sealed record QualityColours(SKColor Light, SKColor Mid, SKColor Dark, SKColor Well)
{
    /// <summary>
    /// Rows stand in the order of Quality, whose numbers start at 0: Purple is 3 and takes the
    /// fourth row. A new rank needs its row at the same place; without one, Of throws for the last
    /// rank.
    /// </summary>
    private static readonly QualityColours[] s_all =
    [
        Define(0xF4F7FC, 0xA9B4C8, 0x5C6780, 0x3A445E),
        Define(0xB8F59A, 0x52B84A, 0x1F6B33, 0x1C4A33),
        Define(0xA6E1FF, 0x3A93E6, 0x1A4B98, 0x1B3D73),
        Define(0xE2BCFF, 0xA05BEC, 0x54259A, 0x41246F),
        Define(0xFFDBA0, 0xF58B25, 0x9A4410, 0x6B3315),
        Define(0xFFB9A8, 0xE8403C, 0x8A1626, 0x661726),
        Define(0xFFFBD0, 0xFFCB3B, 0xB06A0C, 0x7A4A10),
    ];

    public static QualityColours Of(Quality quality) => s_all[(int)quality];

    private static QualityColours Define(uint light, uint mid, uint dark, uint well)
    {
        return new QualityColours(Hex(light), Hex(mid), Hex(dark), Hex(well));
    }
}
