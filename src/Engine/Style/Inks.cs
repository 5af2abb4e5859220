using SkiaSharp;
using static Dravo.Engine.Style.Colours;

namespace Dravo.Engine.Style;

/// <summary>
/// The game speaks of colours as signals: pure red, pure magenta. On dark glass those are hard to read and hurt the eye, so
/// texts are written in the kit's ink for each of them.
/// </summary>
public static class Inks
{
    private static readonly Dictionary<SKColor, SKColor> s_inks = new()
    {
        [new(0, 255, 0)] = Palette.Good,
        [new(50, 255, 0)] = Palette.Good,
        [new(0, 255, 255)] = Hex(0x86CCFF),
        [new(0, 0, 255)] = Hex(0x7DB0FF),
        [new(128, 128, 128)] = Palette.Muted,
        [new(255, 0, 255)] = Hex(0xDAB6FF),
        [new(163, 73, 164)] = Hex(0xDAB6FF),
        [new(255, 102, 0)] = Hex(0xFFB061),
        [new(255, 128, 64)] = Hex(0xFFB061),
        [new(255, 0, 0)] = Hex(0xFF8E80),
        [new(238, 0, 0)] = Hex(0xFF8E80),
        [new(230, 68, 251)] = Hex(0xDAB6FF),
        [new(235, 235, 7)] = Palette.Cream,
        [new(255, 255, 0)] = Hex(0xFFDC6E),
        [new(255, 235, 4)] = Hex(0xFFDC6E),
        [new(218, 96, 164)] = Hex(0xFFA3D2),
    };

    /// <summary>The ink for a signal; every other colour is its own.</summary>
    public static SKColor Of(SKColor signal) =>
        s_inks.TryGetValue(signal.WithAlpha(255), out SKColor ink) ? ink.WithAlpha(signal.Alpha) : signal;
}
