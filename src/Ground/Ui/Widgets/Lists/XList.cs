namespace Dravo.Client;

/// <summary>
/// A list of copies of one element, laid out as a table. Screens give it a size and fill the elements, which are named by
/// their index. In a template its one child is the element.
/// </summary>
[Element("list", Base = "listbox", Template = nameof(m_element))]
public sealed partial class XList : Component, IEnumerable<Widget>
{
    public enum AUTO_SCROLL_MODE { NONE = 0, FIRST = 1, LAST = 2 }

    public enum DIR { Vertical = 0, Horizontal = 1 }

    [Layout] private AUTO_SCROLL_MODE m_scrollMode;
    [Layout] private SceneObject? m_element;
    [Layout] public Pivot m_align;
    [Layout] public int m_columns;
    [Layout] public int m_initCount;
    [Layout] public int x_padding;
    [Layout] public int y_padding;
    [Layout] public bool m_autoAdjustSize = true;
    [Layout] public float m_scale = 1;
    [Layout] public DIR m_dir;
    [Layout] public bool isAdjustDepth = true;

    /// <summary>A text for the list without rows, or an element of the template when it needs more than that.</summary>
    [Layout] public string m_empty = "";
    [Layout] public SceneObject? m_emptyView;
    private List<Widget>? m_children;
    private Widget? m_container;
    private bool m_isArranging;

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

    /// <summary>The widgets of the elements, gathered when somebody first asks.</summary>
    public List<Widget> children => m_children ??= [.. EmptyNote.RowsOf(Object)];

    public int count => children.Count;

    public Widget this[int index] => children[index];

    /// <summary>The table stands in this widget: the list's own, or the nearest above.</summary>
    public Widget? parentWidget => Object.GetComponentInParent<Widget>();

    public int Count() => children.Count;

    public IEnumerator<Widget> GetEnumerator() => children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public Widget? AddElement()
    {
        List<Widget> known = children;
        SceneObject copy = (m_element ?? throw new InvalidOperationException($"{this} has no element to copy")).Clone(Object);
        copy.SetParent(Object);
        if (copy.GetComponent<Widget>() is not { } widget)
        {
            copy.DetachAndDestroy();
            return null;
        }
        copy.SetActive(true);
        copy.LocalScale = new Vector3(m_scale);
        known.Add(widget);
        copy.Name = (known.Count - 1).ToString(System.Globalization.CultureInfo.InvariantCulture);
        Arrival.Begin(copy, known.Count - 1);
        return widget;
    }

    public void AddElement(int count)
    {
        for (int i = 0; i < count; i++) AddElement();
    }

    /// <summary>One element for each row of data, filled by the callback.</summary>
    public void Fill<T>(IEnumerable<T> rows, Action<Widget, T> fill)
    {
        T[] all = [.. rows];
        Resize(all.Length);
        for (int i = 0; i < all.Length; i++) fill(children[i], all[i]);
        // Their texts may have made them higher.
        Arrange(children);
    }

    public void Resize(int count)
    {
        if (count >= children.Count)
        {
            AddElement(count - children.Count);
            Layout(isAdjustDepth);
        }
        else
        {
            RemoveElement(children.Count - count);
        }
    }

    /// <summary>From the end.</summary>
    public void RemoveElement(int count)
    {
        int first = Math.Max(0, children.Count - count);
        for (int i = first; i < children.Count; i++) children[i].Object.DetachAndDestroy();
        children.RemoveRange(first, children.Count - first);
        Layout(isAdjustDepth);
    }

    public void RemoveElementBySceneObject(SceneObject obj)
    {
        children.RemoveAll(widget => widget.Object == obj);
        obj.DetachAndDestroy();
        Layout(isAdjustDepth);
    }

    public void Clear()
    {
        UIMgr.RemoveAllChildren(Object);
        m_children = [];
    }

    /// <summary>Keeps what stands before the child of that name.</summary>
    public void ClearByListName(string name)
    {
        SceneObject[] all = [.. Object.Children];
        int first = Array.FindIndex(all, child => child.Name == name);
        if (first < 0) first = all.Length;
        m_children = [.. all[..first].Select(static child => child.GetComponent<Widget>()).OfType<Widget>()];
        foreach (SceneObject child in all[first..]) child.DetachAndDestroy();
    }

    public void Generate()
    {
        Clear();
        if (Object.GetComponent<Widget>() is null) Object.AddComponent<Widget>();
        AddElement(m_initCount);
        Layout(isAdjustDepth);
    }

    public void Layout(bool isDepthRecursive)
    {
        if (isDepthRecursive) UIMgr.AdjustDepthRecursive(Object, true, 0);
        Arrange(children);
        UpdateScroll();
    }

    /// <summary>Gathers the elements anew first: code may have moved or destroyed some.</summary>
    public void __Layout()
    {
        m_children = null;
        Layout(false);
    }

    public void LayoutActive() => Arrange(children.FindAll(static widget => widget.Enabled && widget.Object.ActiveInHierarchy));

    public void UpdateScroll()
    {
        if (m_children is not { Count: > 0 } || m_scrollMode == AUTO_SCROLL_MODE.NONE) return;
        if (Object.GetComponentInParent<ScrollView>() is not { } view) return;
        view.SetSceneObjectOnView(m_children[m_scrollMode == AUTO_SCROLL_MODE.FIRST ? 0 : ^1].Object, true);
    }

    public void ResetScroll() => Object.GetComponentInParent<ScrollView>()?.ResetPosition();

    protected override void OnEnabled()
    {
        if ((m_container = parentWidget) is not null) m_container.Resized += FollowContainer;
        WatchView();
    }

    protected override void OnDisabled()
    {
        if (m_container is not null) m_container.Resized -= FollowContainer;
        ForgetView();
        m_places.Clear();
    }

    private void FollowContainer(Widget container)
    {
        if (!m_isArranging && m_children is not null) Arrange(m_children);
    }

    private void Arrange(List<Widget> elements)
    {
        if (parentWidget is not { } parent) return;
        m_emptyView?.SetActive(elements.Count == 0);
        int columns = m_dir == DIR.Vertical ? m_columns : (elements.Count + Math.Max(1, m_columns) - 1) / Math.Max(1, m_columns);
        m_isArranging = true;
        bool fills = FillCells(parent, elements, columns);
        GrowRows(elements, columns);
        UIGridEx.TableLayout(parent, elements, columns, x_padding, y_padding, m_align, m_autoAdjustSize);
        // The width still follows the screen; only the height is that of the table.
        if (fills && m_autoAdjustSize) parent.FixedWidth = null;
        // The first row of a steady list stands where it will stand beside others.
        if (fills && m_places.Count > 0 && elements.Count < columns) UIGridEx.TableLayout(parent, elements, columns, x_padding, y_padding, m_align);
        EmptyNote.Show(parent, m_empty, elements.Count == 0, m_autoAdjustSize);
        m_isArranging = false;
    }

    /// <summary>Elements that stretch share the width of the container: a column of cards is as wide as its list.</summary>
    private bool FillCells(Widget parent, List<Widget> elements, int columns)
    {
        if (StretchedWidth(m_element, parent, columns, x_padding) is not { } width) return false;
        foreach (Widget element in elements) element.Width = width;
        return true;
    }

    internal static int? StretchedWidth(SceneObject? element, Widget parent, int columns, int padding)
    {
        if (columns < 1 || element?.GetComponent<Widget>() is not { Stretch: true, FixedWidth: null } template) return null;
        return Math.Max(template.Width, (parent.Width - padding * (columns - 1)) / columns);
    }
}
