/*
 * Switches and clears child objects, looks up paths and owning screens, and turns the interface's
 * input on and off.
 */
namespace Dravo.Client;

/// <summary>Small helpers for objects of the interface, and its input switch.</summary>
public sealed partial class UIMgr
{
    /// <summary>
    /// Asks only the input on the UI camera's object, though SetInput switches those under all
    /// roots.
    /// </summary>
    public static bool isInputEnabled => GlobalManager.uiCamera.Object.GetComponent<UiInput>() is { Enabled: true };

    /// <summary>Shows the children of one name and hides all others.</summary>
    public static SceneObject? MutualActivate(SceneObject parent, string child_name)
    {
        SceneObject? shown = null;
        foreach (SceneObject child in parent.Children.ToArray())
        {
            child.SetActive(child.Name == child_name);
            if (child.Name == child_name) shown = child;
        }
        // The last match if several share the name; null if none does, and then all children are
        // hidden.
        return shown;
    }

    public static void RemoveAllChildren(SceneObject go)
    {
        foreach (SceneObject child in go.Children.ToArray()) child.DetachAndDestroy();
    }

    public static string GetSceneObjectPath(SceneObject o) => o.Path[1..];

    public static XUI? GetWidgetParentXUI(SceneObject wg) => wg.GetComponentInParent<XUI>();

    public void DisableInput() => SetInput(false);

    public void EnableInput() => SetInput(true);

    /// <summary>
    /// Calls aren't counted: one EnableInput undoes any number of DisableInput calls.
    /// </summary>
    private static void SetInput(bool isOn)
    {
        foreach (SceneObject root in World.Current.Roots)
            foreach (UiInput input in root.GetComponentsInChildren<UiInput>()) input.Enabled = isOn;
    }
}
