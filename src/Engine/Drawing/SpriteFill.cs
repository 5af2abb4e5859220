using Dravo.Engine.Style;

namespace Dravo.Engine.Drawing;

/// <summary>From where a sprite is filled.</summary>
public enum FillFrom
{
    Left,
    Right,
    Top,
    Bottom,

    /// <summary>Like the hand of a clock, beginning at twelve.</summary>
    Clockwise,
    CounterClockwise,
}

/// <summary>How much of a sprite is shown, 0 to 1.</summary>
public readonly record struct SpriteFill(FillFrom From, float Amount)
{
    public bool IsRadial => From >= FillFrom.Clockwise;

    public Box PartOf(Box box)
    {
        float share = Math.Clamp(Amount, 0, 1);
        return From switch
        {
            FillFrom.Left => box with { Width = box.Width * share },
            FillFrom.Right => box with { X = box.X + box.Width * (1 - share), Width = box.Width * share },
            FillFrom.Top => box with { Height = box.Height * share },
            FillFrom.Bottom => box with { Y = box.Y + box.Height * (1 - share), Height = box.Height * share },
            _ => box,
        };
    }
}
