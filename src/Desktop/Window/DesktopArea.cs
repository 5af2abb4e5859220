namespace Dravo.Desktop.Window;

/// <summary>A place on the desktop, in the system's units.</summary>
public readonly record struct DesktopArea(int X, int Y, int Width, int Height)
{
    // At 100 %: the window's own title above it, and the bar that most systems have at an edge of the screen.
    private const int TitleHeight = 40;
    private const int BarHeight = 56;

    public bool Holds(DesktopArea other) =>
        other.X >= X && other.Y >= Y && other.X + other.Width <= X + Width && other.Y + other.Height <= Y + Height;

    public bool HasMiddleOf(DesktopArea other) => Holds(new DesktopArea(other.X + (other.Width / 2), other.Y + (other.Height / 2), 1, 1));

    /// <summary>The middle of this screen for a window of that size, which is cut down where it has no room between title and bar.</summary>
    /// <param name="density">How large the system draws its own bars.</param>
    public DesktopArea PlaceFor(int width, int height, float density)
    {
        (int title, int bar) = ((int)(TitleHeight * density), (int)(BarHeight * density));
        (width, height) = (Math.Min(width, Width), Math.Min(height, Height - title - bar));
        return new DesktopArea(X + ((Width - width) / 2), Y + title + ((Height - title - bar - height) / 2), width, height);
    }
}
