namespace Dravo.Engine.Ui;

/// <summary>A click is meant for what was pressed, whatever happens between press and release.</summary>
public sealed partial class UiInput
{
    private bool _wasOff;

    /// <summary>
    /// Tells of what covers others and takes no presses itself: it has been closed and only plays its leaving, and whoever was impatient with a
    /// slow answer would pay again; or it has just come by itself, and nobody has seen it yet.
    /// </summary>
    public static Func<SceneObject, bool>? IsDeaf { get; set; }

    /// <summary>The pressed object may have moved away under a pointer that stood still: a list that grows, a hand that beckons.</summary>
    private static bool IsStillMeant(Touch touch, SceneObject pressed)
    {
        if (touch.Hovered is null) return pressed == FallThrough;
        if (pressed == touch.Hovered) return true;
        return (touch.TotalDrag + touch.Delta).Length() < DragThreshold * (UiRoot.Current?.Scale ?? 1) && pressed.ActiveInHierarchy && ScreenOf(pressed) == ScreenOf(touch.Hovered);
    }

    /// <summary>While the game waits for what one finger has clicked, it takes no input: what the others hold down would be paid for as well.</summary>
    private void UseUpOthers(Touch clicking)
    {
        foreach (Touch touch in _touches)
            if (touch != clicking) touch.IsUsedUp = true;
    }

    /// <summary>A request that nobody asked for has switched input off under a pressed button, and it was let go meanwhile.</summary>
    private void FinishWhatWaited()
    {
        _wasOff = false;
        foreach (Touch touch in _touches.ToArray())
        {
            if (touch.IsDown && !_world!.Input.IsTouching(touch.Id)) ProcessPointer(new InputEvent(InputKind.PointerUp, touch.Id == 0 ? _world.Input.PointerPosition : touch.Position, touch.Id));
        }
    }
}
