using Dravo.Desktop.Window;

namespace Dravo.Tests.Desktop;

/// <summary>The first window, and one from a screen that isn't there any more, lies whole between the bars of the system.</summary>
public sealed class DesktopAreaTests
{
    [Theory]
    [InlineData(0, 0, 1920, 1080, 1f, 1280, 800, "320 132 1280 800")] // has room
    [InlineData(0, 0, 1366, 768, 1f, 1280, 800, "43 40 1280 672")]
    [InlineData(0, 0, 1920, 1080, 1.5f, 1920, 1200, "0 60 1920 936")]
    [InlineData(1920, 200, 1280, 1024, 1f, 2560, 1400, "1920 240 1280 928")] // a second screen
    public void A_window_lies_whole_on_its_screen(int x, int y, int wide, int high, float density, int width, int height, string expected)
    {
        DesktopArea screen = new(x, y, wide, high);

        DesktopArea place = screen.PlaceFor(width, height, density);

        Assert.Equal(expected, $"{place.X} {place.Y} {place.Width} {place.Height}");
        Assert.True(screen.Holds(place) && screen.HasMiddleOf(place));
    }
}
