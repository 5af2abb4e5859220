/*
 * Sizes and places the child widgets of a container in one of five flows. Measuring and arranging
 * both begin with Gather, which refills one shared item list with natural widths; SetWidths then
 * fits these to the room, and SetHeights asks each widget for the height that follows from its
 * width. Arrange repeats these steps with the actual size before it places anything. A span of the
 * list holds only until the next Gather.
 */
using System.Runtime.InteropServices;

namespace Dravo.Engine.Ui;

public enum Flow
{
    Stack,
    Row,
    Column,
    Grid,

    /// <summary>Rows of as many as there is room for.</summary>
    Wrap,
}

/// <summary>Stands widgets in rows, a column or a grid, or lays them over each other.</summary>
public sealed partial class FlowLayout : Layouter
{
    private readonly List<Item> _items = [];

    [Layout] public Flow Flow { get; set; }

    [Layout] public float Gap { get; set; } = 12;

    /// <summary>Comes on top of the room that the widget's look needs for its frame.</summary>
    [Layout] public Edges Padding { get; set; }

    /// <summary>Where the content stands when there is more room than it needs.</summary>
    [Layout] public Pivot Align { get; set; } = Pivot.Center;

    /// <summary>Columns of a grid.</summary>
    [Layout] public int Columns { get; set; } = 1;

    private Edges Inside => Padding + (Widget.Skin?.Padding ?? default);

    /// <summary>
    /// A struct, so loops that change an item must take it by ref; a plain foreach works on copies.
    /// Height stays zero until SetHeights.
    /// </summary>
    private struct Item
    {
        public Widget Widget;
        public float Width;
        public float Height;
        public readonly float OuterWidth => Width + Widget.Margin.Width;
        public readonly float OuterHeight => Height + Widget.Margin.Height;
    }

    internal override float MeasureWidth()
    {
        Span<Item> items = Gather();
        float widest = 0;
        float sum = 0;
        foreach (Item item in items)
        {
            widest = MathF.Max(widest, item.OuterWidth);
            sum += item.OuterWidth;
        }
        // A wrapping flow asks for the width of a single row and breaks only when given less. For
        // widths 100 and 50 with gap 12 a row asks for 162, a stack for 100.
        float width = Flow switch
        {
            Flow.Row or Flow.Wrap => sum + Gaps(items.Length),
            Flow.Grid => widest * ColumnCount(items.Length) + Gaps(ColumnCount(items.Length)),
            _ => widest,
        };
        return width + Inside.Width;
    }

    internal override float MeasureHeight(float width)
    {
        Span<Item> items = Gather();
        SetWidths(items, width - Inside.Width);
        return SetHeights(items, width - Inside.Width) + Inside.Height;
    }

    internal override void Arrange()
    {
        Span<Item> items = Gather();
        Vector2 size = Widget.ActualSize;
        Edges inside = Inside;
        Vector2 room = new Vector2(size.X - inside.Width, size.Y - inside.Height);
        SetWidths(items, room.X);
        float height = SetHeights(items, room.X);
        // Only a column shares out spare or missing height. This must follow SetHeights, whose
        // natural heights it adjusts.
        if (Flow == Flow.Column) ShareHeight(items, room.Y - height);
        Vector2 corner = Widget.LocalBottomLeft + new Vector2(inside.Left, size.Y - inside.Top);
        // Children may gather their own items, never these: the list belongs to this container.
        switch (Flow)
        {
            case Flow.Row: PlaceRow(items, corner, room); break;
            case Flow.Column: PlaceColumn(items, corner, room); break;
            case Flow.Grid: PlaceGrid(items, corner, room); break;
            case Flow.Wrap: PlaceWrapped(items, corner, room); break;
            default: PlaceStack(items, corner, room); break;
        }
        // Overlays were left out by Gather and get the full size, without the padding taken off.
        PlaceOverlays(size);
        // Clears the dirty mark and stores the structure version; otherwise Layouts would arrange
        // this container again at every update.
        MarkArranged();
    }

    private float Gaps(int count) => Gap * Math.Max(0, count - 1);

    /// <summary>
    /// At least 1 even without items, so it can be divided by. 4 columns for 2 items become 2,
    /// which then share the whole width.
    /// </summary>
    private int ColumnCount(int items) => Math.Clamp(Columns, 1, Math.Max(1, items));

    private Span<Item> Gather()
    {
        _items.Clear();
        IReadOnlyList<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            SceneObject child = children[i];
            // Children without a widget, and free or overlay widgets, take no part in the flow.
            if (!child.ActiveSelf || child.IsDestroyed || child.GetComponent<Widget>() is not { IsFree: false, IsOverlay: false } widget) continue;
            _items.Add(new Item { Widget = widget, Width = widget.NaturalWidth });
        }
        return CollectionsMarshal.AsSpan(_items);
    }

    private void SetWidths(Span<Item> items, float room)
    {
        if (Flow == Flow.Row)
        {
            ShareWidth(items, room);
            return;
        }
        int columns = Flow == Flow.Grid ? ColumnCount(items.Length) : 1;
        // Outside a grid the cell is the whole room. A grid of 3 columns in 324 with gap 12 gets
        // cells of (324 - 24) / 3 = 100.
        float cell = (room - Gaps(columns)) / columns;
        foreach (ref Item item in items)
        {
            Widget widget = item.Widget;
            float most = cell - widget.Margin.Width;
            // A fixed width wins over stretching. In a stack, a widget with a Place fills only
            // when its Fill is Across.
            bool fills = widget.Stretch && widget.FixedWidth is null && (Flow != Flow.Stack || widget.Place is null || widget.Fill == FillAxis.Across);
            if (fills) item.Width = most;
            else if (widget.ShrinksAcross) item.Width = MathF.Min(item.Width, most);
        }
    }

    /// <summary>Rest goes to those that grow; what is missing is taken from those that can give way.</summary>
    private void ShareWidth(Span<Item> items, float room)
    {
        float rest = room - Gaps(items.Length);
        float grow = 0;
        float yielding = 0;
        foreach (Item item in items)
        {
            rest -= item.OuterWidth;
            grow += item.Widget.Grow;
            // Margins do not shrink, so only the bare width counts as yielding.
            if (item.Widget.ShrinksAcross) yielding += item.Width;
        }
        if (rest < 0) rest += WrapTexts(items, -rest, ref yielding);
        if (rest < 0 && yielding > 0)
        {
            // With 30 missing and 120 yielding, the yielding widths are multiplied by 0.75. When
            // more is missing than can yield, they stop at zero.
            float share = MathF.Max(0, 1 + rest / yielding);
            foreach (ref Item item in items)
                if (item.Widget.ShrinksAcross) item.Width *= share;
        }
        else if (rest > 0 && grow > 0)
        {
            // 60 to spare between Grow 1 and Grow 2 adds 20 and 40.
            foreach (ref Item item in items) item.Width += rest * item.Widget.Grow / grow;
        }
    }

    /// <summary>A sentence beside a button takes more lines before the button's letters shrink.</summary>
    /// <returns>How much room that brings.</returns>
    private static float WrapTexts(Span<Item> items, float missing, ref float yielding)
    {
        const float most = 0.6f;
        float wrapping = 0;
        bool hasButton = false;
        foreach (Item item in items)
        {
            if (item.Widget.WrapsAcross) wrapping += item.Width;
            else if (item.Widget.Object.GetComponent<Button>() is not null) hasButton = true;
        }
        if (wrapping <= 0 || !hasButton) return 0;
        // Texts give up at most 60 percent. With 150 missing and 200 of text, 120 is taken, the
        // texts keep 0.4 of their width, and the last 30 is left to the general shrinking.
        float taken = MathF.Min(missing, wrapping * most);
        foreach (ref Item item in items)
            if (item.Widget.WrapsAcross) item.Width *= 1 - taken / wrapping;
        // The caller divides by this sum next, so it has to reflect the widths already cut.
        yielding -= taken;
        return taken;
    }

    /// <summary>Finds the heights that follow from the widths; returns that of the whole content.</summary>
    private float SetHeights(Span<Item> items, float room)
    {
        float sum = 0;
        float highest = 0;
        foreach (ref Item item in items)
        {
            item.Height = item.Widget.NaturalHeight(item.Width);
            sum += item.OuterHeight;
            highest = MathF.Max(highest, item.OuterHeight);
        }
        return Flow switch
        {
            Flow.Column => sum + Gaps(items.Length),
            Flow.Grid => GridHeight(items),
            Flow.Wrap => WrappedHeight(items, room),
            _ => highest,
        };
    }

    private float GridHeight(Span<Item> items)
    {
        int columns = ColumnCount(items.Length);
        float sum = 0;
        for (int first = 0; first < items.Length; first += columns) sum += RowHeight(items, first, columns);
        // Rounds up to whole rows: 7 items in 3 columns make 3 rows and 2 gaps.
        return sum + Gaps((items.Length + columns - 1) / columns);
    }

    private static float RowHeight(Span<Item> items, int first, int columns)
    {
        float highest = 0;
        foreach (Item item in items.Slice(first, Math.Min(columns, items.Length - first)))
            highest = MathF.Max(highest, item.OuterHeight);
        return highest;
    }

    /// <summary>Widgets that grow also give way when the column is too high: a scrolled list keeps the buttons below it in view.</summary>
    private static void ShareHeight(Span<Item> items, float rest)
    {
        float grow = 0;
        float growing = 0;
        foreach (Item item in items)
        {
            // The second loop repeats this test, so that the shares add up to 1 and fixed heights
            // are left alone.
            if (item.Widget.Grow <= 0 || item.Widget.FixedHeight is not null) continue;
            grow += item.Widget.Grow;
            growing += item.Height;
        }
        if (grow == 0) return;
        foreach (ref Item item in items)
        {
            if (item.Widget.Grow <= 0 || item.Widget.FixedHeight is not null) continue;
            // Spare height goes by Grow, missing height by current height: with a rest of -60,
            // heights 200 and 100 lose 40 and 20.
            float share = rest > 0 ? item.Widget.Grow / grow : growing > 0 ? item.Height / growing : 0;
            item.Height = MathF.Max(0, item.Height + rest * share);
        }
    }
}
