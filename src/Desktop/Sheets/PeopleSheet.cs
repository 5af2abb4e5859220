/*
 * Draws people in a grid, spread over two sheets that share Of and Draw and differ only in which
 * half of the names they pass.
 */
using Dravo.Engine;
using Dravo.Engine.Reading;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;

namespace Dravo.Desktop.Sheets;

/// <summary>Everybody as a portrait and as a standing figure, in two halves: no picture has room for more sprites.</summary>
public static class PeopleSheet
{
    private const int Columns = 12;
    private const int CellWidth = 150;
    private const int CellHeight = 334;

    /// <summary>
    /// Both sheets cut at Length / 2, so nobody is lost or doubled while the order of names stays
    /// the same. Of 25 people, 12 stand here and 13 on the other sheet.
    /// </summary>
    [Shot("people")]
    public static Sheet Take() => Of(Everybody[..(Everybody.Length / 2)]);

    [Shot("people-more")]
    public static Sheet TakeOthers() => Of(Everybody[(Everybody.Length / 2)..]);

    private static string[] Everybody => [.. JsonFile.ReadFolder<PersonDescription>(ContentFolder.At("people")).Keys];

    private static Sheet Of(string[] people)
    {
        int height = (people.Length + Columns - 1) / Columns * CellHeight + 24;
        return new Sheet(Columns * CellWidth + 40, height, kit => Draw(kit, people));
    }

    private static void Draw(StyleKit kit, string[] people)
    {
        for (int i = 0; i < people.Length; i++)
        {
            float x = 20 + i % Columns * CellWidth;
            float y = 16 + i / Columns * CellHeight;
            Sprite standing = kit.Canvas.Find(people[i] + ".standing");
            const float scale = 0.62f;
            kit.Canvas.Draw(standing, Box.Around(x + CellWidth / 2, y + 204, standing.Width * scale, standing.Height * scale));
            // Drawn after the standing figure, so the portrait covers it where they meet. Each
            // person needs two sprites, one under the plain name and one ending in ".standing".
            kit.Canvas.Draw(kit.Canvas.Find(people[i]), new Box(x + 27, y + 6, 96, 96));
            kit.Canvas.Write(people[i], x + CellWidth / 2, y + 324, TextRole.Small, 0.5f);
        }
    }
}
