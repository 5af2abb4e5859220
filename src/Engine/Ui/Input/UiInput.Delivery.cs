/*
 * Finds the object under a pixel and tells objects what has happened to them. Pick asks the panels
 * from the top down, then PickBehind. Click and Select both report through Tell, which calls the
 * object's own TouchEvents listener first and then lets Notify send the same news as a message,
 * with a copy to GenericHandler.
 */
using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>Finding what is touched, and telling it.</summary>
public sealed partial class UiInput
{
    /// <summary>The topmost touchable object at a pixel.</summary>
    public static SceneObject? Pick(Vector2 pixel)
    {
        if (UiRoot.Current is not { } root) return PickBehind?.Invoke(pixel);
        Vector3 at = root.FromPixels(pixel);
        Layouts.UpdateAll();
        foreach (Panel panel in root.PanelsFromTop())
            if (panel.Pick(at) is { } found) return found;
        return PickBehind?.Invoke(pixel);
    }

    /// <summary>A click as if the player had made it, for tests and for widgets that click others.</summary>
    public void Click(SceneObject target)
    {
        Button? button = target.GetComponent<Button>();
        // A button that is switched off swallows the click whole: neither Clicking nor the
        // object's listener hears of it.
        if (button is { IsInteractable: false }) return;
        Clicking?.Invoke(target);
        Tell(target, "OnClick", 0, static (e, o, _) => e.Click?.Invoke(o), hasArgument: false);
        if (button is null || button.Clicked.Count == 0) return;
        // An action may click another widget; putting the earlier button back keeps Current right
        // for the outer click. The list is copied because an action may change it.
        Button? before = Button.Current;
        Button.Current = button;
        foreach (Action clicked in button.Clicked.ToArray()) Guard.Run(clicked, static c => c());
        Button.Current = before;
    }

    private void Select(SceneObject? target)
    {
        if (_selected == target) return;
        SceneObject? before = _selected;
        _selected = target;
        if (before.IsAlive()) Tell(before, "OnSelect", false, static (e, o, on) => e.Select?.Invoke(o, on));
        if (target.IsAlive()) Tell(target, "OnSelect", true, static (e, o, on) => e.Select?.Invoke(o, on));
    }

    /// <summary>Who listens for drags gets them; else the scroll view around the pressed object moves.</summary>
    private static SceneObject? FindDragTarget(SceneObject? pressed, bool isSideways)
    {
        if (!pressed.IsAlive()) return null;
        if (pressed.GetComponent<TouchEvents>()?.Drag is not null || pressed.GetComponent<Widget>() is { TakesDrags: true }) return pressed;
        // Without a scroll view, only FallThrough or an object that has no widget is dragged
        // itself; a plain widget yields null.
        return ScrollView.At(pressed, isSideways)?.Object ?? (pressed == FallThrough || pressed.GetComponent<Widget>() is null ? pressed : null);
    }

    private static void ShowState(SceneObject? target, ButtonState state)
    {
        if (target.IsAlive() && target.GetComponent<Button>() is { IsInteractable: true } button) button.SetState(state);
    }

    private static void Tell<T>(
        SceneObject target, string message, T argument, Action<TouchEvents, SceneObject, T> listener, bool hasArgument = true)
    {
        if (target.GetComponent<TouchEvents>() is { Enabled: true } events)
        {
            try
            {
                listener(events, target, argument);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"{message} of {target}");
            }
        }
        // The listener may have destroyed the target, and then no message goes out, not even the
        // copy. A disabled TouchEvents only silences the listener.
        if (target.IsAlive()) Notify(target, message, hasArgument ? argument : null);
    }

    private static void Notify(SceneObject? target, string message, object? argument)
    {
        target?.SendMessage(message, argument);
        // With no target the handler still gets its copy; being the target itself, it is not told
        // twice.
        if (GenericHandler.IsAlive() && GenericHandler != target) GenericHandler.SendMessage(message, argument);
    }
}
