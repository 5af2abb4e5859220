/*
 * Places widgets in cells: a column is as wide as its widest widget, a row as high as its highest.
 * Both layouts measure with MeasureCells, add up with SumBefore, resize the parent if asked, and
 * only then read its corners, since the start depends on its final size. Y grows upwards, so rows
 * go down by subtraction. As a component it lays out its own children on Reposition; the lists
 * call the static TableLayout directly.
 */
namespace Dravo.Client;

/// <summary>The two ways in which the widget library places many widgets: as a table, and in a row or column.</summary>
public sealed class UIGridEx : Component
{
    [Layout] public Pivot m_align = Pivot.Center;
    [Layout] public int x_padding = 25;
    [Layout] public int y_padding = 25;
    /// <summary>
    /// Below 1, all widgets stand in one row.
    /// </summary>
    [Layout] public int m_columns;

    /// <summary>The grid only works when it is asked to.</summary>
    protected override void OnStarted() => Enabled = false;

    public void Reposition() => ResetPosition();

    public bool NeedRedo() => false;

    public static void TableLayout(Widget parent, IReadOnlyList<Widget> ws, int columns, int x_padding, int y_padding, Pivot align) =>
        TableLayout(parent, ws, columns, x_padding, y_padding, align, false);

    public static void TableLayout(
        Widget? parent, IReadOnlyList<Widget> ws, int columns, int x_padding, int y_padding, Pivot align, bool adjustParentSize)
    {
        // Capped at the number of widgets, so that two widgets in a table of five columns are
        // aligned as a block of two.
        columns = columns < 1 ? ws.Count : Math.Min(columns, ws.Count);
        // Only an empty list gets here; leaving now also avoids a division by zero below.
        if (columns == 0)
        {
            if (adjustParentSize && parent is not null) (parent.Width, parent.Height) = (0, 0);
            return;
        }
        if (parent is null) return;
        // Rounds up: 7 widgets in 3 columns give (7 + 2) / 3 = 3 rows.
        int rows = (ws.Count + columns - 1) / columns;
        (float[] widths, float[] heights) = MeasureCells(ws, columns, rows, isScaled: true);
        // SumBefore adds a padding after the last cell too, so one is taken off: two columns of
        // 100 with padding 10 give 220 - 10 = 210.
        Vector2 total = new Vector2(SumBefore(widths, columns, x_padding) - x_padding, SumBefore(heights, rows, y_padding) - y_padding);
        if (adjustParentSize) (parent.Width, parent.Height) = ((int)MathF.Ceiling(total.X), (int)MathF.Ceiling(total.Y));

        Vector3[] corners = parent.LocalCorners;
        Vector3 scale = parent.Object.LocalScale;
        Vector2 offset = align.Offset();
        // The offset shares out the free space: with 300 for a table of 210, an offset of 0.5
        // starts 45 from the left edge.
        float startX = MathF.Truncate(offset.X * (parent.Width * scale.X - total.X) + corners[0].X);
        float y = MathF.Truncate((offset.Y - 1) * (parent.Height * scale.Y - total.Y) + corners[1].Y);
        for (int row = 0; row < rows; row++)
        {
            float x = startX;
            for (int column = 0; column < columns && row * columns + column < ws.Count; column++)
            {
                PlaceInCell(ws[row * columns + column], x, y, widths[column], heights[row]);
                x += widths[column] + x_padding;
            }
            y -= heights[row] + y_padding;
        }
    }

    /// <summary>
    /// Unlike the table, this ignores the widgets' scale, keeps a margin and aligns each widget
    /// inside its cell too.
    /// </summary>
    public static void RowLayout(
        Widget parent, IReadOnlyList<Widget> ws, bool horizontal, int padding, int margin, Pivot align, bool adjustParentSize)
    {
        if (ws.Count == 0 && horizontal) return;
        int columns = horizontal ? ws.Count : 1;
        int rows = horizontal ? 1 : ws.Count;
        (float[] widths, float[] heights) = MeasureCells(ws, columns, rows, isScaled: false);
        Vector2 total = new Vector2(SumBefore(widths, columns, padding) - padding, SumBefore(heights, rows, padding) - padding);
        if (adjustParentSize) (parent.Width, parent.Height) = ((int)MathF.Ceiling(total.X), (int)MathF.Ceiling(total.Y));

        Vector3[] corners = parent.LocalCorners;
        Vector2 offset = align.Offset();
        float startX = MathF.Truncate(corners[0].X + offset.X * (parent.Width - total.X - 2 * margin) + margin);
        // Offset 1 starts one margin below the top edge; offset 0 ends one margin above the
        // bottom.
        float y = MathF.Truncate(corners[1].Y + (offset.Y - 1) * (parent.Height - total.Y - 2 * margin) - margin);
        for (int i = 0; i < ws.Count; i++)
        {
            int column = horizontal ? i : 0;
            int row = horizontal ? 0 : i;
            float x = startX + (horizontal ? SumBefore(widths, column, padding) : 0);
            float top = y - (horizontal ? 0 : SumBefore(heights, row, padding));
            (int w, int h) = (ws[i].Width, ws[i].Height);
            // SetRect gets the lower edge, hence the last - h.
            ws[i].SetRect(x + offset.X * (widths[column] - w), top + (offset.Y - 1) * (heights[row] - h) - h, w, h);
        }
    }

    private void ResetPosition()
    {
        if (Object.GetComponent<Widget>() is not { } container) return;
        List<Widget> elements = [];
        // Inactive children are left out and leave no gap.
        foreach (SceneObject child in Object.Children)
            if (child.ActiveSelf && child.GetComponent<Widget>() is { } widget) elements.Add(widget);
        TableLayout(container, elements, m_columns, x_padding, y_padding, m_align);
    }

    /// <summary>Own arrays for each table: to read a size may lay out another one first.</summary>
    private static (float[] Widths, float[] Heights) MeasureCells(IReadOnlyList<Widget> ws, int columns, int rows, bool isScaled)
    {
        float[] widths = new float[columns];
        float[] heights = new float[rows];
        for (int i = 0; i < ws.Count; i++)
        {
            Vector3 scale = isScaled ? ws[i].Object.LocalScale : Vector3.One;
            // Cells fill row by row: index 5 in 3 columns is column 2, row 1.
            int column = i % columns, row = i / columns;
            widths[column] = MathF.Max(widths[column], ws[i].Width * scale.X);
            heights[row] = MathF.Max(heights[row], ws[i].Height * scale.Y);
        }
        return (widths, heights);
    }

    /// <summary>
    /// Distance from the first cell to the one at index, paddings included; 0 for index 0.
    /// </summary>
    private static float SumBefore(float[] sizes, int index, int padding)
    {
        float sum = 0;
        for (int i = 0; i < index; i++) sum += sizes[i] + padding;
        return sum;
    }

    /// <summary>
    /// Centres the widget whatever the table's alignment.
    /// </summary>
    private static void PlaceInCell(Widget widget, float x, float y, float cellWidth, float cellHeight)
    {
        Vector3 scale = widget.Object.LocalScale;
        float width = widget.Width * scale.X, height = widget.Height * scale.Y;
        Vector2 pivot = widget.Pivot.Offset();
        float left = x + (cellWidth - width) / 2;
        float top = y - (cellHeight - height) / 2;
        // The position is that of the pivot, not of a corner: a widget 60 wide in a cell of 100
        // has its left edge at 20, and a pivot in its middle goes to 50.
        widget.Object.LocalPosition = new Vector3(
            MathF.Round(left + pivot.X * width), MathF.Round(top - height + pivot.Y * height), widget.Object.LocalPosition.Z);
    }
}
