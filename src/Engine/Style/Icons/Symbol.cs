using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>A picture with a meaning: a command (one colour) or a thing (own colours). Never mix both in one row.</summary>
public readonly record struct Symbol(MaterialIconKind Command, string? Thing = null)
{
    public static implicit operator Symbol(MaterialIconKind command) => new(command);

    public static implicit operator Symbol(string thing) => new(default, thing);
}

/// <summary>Colours of a command; things bring their own.</summary>
public readonly record struct SymbolStyle(SKColor High, SKColor Low, SKColor Ink)
{
    public static readonly SymbolStyle Cream = new(Colours.Hex(0xFFF8E0), Colours.Hex(0xF0B95A), Colours.Hex(0x1A1430));

    /// <summary>One hue, for rows of figures such as health and attack.</summary>
    public static SymbolStyle Of(SKColor hue) => new(hue.Lighter(0.4f), hue, Cream.Ink);

    public static SymbolStyle OnButton(ButtonKind kind, ButtonState state)
    {
        if (state == ButtonState.Disabled)
        {
            return new SymbolStyle(Colours.Hex(0xD0D4E4), Colours.Hex(0xA8AEC6), Colours.Hex(0x2A3048));
        }
        return kind switch
        {
            ButtonKind.Primary => new SymbolStyle(SKColors.White, Colours.Hex(0xFFE9B0), Colours.Hex(0x6A2A08)),
            ButtonKind.Secondary => new SymbolStyle(SKColors.White, Colours.Hex(0xD0E8FF), Colours.Hex(0x17335F)),
            ButtonKind.Danger => new SymbolStyle(SKColors.White, Colours.Hex(0xFFE0D0), Colours.Hex(0x4A1018)),
            _ => Cream,
        };
    }
}
