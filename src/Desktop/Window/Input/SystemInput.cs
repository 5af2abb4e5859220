using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window.Input;

/// <summary>Tells the game what this system's mouse and keyboard do. Begin it when the window has opened.</summary>
internal sealed class SystemInput
{
    private readonly InputFeed _feed;
    private readonly PolledInput? _polled;

    public SystemInput(PlayerInput input, Action toggleFullScreen)
    {
        _feed = new InputFeed(input, toggleFullScreen);
        if (OperatingSystem.IsLinux()) LinuxInput.Begin(_feed);
        else if (OperatingSystem.IsWindows()) WindowsInput.Begin(_feed);
        else _polled = new PolledInput(_feed);
    }

    /// <summary>Call it each frame.</summary>
    public void Report()
    {
        _polled?.Collect();
        if (OperatingSystem.IsLinux()) LinuxInput.TakeOtherLetters();
        _feed.Follow(GameWindow.Pointer, Raylib.IsWindowFocused());
    }
}
