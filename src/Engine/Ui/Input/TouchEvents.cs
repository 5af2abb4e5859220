namespace Dravo.Engine.Ui;

/// <summary>The one listener for each kind of event on an object. Setting one replaces the earlier one.</summary>
public sealed class TouchEvents : Component
{
    public Action<SceneObject>? Click { get; set; }

    public Action<SceneObject, bool>? Press { get; set; }

    public Action<SceneObject, bool>? Hover { get; set; }

    /// <summary>True when the mouse has come to rest on the object, false when it goes on.</summary>
    public Action<SceneObject, bool>? Rest { get; set; }

    /// <summary>True when the object is pressed, false when something else is pressed next.</summary>
    public Action<SceneObject, bool>? Select { get; set; }

    public Action<SceneObject, Vector2>? Drag { get; set; }

    public Action<SceneObject>? DragEnd { get; set; }

    public Action<SceneObject, float>? Scroll { get; set; }

    /// <summary>The listeners of an object; made when there are none.</summary>
    public static TouchEvents Of(SceneObject o)
    {
        // Whoever listens wants to be touched.
        if (o.GetComponent<Widget>() is not null) o.GetOrAddComponent<TouchArea>();
        return o.GetOrAddComponent<TouchEvents>();
    }
}
