/*
 * Lays out the portraits found in the content folder in a grid, each as a card, a hero frame and a
 * circle above its file name. Take settles the names and the size of the sheet, and Draw fills it
 * once the sheet hands over a kit.
 */
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;

namespace Dravo.Desktop.Sheets;

/// <summary>Everybody's portrait in the sizes in which the game shows it. The smallest must still tell who it is.</summary>
public static class PortraitSheet
{
    private const int Columns = 12;
    private const int CellWidth = 150;
    private const int CellHeight = 214;

    [Shot("people")]
    public static Sheet Take()
    {
        string[] people = [.. Directory.EnumerateFiles(ContentFolder.At("portraits"), "*.webp").Select(Path.GetFileNameWithoutExtension)
            .OfType<string>().Order(StringComparer.Ordinal)];
        // Rounds the rows up, so 13 portraits give (13 + 11) / 12 = 2 rows and a height of 2 * 214
        // + 24 = 452.
        return new Sheet(Columns * CellWidth + 40, (people.Length + Columns - 1) / Columns * CellHeight + 24, kit => Draw(kit, people));
    }

    private static void Draw(StyleKit kit, string[] people)
    {
        for (int i = 0; i < people.Length; i++)
        {
            float x = 20 + i % Columns * CellWidth;
            float y = 16 + i / Columns * CellHeight;
            kit.Canvas.Draw(kit.Canvas.Find(people[i] + ".card"), new Box(x, y, 104, 119));
            kit.Canvas.Draw(kit.Sprites.Find(people[i], FrameShape.Hero)!, new Box(x, y + 124, 60, 60));
            kit.Canvas.Draw(kit.Sprites.Find(people[i], FrameShape.Circle)!, new Box(x + 64, y + 124, 40, 40));
            kit.Canvas.Write(people[i], x + CellWidth / 2, y + 196, TextRole.Small, 0.5f);
        }
    }
}
