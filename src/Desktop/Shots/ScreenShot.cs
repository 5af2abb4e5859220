/*
 * Opens one screen in a fresh world with a manual clock, runs that world for a moment and saves
 * what the UI root draws, while errors logged on the way go to the error stream.
 */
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
        Log.Written += Complain;
        var world = new World(new GameClock(isManual: true));
        world.Screen.TellSize(width, height);
        using var client = new ClientHost(world);
        LocalizationMgr.Start();
        world.Run(0.1f);
        UIMgr.instance.ShowUI(name);
        world.Run(1);
        UiRoot.Current!.Draw(board);
        PictureFile.Save(board, renderer, width, height, path);
        Log.Written -= Complain;
    }

    private static void Complain(string text, string stackTrace, LogLevel level)
    {
        // Lower levels are dropped here, so the error stream carries only errors and exceptions,
        // each with its stack trace.
        if (level is LogLevel.Error or LogLevel.Exception) Console.Error.WriteLine($"{text}\n{stackTrace}");
    }
}
