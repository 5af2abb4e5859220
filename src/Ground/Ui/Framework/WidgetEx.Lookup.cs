namespace Dravo.Client;

public static partial class WidgetEx
{
    /// <summary>A component on or below the object of that name; the first part of a path "a/b" is searched deep. None on any miss.</summary>
    public static T? GetWidget<T>(this SceneObject go, string name) where T : class
    {
        try
        {
            return go.FindAnywhere(name)?.GetComponentInChildren<T>(includeInactive: true);
        }
        catch (Exception)
        {
            // A lookup is a question; the answer is "none".
            return null;
        }
    }

    public static T? GetWidget<T>(this Widget widget, string name) where T : class => widget.Object.GetWidget<T>(name);

    public static T? GetSubObjectWidget<T>(this SceneObject go, string name) where T : class => go.FindSubObject(name)?.GetComponent<T>();

    public static T? GetSubObjectWidget<T>(this Widget widget, string name) where T : class => widget.Object.GetSubObjectWidget<T>(name);

    public static SceneObject? MutualActivate(this SceneObject parent, string child_name) => UIMgr.MutualActivate(parent, child_name);

    public static T? MutualActivate<T>(this Widget widget, string child_name) where T : class =>
        UIMgr.MutualActivate(widget.Object, child_name)?.GetComponent<T>();

    public static int GetAllComponentCount(SceneObject ui) => ui.GetComponentsInChildren<Component>().Count;
}
