using SkiaSharp;

namespace Dravo.Engine.Style;

public enum FontWeight
{
    TitleBlack,
    TitleBold,
    ExtraBold,
    Bold,
    SemiBold,
}

/// <summary>
/// How a text looks. Take a role from <see cref="TextRole"/> and change what differs: <c>TextRole.Body with { Size = 13 }</c>.
/// A structure, because such changes are made in every frame.
/// </summary>
public readonly record struct TextStyle(FontWeight Weight, float Size, SKColor Colour)
{
    /// <summary>Extra space between letters, in parts of the size.</summary>
    public float Tracking { get; init; }

    /// <summary>Colour at the base line, if the text has a gradient.</summary>
    public SKColor? LowColour { get; init; }

    /// <summary>Width of the outline; 0 for none.</summary>
    public float Outline { get; init; }

    public SKColor OutlineColour { get; init; } = Palette.Ink;

    /// <summary>A soft line below the letters. An outline replaces it.</summary>
    public bool Shadow { get; init; } = true;
}

/// <summary>The type roles of look-ui.md.</summary>
public static class TextRole
{
    public static readonly TextStyle Display = new(FontWeight.TitleBlack, 50, Colours.Hex(0xFFF8DA))
    {
        Tracking = 0.04f,
        LowColour = Colours.Hex(0xF2A832),
        Outline = 3,
        OutlineColour = Colours.Hex(0x5A2206),
    };

    public static readonly TextStyle Title = new(FontWeight.TitleBlack, 25, Palette.TitleTop)
    {
        Tracking = 0.03f,
        LowColour = Palette.TitleBottom,
    };

    public static readonly TextStyle Heading = new(FontWeight.TitleBold, 16, Palette.Gold) { Tracking = 0.03f };

    public static readonly TextStyle Button = new(FontWeight.ExtraBold, 17, Colours.Hex(0xFFFBEE))
    {
        Tracking = 0.01f,
        Outline = 1.7f,
    };

    public static readonly TextStyle Number = new(FontWeight.ExtraBold, 15, Palette.Cream);
    public static readonly TextStyle Name = new(FontWeight.Bold, 14, Palette.Cream);
    public static readonly TextStyle Body = new(FontWeight.SemiBold, 14, Palette.Soft);
    public static readonly TextStyle Small = new(FontWeight.SemiBold, 12, Palette.Soft);
    public static readonly TextStyle Badge = new(FontWeight.Bold, 11.5f, SKColors.White) { Shadow = false };
}
