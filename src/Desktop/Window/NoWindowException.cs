namespace Dravo.Desktop.Window;

/// <summary>The system has no display, or its graphics driver is too old.</summary>
public sealed class NoWindowException() : Exception("No window could be opened.");
