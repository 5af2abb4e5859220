/*
 * Shares out the room among the items and puts each into its share. The methods for rows, columns,
 * grids, stacks and overlays only work out a share's upper left corner and size; Place then takes
 * off the margin, chooses between filling and the item's own size, and arranges the widget. Shares
 * run downwards with falling y, while Arrange takes the bottom left.
 */
namespace Dravo.Engine.Ui;

/// <summary>Where the items go once their sizes are known. The corner is the upper left one of the room, y up.</summary>
public sealed partial class FlowLayout
{
    private void PlaceRow(Span<Item> items, Vector2 corner, Vector2 room)
    {
        float used = Gaps(items.Length);
        foreach (Item item in items) used += item.OuterWidth;
        // What is left over goes before the first item by the alignment: with 300 of room, 200
        // used and an offset of 0.5, the row starts 50 in. Items too wide for the room make this
        // negative.
        float x = corner.X + (room.X - used) * Align.Offset().X;
        foreach (Item item in items)
        {
            Place(item, new Vector2(x, corner.Y), new Vector2(item.OuterWidth, room.Y), fillsAcross: false, fillsDown: true);
            x += item.OuterWidth + Gap;
        }
    }

    private void PlaceColumn(Span<Item> items, Vector2 corner, Vector2 room)
    {
        float used = Gaps(items.Length);
        foreach (Item item in items) used += item.OuterHeight;
        // The vertical offset counts from the bottom but the corner is at the top, hence one minus
        // it.
        float y = corner.Y - (room.Y - used) * (1 - Align.Offset().Y);
        foreach (Item item in items)
        {
            Place(item, new Vector2(corner.X, y), new Vector2(room.X, item.OuterHeight), fillsAcross: true, fillsDown: false);
            y -= item.OuterHeight + Gap;
        }
    }

    private void PlaceGrid(Span<Item> items, Vector2 corner, Vector2 room)
    {
        int columns = ColumnCount(items.Length);
        bool fills = false;
        float widest = 0;
        foreach (Item item in items)
        {
            fills |= item.Widget.Stretch && item.Widget.FixedWidth is null;
            widest = MathF.Max(widest, item.OuterWidth);
        }
        // One stretching item without a fixed width widens all columns: 320 of room less gaps of
        // 20 gives three cells of 100. Nothing is then left to align across. Otherwise the widest
        // item sets the cell.
        float cell = fills ? (room.X - Gaps(columns)) / columns : widest;
        float x = corner.X + (room.X - cell * columns - Gaps(columns)) * Align.Offset().X;
        float y = corner.Y - (room.Y - GridHeight(items)) * (1 - Align.Offset().Y);
        for (int first = 0; first < items.Length; first += columns)
        {
            float height = RowHeight(items, first, columns);
            // The last row may be short.
            for (int i = first; i < Math.Min(first + columns, items.Length); i++)
            {
                Vector2 at = new Vector2(x + (i - first) * (cell + Gap), y);
                Place(items[i], at, new Vector2(cell, height), fillsAcross: true, fillsDown: true);
            }
            y -= height + Gap;
        }
    }

    private void PlaceStack(Span<Item> items, Vector2 corner, Vector2 room)
    {
        foreach (Item item in items)
        {
            // An item without a place of its own fills both ways; one with a place fills only
            // along the axis that Fill names.
            bool fills = item.Widget.Place is null;
            Place(item, corner, room, fills || item.Widget.Fill == FillAxis.Across, fills || item.Widget.Fill == FillAxis.Down);
        }
    }

    /// <summary>Marks on the whole box, such as a red dot on its corner.</summary>
    private void PlaceOverlays(Vector2 size)
    {
        Vector2 corner = Widget.LocalBottomLeft + new Vector2(0, size.Y);
        for (int i = 0; i < Object.ChildCount; i++)
        {
            SceneObject child = Object.Child(i);
            if (!child.ActiveSelf || child.GetComponent<Widget>() is not { IsOverlay: true } widget) continue;
            // Overlays are measured here, the height from the width, and keep that size.
            float width = widget.NaturalWidth;
            Place(new Item { Widget = widget, Width = width, Height = widget.NaturalHeight(width) }, corner, size, false, false);
        }
    }

    /// <summary>Puts an item into its share: filling it where it stretches, else aligned.</summary>
    private void Place(Item item, Vector2 corner, Vector2 share, bool fillsAcross, bool fillsDown)
    {
        Widget widget = item.Widget;
        Vector2 align = (widget.Place ?? Align).Offset();
        Edges margin = widget.Margin;
        Vector2 room = new Vector2(share.X - margin.Width, share.Y - margin.Height);
        // A fixed size wins over stretching.
        float width = fillsAcross && widget.Stretch && widget.FixedWidth is null ? room.X : item.Width;
        float height = fillsDown && widget.Stretch && widget.FixedHeight is null ? room.Y : item.Height;
        float left = corner.X + margin.Left + (room.X - width) * align.X;
        // With a corner at 100, a top margin of 5, room of 40, a height of 20 and an offset of 1,
        // the bottom is 75 and the top edge 95, right below the margin.
        float bottom = corner.Y - margin.Top - room.Y + (room.Y - height) * align.Y;
        widget.Arrange(left, bottom, width, height);
    }
}
