/*
 * Breaks items into rows of limited width, for measuring and for placing. Both passes find their
 * rows through EndOfRow, so the height reserved matches the rows placed. Item widths and heights
 * must be set before either pass.
 */
namespace Dravo.Engine.Ui;

/// <summary>Rows of as many items as there is room for.</summary>
public sealed partial class FlowLayout
{
    private float WrappedHeight(Span<Item> items, float room)
    {
        float sum = 0;
        int rows = 0;
        for (int first = 0; first < items.Length; rows++)
        {
            int end = EndOfRow(items, first, room, out _);
            sum += RowHeight(items, first, end - first);
            first = end;
        }
        return sum + Gaps(rows);
    }

    private void PlaceWrapped(Span<Item> items, Vector2 corner, Vector2 room)
    {
        // Y points up from the upper left corner, so 40 of spare height lowers the first row by 0
        // for a top pivot and by 20 for a centred one.
        float y = corner.Y - (room.Y - WrappedHeight(items, room.X)) * (1 - Align.Offset().Y);
        for (int first = 0; first < items.Length;)
        {
            int end = EndOfRow(items, first, room.X, out float width);
            float height = RowHeight(items, first, end - first);
            float x = corner.X + (room.X - width) * Align.Offset().X;
            foreach (Item item in items[first..end])
            {
                Place(item, new Vector2(x, y), new Vector2(item.OuterWidth, height), fillsAcross: false, fillsDown: true);
                x += item.OuterWidth + Gap;
            }
            y -= height + Gap;
            first = end;
        }
    }

    /// <summary>The first item that no longer fits; a row holds at least one.</summary>
    private int EndOfRow(Span<Item> items, int first, float room, out float width)
    {
        // Taking the first item whatever its width keeps the callers' loops advancing. Widths 50,
        // 60 and 40 with gap 12 in a room of 125 give 122 for two; the third would need 174.
        width = items[first].OuterWidth;
        int end = first + 1;
        for (; end < items.Length && width + Gap + items[end].OuterWidth <= room; end++) width += Gap + items[end].OuterWidth;
        return end;
    }
}
