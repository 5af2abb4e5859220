namespace Dravo.Client;

/// <summary>
/// A long list that only has elements where one can see them. All other cells are light placeholders; while the player
/// scrolls, elements move from the cells that leave the view to those that enter it.
/// </summary>
[Element("virtuallist", Base = "listbox", Template = nameof(m_element))]
public sealed partial class XVirtualList : Component, IEnumerable<Widget>
{
    public enum AUTO_SCROLL_MODE { NONE = 0, FIRST = 1, LAST = 2 }

    public enum DIR { Vertical = 0, Horizontal = 1 }

    /// <param name="show">True: fill the element. False: it is about to be taken away.</param>
    public delegate void VirtualElementDrawwCallback(int index, SceneObject element, bool show, JsonTree? usersdata);

    public sealed class VirtualElement(SceneObject placeholder)
    {
        public SceneObject virtual_element { get; } = placeholder;

        public SceneObject? real_element { get; internal set; }

        public JsonTree? userdata { get; set; }

        public bool IsVirtual() => !real_element.IsAlive();
    }

    [Layout] private AUTO_SCROLL_MODE m_scrollMode;
    [Layout] private SceneObject? m_element;
    [Layout] public Pivot m_align;

    /// <summary>Columns in direction Horizontal, rows in direction Vertical.</summary>
    [Layout] public int m_columns = 1;
    [Layout] public int x_padding;
    [Layout] public int y_padding;
    [Layout] public bool m_autoAdjustSize = true;
    [Layout] public DIR m_dir = DIR.Horizontal;

    /// <summary>A text for the list without rows, or an element of the template when it needs more than that.</summary>
    [Layout] public string m_empty = "";
    [Layout] public SceneObject? m_emptyView;
    private readonly List<Widget> m_children = [];
    private readonly List<VirtualElement> m_ves = [];
    private readonly Stack<SceneObject> m_elementPool = new();
    private VirtualElementDrawwCallback? m_cb;
    private int m_totalCount;
    private Panel? m_parentPanel;
    private Widget? m_container;
    private int m_cellWidth;
    private bool m_isStretched;
    private bool m_isArranging;

    public List<VirtualElement> VES => m_ves;

    public int totalCount => m_totalCount;

    public int childrenCount => children.Count;

    public Widget this[int index] => children[index];

    public Panel? parentPanel => m_parentPanel ??= Object.GetComponentInParent<Panel>();

    public Widget? parentWidget => Object.GetComponentInParent<Widget>();

    public SceneObject? element
    {
        get => m_element;
        set => m_element = value;
    }

    public AUTO_SCROLL_MODE autoScrollMode
    {
        get => m_scrollMode;
        set => m_scrollMode = value;
    }

    public List<Widget> children
    {
        get
        {
            if (m_children.Count == 0)
                m_children.AddRange(EmptyNote.RowsOf(Object));
            return m_children;
        }
    }

    public IEnumerator<Widget> GetEnumerator() => children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void SetDrawCallback(VirtualElementDrawwCallback? cb) => m_cb = cb;

    /// <summary>One row for each piece of data. The callback runs whenever a row comes into view.</summary>
    public void Fill<T>(IReadOnlyList<T> rows, Action<Widget, T> fill)
    {
        m_cb = (index, element, show, _) =>
        {
            if (show) fill(element.GetComponent<Widget>()!, rows[index]);
        };
        Resize(rows.Count);
        UpdateList();
    }

    /// <summary>Makes the cells anew. Give them their user data, then call <see cref="UpdateList"/>.</summary>
    public void Resize(int count)
    {
        m_totalCount = count;
        if (parentPanel is { } panel) panel.ClipMoved = OnMove;
        InitVE();
        UpdateScroll();
    }

    public VirtualElement? FindVirtualElementByUserData(JsonTree userdata) => m_ves.Find(cell => ReferenceEquals(cell.userdata, userdata));

    public void OnMove(Panel panel) => UpdateList();

    public void Layout(bool isDepthRecursive)
    {
        if (isDepthRecursive) UIMgr.AdjustDepthRecursive(Object, true, 0);
        int rows = Math.Max(1, m_columns);
        int columns = m_dir == DIR.Horizontal ? m_columns : (children.Count + rows - 1) / rows;
        if (parentWidget is not { } parent) return;
        m_isArranging = true;
        m_emptyView?.SetActive(m_ves.Count == 0);
        UIGridEx.TableLayout(parent, children, columns, x_padding, y_padding, m_align, m_autoAdjustSize);
        // The width still follows the screen; only the height is that of the table.
        if (m_isStretched && m_autoAdjustSize) parent.FixedWidth = null;
        EmptyNote.Show(parent, m_empty, m_ves.Count == 0, m_autoAdjustSize);
        m_isArranging = false;
    }

    public void UpdateScroll()
    {
        if (children.Count == 0 || m_scrollMode == AUTO_SCROLL_MODE.NONE) return;
        Object.GetComponentInParent<ScrollView>()?.SetSceneObjectOnView(children[m_scrollMode == AUTO_SCROLL_MODE.FIRST ? 0 : ^1].Object, true);
    }

    protected override void OnEnabled()
    {
        if ((m_container = parentWidget) is not null) m_container.Resized += FollowContainer;
    }

    protected override void OnDisabled()
    {
        if (m_container is not null) m_container.Resized -= FollowContainer;
    }

    protected override void OnDestroyed()
    {
        if (m_parentPanel is { } panel && panel.ClipMoved == OnMove) panel.ClipMoved = null;
        // They wait outside of the screen, so nobody else would take them down.
        foreach (SceneObject spare in m_elementPool)
            if (spare.IsAlive()) spare.Destroy();
    }

    private void InitVE()
    {
        // From the end, so that each comes back to its row: a finger may be on it.
        for (int i = m_ves.Count - 1; i >= 0; i--)
            if (!m_ves[i].IsVirtual()) Release(m_ves[i], -1);
        foreach (VirtualElement cell in m_ves) UIObjectPool.instance.Free(cell.virtual_element);
        m_ves.Clear();
        m_children.Clear();
        int height = SizeOf(m_element!.GetComponent<Widget>()!).Height;
        StretchCells();
        for (int i = 0; i < m_totalCount; i++)
        {
            SceneObject cell = UIObjectPool.instance.Allocate(
                Object, "ScrollListPlaceholder" + Object.Name, Vector3.Zero, Quaternion.Identity, static () => new SceneObject())!;
            cell.SetParent(Object);
            cell.SetIndexInParent(i);
            cell.Name = i.ToString(CultureInfo.InvariantCulture);
            Widget widget = cell.GetOrAddComponent<Widget>();
            (widget.Width, widget.Height) = (m_cellWidth, height);
            m_ves.Add(new VirtualElement(cell));
            m_children.Add(widget);
        }
        Layout(false);
    }
}
