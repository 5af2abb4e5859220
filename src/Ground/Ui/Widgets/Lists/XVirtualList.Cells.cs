namespace Dravo.Client;

/// <summary>Which cells have elements.</summary>
public sealed partial class XVirtualList
{
    /// <summary>Gives elements to the cells in view and takes them from the others.</summary>
    public void UpdateList()
    {
        if (parentPanel is not { } panel || m_element?.GetComponent<Widget>() is not { } template) return;
        parentWidget?.UpdateLayout();
        (int w, int h) = (m_cellWidth, SizeOf(template).Height);
        Vector3[] corners = panel.WorldCorners;
        Vector3 low = Object.InverseTransformPoint(corners[0]);
        Vector3 high = Object.InverseTransformPoint(corners[2]);
        for (int i = 0; i < m_ves.Count; i++)
        {
            VirtualElement cell = m_ves[i];
            // Placeholders stand at their middle.
            Vector3 p = cell.virtual_element.LocalPosition;
            bool isInView = p.Y - h / 2 <= high.Y && p.X - w / 2 <= high.X && p.X + w / 2 >= low.X && p.Y + h / 2 >= low.Y;
            if (isInView && cell.IsVirtual()) Realise(cell, i);
            else if (!isInView && !cell.IsVirtual())
            {
                ForgetPress(cell.real_element!);
                Release(cell, i);
            }
        }
    }

    private void Realise(VirtualElement cell, int index)
    {
        SceneObject? element = null;
        while (!element.IsAlive() && m_elementPool.TryPop(out element)) { }
        if (!element.IsAlive()) element = m_element!.Clone(cell.virtual_element);
        element.SetParent(cell.virtual_element);
        element.SetActive(true);
        if (m_isStretched) element.GetComponent<Widget>()!.Width = m_cellWidth;
        cell.real_element = element;
        Draw(cell, index, true);
    }

    private void Release(VirtualElement cell, int index)
    {
        if (index >= 0) Draw(cell, index, false);
        SceneObject element = cell.real_element!;
        cell.real_element = null;
        element.SetActive(false);
        element.SetParent(null);
        m_elementPool.Push(element);
    }

    /// <summary>The element goes on to another row, which nobody has pressed.</summary>
    private static void ForgetPress(SceneObject element)
    {
        foreach (Touch touch in UiInput.Current?.Touches ?? [])
            for (SceneObject? at = touch.Pressed; at is not null; at = at.Parent)
                if (at == element) touch.IsUsedUp = true;
    }

    private void Draw(VirtualElement cell, int index, bool show)
    {
        try
        {
            m_cb?.Invoke(index, cell.real_element!, show, cell.userdata);
        }
        catch (Exception e)
        {
            Log.Error(e.ToString());
        }
    }

    /// <summary>Cards share the width of the list, as in a plain one, and follow it.</summary>
    private void FollowContainer(Widget container)
    {
        if (m_isArranging || m_ves.Count == 0 || !StretchCells()) return;
        Layout(false);
        foreach (VirtualElement cell in m_ves)
            if (!cell.IsVirtual()) cell.real_element!.GetComponent<Widget>()!.Width = m_cellWidth;
        UpdateList();
    }

    /// <returns>Whether the width has changed.</returns>
    private bool StretchCells()
    {
        int before = m_cellWidth;
        int? stretched = m_dir == DIR.Horizontal && parentWidget is { } parent ? XList.StretchedWidth(m_element, parent, m_columns, x_padding) : null;
        m_isStretched = stretched is not null;
        m_cellWidth = stretched ?? SizeOf(m_element!.GetComponent<Widget>()!).Width;
        if (before == m_cellWidth) return false;
        foreach (Widget cell in m_children) cell.Width = m_cellWidth;
        return true;
    }

    /// <summary>A template that was never shown has no size of its own yet, only the one it asks for.</summary>
    private static (int Width, int Height) SizeOf(Widget template) => (template.FixedWidth ?? template.Width, template.FixedHeight ?? template.Height);
}
