/*
 * Gives a button its five colours from its kind and state. Of looks up the normal set of the kind
 * and mixes the hover and pressed sets from it on each call, while disabled buttons share one set
 * whatever their kind.
 */
using SkiaSharp;
using static Dravo.Engine.Style.Colours;

namespace Dravo.Engine.Style;

public enum ButtonKind
{
    /// <summary>The one next step of a screen.</summary>
    Primary,
    Secondary,
    Danger,
    Ghost,
}

public enum ButtonState
{
    Normal,
    Hover,
    Pressed,
    Disabled,
}

/// <param name="Lip">The side of the button, seen below its face.</param>
public sealed record ButtonColours(SKColor High, SKColor Mid, SKColor Low, SKColor Lip, SKColor Rim)
{
    private static readonly ButtonColours s_disabled = Define(0x6C7590, 0x525B78, 0x444C68, 0x262C42, 0x8E98B4);

    /// <summary>
    /// Indexed by the number of the ButtonKind, so the rows must stand in the order of that enum; a
    /// new kind needs its row at the same place.
    /// </summary>
    private static readonly ButtonColours[] s_kinds =
    [
        Define(0xFFE08A, 0xF8AE35, 0xE07A18, 0x8C3E0C, 0xFFF0BE),
        Define(0x82C4EE, 0x3D84C6, 0x285D9E, 0x17335F, 0xC3E6FF),
        Define(0xF89A85, 0xDB4A45, 0xA92A36, 0x5C1222, 0xFFD0C0),
        Define(0x5B6DA8, 0x3B4A80, 0x2C3865, 0x161D3A, 0xA9B8EA),
    ];

    public static ButtonColours Of(ButtonKind kind, ButtonState state)
    {
        ButtonColours normal = s_kinds[(int)kind];
        // Hover and pressed keep Lip and Rim. Pressed takes the whole face from Mid, darkened most
        // in High and least in Low, so its shading runs the other way round than normal.
        return state switch
        {
            ButtonState.Disabled => s_disabled,
            ButtonState.Hover => normal with
            {
                High = normal.High.Lighter(0.25f),
                Mid = normal.Mid.Lighter(0.16f),
                Low = normal.Low.Lighter(0.12f),
            },
            ButtonState.Pressed => normal with
            {
                High = normal.Mid.Darker(0.12f),
                Mid = normal.Mid.Darker(0.08f),
                Low = normal.Mid.Darker(0.02f),
            },
            _ => normal,
        };
    }

    private static ButtonColours Define(uint high, uint mid, uint low, uint lip, uint rim)
    {
        return new ButtonColours(Hex(high), Hex(mid), Hex(low), Hex(lip), Hex(rim));
    }
}
