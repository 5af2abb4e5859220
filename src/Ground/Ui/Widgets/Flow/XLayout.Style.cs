namespace Dravo.Client;

/// <summary>What the style says: the own row first, then the layouts around, then the row "default".</summary>
public sealed partial class XLayout
{
    /// <summary>
    /// The row that decides about a key. Rows of the table are shared, so the order in which they are asked is kept here
    /// and never in them.
    /// </summary>
    public JsonTree css(string key)
    {
        for (XLayout? at = this; at is not null; at = at.parentLayout)
            if (at.m_css is { } row && row.HaveProperty(key)) return row;
        return XStyleMgr.GetCSS("default") ?? JsonTree.Empty;
    }

    public Vector2 min_size => m_minSize ?? ReadSize("min", 0);

    public Vector2 max_size => ReadSize("max", int.MaxValue);

    public string lbl_style => css("lbl_style").GetString("lbl_style");

    public string btn_style => css("btn_style").GetString("btn_style");

    public int font_size => css("font_size").GetInt("font_size");

    public string overflow => css("overflow").GetString("overflow", nameof(Overflow.ShrinkContent));

    public int padding => css("padding").GetInt("padding");

    public int margin => css("margin").GetInt("margin");

    public Pivot pivot_style => css("pivot").GetString("pivot") is { Length: > 0 } name ? Enum.Parse<Pivot>(name, ignoreCase: true) : Pivot;

    public Pivot align
    {
        get => m_align ?? Enum.Parse<Pivot>(css("align").GetString("align", "left"), ignoreCase: true);
        set => m_align = value;
    }

    public bool auto_adjust_size
    {
        get => m_autoAdjustSize ?? css("auto_adjust_size").GetBool("auto_adjust_size", true);
        set => m_autoAdjustSize = value;
    }

    public bool adjust_widget
    {
        get => m_adjustWidget ?? css("adjust_widget").GetBool("adjust_widget");
        set => m_adjustWidget = value;
    }

    private Vector2 ReadSize(string which, int missing)
    {
        (string width, string height) = (which + "_width", which + "_height");
        return new Vector2(css(width).GetInt(width, missing), css(height).GetInt(height, missing));
    }
}
