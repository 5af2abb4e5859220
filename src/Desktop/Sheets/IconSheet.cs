/*
 * Lays out a contact sheet of things and commands, each in its own grid. Take reads the names and
 * fixes the sheet's height before drawing; its callback then passes the same names and dividing
 * line to Draw, so size and layout agree.
 */
using Dravo.Engine;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Desktop.Sheets;

/// <summary>All things and commands with their names.</summary>
public static class IconSheet
{
    private const int Columns = 13;
    private const int CellWidth = 94;
    private const int CellHeight = 92;
    private const int CommandColumns = 16;
    private const int CommandHeight = 62;

    [Shot("icons")]
    public static Sheet Take()
    {
        string[] things = [.. ThingDescription.ReadAll(ContentFolder.At("icons")).Keys];
        // Adding Columns - 1 rounds the row count up: 14 things give 26 / 13 = 2 rows, so the
        // things end at 60 + 2 * 92 = 244.
        int thingsBottom = 60 + (things.Length + Columns - 1) / Columns * CellHeight;
        int commandRows = (CommandPainter.All.Length + CommandColumns - 1) / CommandColumns;
        int height = thingsBottom + 66 + commandRows * CommandHeight;
        return new Sheet(Columns * CellWidth + 58, height, kit => Draw(kit, things, thingsBottom));
    }

    private static void Draw(StyleKit kit, string[] things, int thingsBottom)
    {
        kit.Canvas.Write($"{things.Length} things", 29, 42, TextRole.Heading);
        for (int i = 0; i < things.Length; i++)
        {
            float x = 29 + (i % Columns + 0.5f) * CellWidth;
            float y = 96 + i / Columns * CellHeight;
            kit.Symbols.Draw(things[i], x, y, 62);
            kit.Canvas.Write(things[i], x, y + 44, TextRole.Small with { Size = 11, Colour = Palette.Muted }, 0.5f);
        }

        kit.Canvas.Write($"{CommandPainter.All.Length} commands", 29, thingsBottom + 38, TextRole.Heading);
        // The commands share the 1222 pixels of the things' grid. The cast keeps the step at
        // 76.375; whole-number division would give 76 and lose 6 pixels over 16 columns.
        float step = Columns * CellWidth / (float)CommandColumns;
        for (int i = 0; i < CommandPainter.All.Length; i++)
        {
            float x = 29 + (i % CommandColumns + 0.5f) * step;
            float y = thingsBottom + 78 + i / CommandColumns * CommandHeight;
            kit.Symbols.Draw(CommandPainter.All[i], x - 12, y, 36);
            kit.Symbols.Draw(CommandPainter.All[i], x + 20, y + 6, 18, SymbolStyle.Of(SKColors.LightSkyBlue));
        }
    }
}
