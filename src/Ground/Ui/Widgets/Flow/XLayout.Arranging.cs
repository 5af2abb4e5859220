/*
 * Measures the children, derives the layout's own size from them and then sets them in a row or
 * column. __Layout does this recursively, so an inner layout has its final size before the outer
 * one measures it. Layout wraps it for the outermost call and adjusts depths once for the whole
 * tree. Limits and alignment come from the style through Rules.
 */
namespace Dravo.Client;

/// <summary>Sizes from the inside out, then places.</summary>
public sealed partial class XLayout
{
    /// <summary>What one arranging asks the style for, read once.</summary>
    private readonly record struct Rules(Pivot Align, int FontSize, string Overflow, bool AutoSize, bool Stretches, Vector2 Min, Vector2 Max);

    public void Layout()
    {
        __Layout();
        UIMgr.AdjustDepthRecursive(Object, true, 0);
    }

    /// <summary>
    /// The same for what scrolls: the layout takes the size of its content with the gaps, which it leaves out otherwise.
    /// The ends would be out of reach.
    /// </summary>
    public void LayoutToScroll()
    {
        Layout();
        // The second pass repeats the placing, this time letting the parent's size follow.
        UIGridEx.RowLayout(this, m_children, m_dir == Direction.Horizontal, padding, margin, align, adjustParentSize: true);
    }

    public void __Layout()
    {
        // Children destroyed since the last arranging would otherwise still be measured and
        // placed.
        m_children.RemoveAll(static child => !child.IsAlive());
        Rules rules = new Rules(align, font_size, overflow, auto_adjust_size, adjust_widget, min_size, max_size);
        Vector2 content = Vector2.Zero;
        foreach (Widget child in m_children)
        {
            if (child is XLayout layout) layout.__Layout();
            else if (child is Label label) Prepare(label, rules);
            // Limits each child first, then adds lengths along the direction and keeps the largest
            // across it: 100x20 and 50x30 in a row make 150x30.
            if (rules.AutoSize)
            {
                if (child.Width > rules.Max.X) child.Width = (int)rules.Max.X;
                if (child.Height > rules.Max.Y) child.Height = (int)rules.Max.Y;
                content = m_dir == Direction.Horizontal
                    ? new Vector2(content.X + child.Width, MathF.Max(content.Y, child.Height))
                    : new Vector2(MathF.Max(content.X, child.Width), content.Y + child.Height);
            }
            if (!rules.Stretches) continue;
            if (child.Width < rules.Min.X) child.Width = (int)rules.Min.X;
            if (child.Height < rules.Min.Y) child.Height = (int)rules.Min.Y;
        }
        if (rules.AutoSize)
        {
            // The maximum is applied last and wins over the minimum: content 150x30 with minimum
            // 0x40 and maximum 120x500 gives 120x40.
            Vector2 size = Vector2.Min(rules.Max, Vector2.Max(rules.Min, content));
            (Width, Height) = ((int)size.X, (int)size.Y);
        }
        UIGridEx.RowLayout(this, m_children, m_dir == Direction.Horizontal, padding, margin, rules.Align, false);
    }

    private static void Prepare(Label label, Rules rules)
    {
        label.Align = rules.Align;
        label.Pivot = rules.Align;
        if (rules.FontSize > 0) label.FontSize = rules.FontSize;
        // An overflow name that is not known leaves the label's own wrapping and size as they are.
        if (!rules.AutoSize || !Enum.TryParse(rules.Overflow, out Overflow mode)) return;
        // Measured after the font size is set, since the printed width depends on it.
        bool isWide = label.PrintedSize.X > rules.Max.X;
        label.Wrap = mode == Overflow.ResizeHeight || (mode == Overflow.ResizeFreely && isWide);
        // Text too wide to grow freely is fixed at the maximum width and grows downwards instead.
        if (mode == Overflow.ResizeFreely && isWide)
        {
            label.Width = (int)rules.Max.X;
            mode = Overflow.ResizeHeight;
        }
        label.Overflow = mode;
        // Read after wrapping and width are set, so that it covers all wrapped lines.
        if (mode == Overflow.ResizeHeight) label.Height = (int)MathF.Ceiling(label.PrintedSize.Y);
    }
}
