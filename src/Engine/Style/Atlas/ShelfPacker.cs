namespace Dravo.Engine.Style;

/// <summary>
/// Places boxes in rows from the top. Close to the best possible result when the boxes arrive sorted by height,
/// and good enough for glyphs, which all have similar heights.
/// </summary>
public sealed class ShelfPacker(int width, int height)
{
    private int _x;
    private int _y;
    private int _rowHeight;

    /// <summary>What is placed from now on lies below so many rows.</summary>
    public int FullRows => _y;

    /// <summary>To come back to this state later.</summary>
    public ShelfPacker Copy() => (ShelfPacker)MemberwiseClone();

    /// <summary>Finds a free place; false if the page is full.</summary>
    public bool TryPlace(int boxWidth, int boxHeight, out int left, out int top)
    {
        if (_x + boxWidth > width)
        {
            _x = 0;
            _y += _rowHeight;
            _rowHeight = 0;
        }
        left = _x;
        top = _y;
        if (boxWidth > width || _y + boxHeight > height)
        {
            return false;
        }
        _x += boxWidth;
        _rowHeight = Math.Max(_rowHeight, boxHeight);
        return true;
    }
}
