/*
 * Holds the shared colours as fixed fields, filled once through Colours.Hex. Painters such as Pen,
 * Emblems and SpriteExpression read them directly, so a changed value shows wherever it is
 * painted; callers that want them translucent apply Fade themselves.
 */
using SkiaSharp;
using static Dravo.Engine.Style.Colours;

namespace Dravo.Engine.Style;

/// <summary>Every colour of the interface that is not a quality or a button; see look-ui.md.</summary>
public static class Palette
{
    /// <summary>
    /// Laid under brass as a slightly larger shape, which leaves a dark outline around orbs, crests
    /// and badges.
    /// </summary>
    public static readonly SKColor Ink = Hex(0x0B0E1C);
    public static readonly SKColor Shadow = Hex(0x03040C);

    public static readonly SKColor WindowTop = Hex(0x2D3A6C);
    public static readonly SKColor WindowBottom = Hex(0x171E3C);
    public static readonly SKColor WindowGlow = Hex(0x7C93E6);
    public static readonly SKColor CardTop = Hex(0x34437A);
    public static readonly SKColor CardBottom = Hex(0x232E58);
    public static readonly SKColor CardRimTop = Hex(0x6478B8);
    public static readonly SKColor CardRimBottom = Hex(0x35437A);
    /// <summary>
    /// Here the top is darker than the bottom, the reverse of the window and card pairs.
    /// </summary>
    public static readonly SKColor WellTop = Hex(0x070A18);
    public static readonly SKColor WellBottom = Hex(0x10162E);
    public static readonly SKColor RowLight = Hex(0x8FA2E0);

    /// <summary>
    /// Pen.Brass runs from this through BrassLight and Brass to BrassDark, then back to Brass, so
    /// these four must stay in falling brightness.
    /// </summary>
    public static readonly SKColor BrassHighlight = Hex(0xFFEDBE);
    public static readonly SKColor BrassLight = Hex(0xF3CD7F);
    public static readonly SKColor Brass = Hex(0xC9923F);
    public static readonly SKColor BrassDark = Hex(0x7C4E22);
    public static readonly SKColor BrassLine = Hex(0x3F2615);
    public static readonly SKColor SelectionGlow = Hex(0xFFC95A);

    public static readonly SKColor Cream = Hex(0xFFF4DD);
    public static readonly SKColor Soft = Hex(0xCBD3EE);
    public static readonly SKColor Muted = Hex(0xB6C0EA);
    public static readonly SKColor Gold = Hex(0xFFD789);
    /// <summary>
    /// Sprite expressions carry their own digits, so "command:CheckBold:8FE388" does not follow a
    /// change here.
    /// </summary>
    public static readonly SKColor Good = Hex(0x8FE388);
    public static readonly SKColor Bad = Hex(0xFFAC9E);
    public static readonly SKColor TitleTop = Hex(0xFFF6DA);
    public static readonly SKColor TitleBottom = Hex(0xF2C06A);

    public static readonly SKColor Health = Hex(0x46C25A);
    public static readonly SKColor LowHealth = Hex(0xF0883A);
    public static readonly SKColor Enemy = Hex(0xE04444);
    public static readonly SKColor Rage = Hex(0xF5A623);
    public static readonly SKColor Experience = Hex(0x3FA0F0);
    public static readonly SKColor LostHealth = Hex(0xFFE9C0);

    public static readonly SKColor Crimson = Hex(0xB5303F);
    public static readonly SKColor Azure = Hex(0x2F64AE);
    public static readonly SKColor Verdant = Hex(0x2F8458);
    public static readonly SKColor Ruby = Hex(0xE0564E);
}
