namespace Dravo.Engine;

/// <summary>The window's drawing area. The desktop program tells it of changes; without a window it has the design size.</summary>
public sealed class Screen
{
    public const int DesignWidth = 1280;
    public const int DesignHeight = 800;

    public int Width { get; private set; } = DesignWidth;

    public int Height { get; private set; } = DesignHeight;

    public Vector2 Size => new(Width, Height);

    public event Action? Resized;

    /// <summary>Raised when the game asks for another window size.</summary>
    public event Action<int, int>? ResolutionWanted;

    /// <summary>Raised when one whole page gives way to another: what the player saw last may fade over it.</summary>
    public event Action? PageTurned;

    public void TurnPage() => PageTurned?.Invoke();

    public void TellSize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width == Width && height == Height)) return;
        (Width, Height) = (width, height);
        Resized?.Invoke();
    }

    public void SetResolution(int width, int height)
    {
        ResolutionWanted?.Invoke(width, height);
        TellSize(width, height);
    }
}
