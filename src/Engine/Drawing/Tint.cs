using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Drawing;

/// <summary>Colours that a sprite is multiplied with, at its upper and lower edge.</summary>
public readonly record struct Tint(SKColor Top, SKColor Bottom)
{
    public static readonly Tint None = SKColors.White;

    /// <summary>Adds to what lies below instead of covering it. Gold light over night blue would else turn brown.</summary>
    public bool IsLight { get; init; }

    public static implicit operator Tint(SKColor colour) => new(colour, colour);

    public Tint Part(float from, float to) => this with { Top = Top.Mix(Bottom, from), Bottom = Top.Mix(Bottom, to) };

    public uint PackTop() => Pack(Top);

    public uint PackBottom() => Pack(Bottom);

    private uint Pack(SKColor colour)
    {
        uint Multiply(byte channel) => (uint)(channel * colour.Alpha + 127) / 255;
        uint alpha = IsLight ? 0 : (uint)colour.Alpha;
        return Multiply(colour.Red) | Multiply(colour.Green) << 8 | Multiply(colour.Blue) << 16 | alpha << 24;
    }
}
