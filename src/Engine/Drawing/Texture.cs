namespace Dravo.Engine.Drawing;

/// <summary>
/// A picture outside of the atlas that a widget can show: a view of the 3D world, or pixels made at run time.
/// It costs a draw call of its own. The window gives it its place on the graphics card.
/// </summary>
public sealed class Texture(int width, int height)
{
    private volatile int _edition;

    public int Width => width;

    public int Height => height;

    /// <summary>Red, green, blue, alpha, multiplied by alpha, from the top; null if the graphics card paints it itself.</summary>
    public byte[]? Pixels { get; init; }

    /// <summary>Counts how often the pixels became others.</summary>
    public int Edition => _edition;

    /// <summary>What the graphics card has painted itself, for whoever draws the interface; none while there is nothing.</summary>
    public object? OnCard { get; set; }

    /// <summary>Fetches what the graphics card has painted, from the top; none while nobody paints it.</summary>
    public Func<byte[]>? ReadBack { get; set; }

    /// <summary>The graphics card paints its own textures from the bottom up.</summary>
    public bool IsBottomUp => Pixels is null;

    /// <summary>The pixels are others now. Any thread may say so.</summary>
    public void TellChanged() => Interlocked.Increment(ref _edition);
}
