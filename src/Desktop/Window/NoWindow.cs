namespace Dravo.Desktop.Window;

/// <summary>The system has no display, or can't draw what the game needs.</summary>
/// <param name="reason">In the system's own words.</param>
public sealed class NoWindow(string? reason) : Exception(reason);
