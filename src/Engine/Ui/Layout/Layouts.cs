namespace Dravo.Engine.Ui;

/// <summary>Knows which containers must arrange their widgets again, and does it once for many changes.</summary>
public static class Layouts
{
    private static readonly List<Layouter> s_active = [];
    private static bool s_isRunning;

    /// <summary>Number of the running measurement; sizes found in it are kept until the next one.</summary>
    internal static int Pass { get; private set; } = 1;

    /// <summary>Arranges everything that changed. The root does it before each picture.</summary>
    public static void UpdateAll()
    {
        for (int i = 0; i < s_active.Count; i++)
            if (s_active[i].MustArrange) Update(s_active[i].Object);
    }

    internal static void Add(Layouter layouter) => s_active.Add(layouter);

    internal static void Remove(Layouter layouter) => s_active.Remove(layouter);

    internal static void Invalidate(SceneObject at)
    {
        for (Layouter? layouter = at.GetComponent<Layouter>() ?? Above(at); layouter is not null; layouter = Above(layouter.Object))
            layouter.IsDirty = true;
    }

    /// <summary>Arranges the tree of containers that the object belongs to, if anything in it changed.</summary>
    internal static void Update(SceneObject at)
    {
        if (s_isRunning) return;
        Layouter? top = null;
        bool mustArrange = false;
        for (Layouter? layouter = at.GetComponent<Layouter>() ?? Above(at); layouter is not null; layouter = Above(layouter.Object))
        {
            top = layouter;
            mustArrange |= layouter.MustArrange;
        }
        if (top is null || !mustArrange) return;
        s_isRunning = true;
        try
        {
            Pass++;
            top.ArrangeAsTop();
        }
        finally
        {
            s_isRunning = false;
        }
    }

    /// <summary>What arranges an object: its parent, or the window of the scroll view that it is the content of.</summary>
    private static Layouter? Above(SceneObject o)
    {
        // What code places has nobody above who could give it a size.
        if (o.GetComponent<Widget>() is { IsFree: true }) return null;
        SceneObject? parent = o.Parent;
        if (parent?.GetComponent<ScrollView>() is not null) parent = parent.Parent;
        return parent?.GetComponent<Layouter>();
    }

    /// <summary>Nothing above gives it a size: it takes what it needs, unless its size is fixed.</summary>
    private static void ArrangeAsTop(this Layouter top)
    {
        Widget widget = top.Widget;
        float width = widget.NaturalWidth;
        float height = widget.NaturalHeight(width);
        widget.SetSizeFromLayout(width, height);
        top.Arrange();
    }
}
