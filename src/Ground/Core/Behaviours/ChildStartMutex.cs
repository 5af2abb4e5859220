namespace Dravo.Client;

/// <summary>Keeps one child of its parent active: when it starts, all its siblings go.</summary>
public sealed class ChildStartMutex : Component
{
    protected override void OnStarted()
    {
        if (Object.Parent is not { } parent) return;
        foreach (SceneObject sibling in parent.Children.ToArray())
            if (sibling != Object) sibling.SetActive(false);
    }
}
