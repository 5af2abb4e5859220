using System.Reflection;
using Dravo.Desktop.Drawing;
using Dravo.Desktop.Window;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;

namespace Dravo.Desktop.Shots;

/// <summary>Takes the pictures that were asked for, each under its name.</summary>
public static class ShotTaker
{
    public static int Run(ShotOrder order)
    {
        SortedDictionary<string, MethodInfo> shots = ShotBook.Collect(typeof(ShotTaker).Assembly, typeof(Dravo.Client.GlobalManager).Assembly);
        Engine.Ui.UiTemplates.Add(typeof(Dravo.Client.GlobalManager).Assembly);
        string[] unknown = [.. order.Names.Where(name => !shots.ContainsKey(name) && !Engine.Ui.UiTemplates.Has(name))];
        if (unknown.Length > 0)
        {
            Console.Error.WriteLine($"There is no shot {string.Join(", ", unknown)}. There are: {string.Join(", ", shots.Keys)}");
            return 2;
        }
        Directory.CreateDirectory(order.Folder);
        using var window = new GameWindow(order.Width, order.Height);
        float scale = GameWindow.Scale;
        using var board = new DrawingBoard(scale);
        using var renderer = new InterfaceRenderer();
        foreach (string name in order.Names.Count > 0 ? order.Names : [.. shots.Keys])
        {
            if (!shots.ContainsKey(name))
            {
                ScreenShot.Take(name, Path.Combine(order.Folder, $"{name}.png"), board, renderer, order.Width, order.Height);
                continue;
            }
            object shot = shots[name].Invoke(null, null)!;
            if (shot is WorldShot world)
            {
                world.Save(Path.Combine(order.Folder, $"{name}.png"));
                continue;
            }
            var sheet = (Sheet)shot;
            board.Arrange(() => sheet.DrawOnVelvet(board.Kit));
            string path = Path.Combine(order.Folder, $"{name}.png");
            PictureFile.Save(board, renderer, (int)(sheet.Width * scale), (int)(sheet.Height * scale), path);
            Console.WriteLine($"{path}  {renderer.DrawCalls} draw calls, {board.List.Count / 4} rectangles");
        }
        return 0;
    }
}
