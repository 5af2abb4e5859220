namespace Dravo.Engine.Drawing;

/// <summary>
/// A picture outside of the atlas that a widget can show: a view of the 3D world, pixels made at run time, or a file, whose pixels are in memory only
/// until the graphics card has them. It costs a draw call of its own. The window gives it its place on the graphics card.
/// </summary>
public sealed class Texture(int width, int height) : ILeftover
{
    private Task<BriefMemory?>? _read;
    private volatile int _edition;

    public int Width => width;

    public int Height => height;

    /// <summary>Red, green, blue, alpha, multiplied by alpha, from the top, if it was made at run time.</summary>
    public byte[]? Pixels { get; init; }

    /// <summary>Reads such pixels from a file, as often as they are wanted; any thread may call it.</summary>
    public Func<BriefMemory?>? Source { private get; init; }

    /// <summary>Counts how often the pixels became others.</summary>
    public int Edition => _edition;

    /// <summary>What the graphics card has of it, for whoever draws the interface; none while there is nothing.</summary>
    public IDisposable? OnCard { get; set; }

    /// <summary>Fetches what the graphics card has painted, from the top; none while nobody paints it.</summary>
    public Func<byte[]>? ReadBack { get; set; }

    /// <summary>The graphics card paints its own textures from the bottom up.</summary>
    public bool IsBottomUp => Pixels is null && Source is null;

    public bool IsReading => OnCard is null && _read is { IsCompleted: false };

    long ILeftover.Bytes => OnCard is null && _read is not { IsCompleted: true } ? 0 : width * height * 4L;

    /// <summary>Has the file read beside the game, unless its pixels are there.</summary>
    /// <returns>Whether that was necessary.</returns>
    public bool Read()
    {
        if (Source is null || OnCard is not null || _read is not null) return false;
        _read = Task.Run(Source);
        return true;
    }

    /// <summary>Brings it to the graphics card, unless it is there or still being read.</summary>
    /// <param name="waits">Until it was read.</param>
    public void Upload(Func<ReadOnlySpan<byte>, IDisposable> toCard, bool waits)
    {
        if (OnCard is not null) return;
        if (Pixels is not null) OnCard = toCard(Pixels);
        Read();
        if (_read is null || !(waits || _read.IsCompleted) || _read.Result is not { } pixels) return;
        OnCard = toCard(pixels.Bytes);
        pixels.Dispose();
        _read = null;
    }

    public void Drop()
    {
        OnCard?.Dispose();
        _read?.ContinueWith(static read => read.Result?.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        (OnCard, _read) = (null, null);
    }

    /// <summary>The pixels are others now. Any thread may say so.</summary>
    public void TellChanged() => Interlocked.Increment(ref _edition);
}
