using Dravo.Client;
using Dravo.Desktop.Drawing;
using Dravo.Engine;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;

namespace Dravo.Desktop.Shots;

/// <summary>Takes a picture of a screen as the window would show it.</summary>
public static class ScreenShot
{
    public static void Take(string name, string path, DrawingBoard board, InterfaceRenderer renderer, int width, int height)
    {
        using var world = new World(new GameClock(isManual: true));
        world.Screen.TellSize(width, height);
        SceneObject desktop = DesktopScene.Create();
        Templates.Create(name, desktop);
        world.Run(1);
        UiRoot.Current!.Draw(board);
        PictureFile.Save(board, renderer, width, height, path);
    }
}
