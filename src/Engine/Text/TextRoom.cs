namespace Dravo.Engine.Text;

/// <summary>What happens to a text that is larger than its place.</summary>
public enum TextOverflow
{
    /// <summary>The letters get smaller until all fits.</summary>
    Shrink,

    /// <summary>Lines that do not fit are left out.</summary>
    Clamp,

    /// <summary>The text takes what it needs. A width, if there is one, breaks its lines.</summary>
    ResizeFreely,

    /// <summary>The width holds, the height follows the text.</summary>
    ResizeHeight,
}

/// <summary>The place of a text in design pixels; 0 stands for no limit.</summary>
/// <param name="Align">0 to the left, 0.5 centred, 1 to the right.</param>
public readonly record struct TextRoom(float Width, float Height = 0, TextOverflow Overflow = TextOverflow.ResizeHeight, float Align = 0)
{
    /// <summary>Extra space between lines.</summary>
    public float Spacing { get; init; }

    /// <summary>0 for any number.</summary>
    public int MostLines { get; init; }
}
