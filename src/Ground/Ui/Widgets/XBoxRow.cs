namespace Dravo.Client;

/// <summary>Copies of one box, in as many rows as there is room for. In a template its one child is the box.</summary>
public abstract class XBoxRow : XUIBehaviour
{
    [Layout] public SceneObject? box { get; set; }

    /// <summary>Shows so many boxes. Those that are there already are used again.</summary>
    protected void Fill(int count, Action<SceneObject, int> fill)
    {
        while (Object.ChildCount < count) Arrival.Begin(box!.Clone(Object), Object.ChildCount - 1);
        for (int i = 0; i < Object.ChildCount; i++)
        {
            Object.Child(i).SetActive(i < count);
            if (i < count) fill(Object.Child(i), i);
        }
        // What a list has copied lies above its card; boxes that come later must follow.
        UIMgr.AdjustDepthRecursive(Object, true, 0);
        Object.GetComponent<Widget>()!.InvalidateLayout();
    }
}
