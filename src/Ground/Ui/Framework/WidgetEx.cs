namespace Dravo.Client;

/// <summary>The ways in which screens bind and fill widgets: listeners with their sounds, texts by key, sprites by name.</summary>
public static partial class WidgetEx
{
    private const string PressSound = "sound/ui_button_04";

    public static Button? SetListener(this Button? btn, Action cb)
    {
        if (btn is null)
        {
            Log.Exception(new NullReferenceException("null_button"));
            return btn;
        }
        btn.Object.SetListener(cb);
        return btn;
    }

    /// <summary>Makes this the only listener for clicks on the object.</summary>
    public static void SetListener(this SceneObject go, Action cb) => TouchEvents.Of(go).Click = clicked =>
    {
        try
        {
            Button.Current = clicked.GetComponent<Button>();
            Moments.Pressed(clicked);
            cb();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
        finally
        {
            Button.Current = null;
        }
    };

    public static void SetPressListener(this SceneObject go, Action<SceneObject, bool> cb) => TouchEvents.Of(go).Press = (o, pressed) => Guard.Run(() =>
    {
        UIMgr.instance.PlaySound(PressSound);
        cb(o, pressed);
    });

    /// <summary>Explains the object for as long as a finger holds it or a mouse rests on it.</summary>
    public static void SetTipListener(this SceneObject go, Action<bool> show)
    {
        go.SetPressListener((_, isPressed) => show(isPressed));
        TouchEvents.Of(go).Rest = (_, isResting) => show(isResting);
    }

    public static void SetHoverListener(this SceneObject go, Action<SceneObject, bool> cb) =>
        TouchEvents.Of(go).Hover = (o, hover) => Guard.Run(() => cb(o, hover));

    public static void ClearPressListener(this SceneObject go)
    {
        TouchEvents events = TouchEvents.Of(go);
        (events.Press, events.Rest) = (null, null);
    }

    /// <summary>Empties the button's own list of click handlers; the object's listener stays.</summary>
    public static void ClearListener(this Button btn) => btn.Clicked.Clear();

    public static T XClamp<T>(T val, T min, T max) where T : IComparable<T> =>
        val.CompareTo(min) < 0 ? min : val.CompareTo(max) > 0 ? max : val;
}
