using SkiaSharp;

namespace Dravo.Client;

/// <summary>
/// A block of texts, icons and buttons that code builds at run time: tips, details, rewards, costs. What it looks like comes
/// from a row of the table "css", chosen by a tag; what the row leaves open comes from the layout around it. Build the content,
/// then call <see cref="Layout"/>. For fixed screens use a template instead.
/// </summary>
[Element("layout", Base = "listbox")]
public sealed partial class XLayout : SpriteWidget
{
    public enum Direction { Horizontal = 0, Vertical = 1 }

    private const string PoolType = "xlayout";

    [Layout] private Direction m_dir = Direction.Vertical;
    private readonly List<Widget> m_children = [];
    private JsonTree? m_css;
    private Pivot? m_align;
    private bool? m_autoAdjustSize;
    private bool? m_adjustWidget;
    private Vector2? m_minSize;
    private SKColor? m_textColor;

    public Direction dir
    {
        get => m_dir;
        set => m_dir = value;
    }

    /// <summary>The content in the order in which it was added.</summary>
    public IReadOnlyList<Widget> children => m_children;

    /// <summary>The nearest layout above this one.</summary>
    public XLayout? parentLayout => Object.Parent?.GetComponentInParent<XLayout>();

    public XLayout SetCSSTag(string tag)
    {
        m_css = XStyleMgr.GetCSS(tag);
        if (m_css is null) Log.Error("fail to find css tag " + tag);
        return this;
    }

    public XLayout SetAlign(Pivot pivot)
    {
        align = pivot;
        return this;
    }

    public XLayout SetMinWidth(float w)
    {
        m_minSize = new Vector2(w, min_size.Y);
        return this;
    }

    public XLayout SetMinSize(float w, float h)
    {
        m_minSize = new Vector2(w, h);
        return this;
    }

    public XLayout AddHorizontal(string n = "") => AddLayout(Direction.Horizontal, n);

    public XLayout AddVertical(string n = "") => AddLayout(Direction.Vertical, n);

    public XLayout AddLayout(Direction dir, string n = "")
    {
        SceneObject made = UIObjectPool.instance.Allocate(Object, PoolType, Vector3.Zero, Quaternion.Identity, static () =>
        {
            SceneObject fresh = new SceneObject(PoolType);
            fresh.AddComponent<XLayout>();
            return fresh;
        })!;
        made.Name = n.Length > 0 ? n : "xl";
        made.SetParent(Object);
        made.SetIndexInParent(Object.ChildCount - 1);
        XLayout layout = made.GetComponent<XLayout>()!;
        layout.m_dir = dir;
        (layout.Width, layout.Height) = (0, 0);
        layout.Pivot = Pivot.TopLeft;
        __AddWidget(layout);
        return layout;
    }

    /// <summary>The colour of the texts that are added from now on.</summary>
    public XLayout BeginColor(string clr)
    {
        m_textColor = XColorTable.NameToColor(clr);
        return this;
    }

    public void EndColor() => m_textColor = null;

    public XLayout SetBackground(string spriteName)
    {
        this.SetSpriteName(spriteName);
        Pivot = Pivot.TopLeft;
        return this;
    }

    /// <summary>Empties the layout and forgets its style. One that was lent out goes back.</summary>
    public void Clear()
    {
        (m_align, m_autoAdjustSize, m_adjustWidget, m_minSize, m_textColor) = (null, null, null, null, null);
        m_css = null;
        if (Object.GetComponent<PoolController>() is { state: not PoolController.STATE.FREE }) UIObjectPool.instance.Free(Object);
        else OnDestroyObjectNoRecursive();
    }

    public void __AddWidget(Widget widget) => m_children.Add(widget);

    public string __AddBBCode(string text)
    {
        if (m_textColor is null && css("text_color").GetString("text_color") is { Length: > 0 } colour) BeginColor(colour);
        return m_textColor is { } shown ? XColorTable.TintString(text, shown) : text;
    }

    [Message]
    public void OnDestroyObjectNoRecursive()
    {
        foreach (Widget child in m_children.ToArray())
        {
            if (!child.IsAlive()) continue;
            if (child is XLayout layout) layout.Clear();
            else child.Object.DetachAndDestroy();
        }
        m_children.Clear();
    }
}
