namespace Dravo.Client;

/// <summary>
/// Typed access to the controllers on an object; none when the object has none. A controller brings its getter along, in
/// a part of this class at the end of its own file.
/// </summary>
public static partial class GroundComponentEx
{
    /// <summary>The object's component of a type, added when missing.</summary>
    public static T CheckAddComponent<T>(this SceneObject o) where T : Component, new() => o.GetOrAddComponent<T>();

    public static PropController? GetPropController(this SceneObject o) => o.GetComponent<PropController>();
    public static EventController? GetEventController(this SceneObject o) => o.GetComponent<EventController>();
}
