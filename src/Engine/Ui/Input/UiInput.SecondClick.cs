namespace Dravo.Engine.Ui;

/// <summary>
/// The second half of a double click is meant for what the first half hit. A window that has opened there meanwhile would else
/// close at once, or take it for an answer that the player has never read.
/// </summary>
public sealed partial class UiInput
{
    private const float DoubleClickSeconds = 0.25f;

    private float _firstPress = -1;
    private Vector2 _firstPlace;
    private SceneObject? _firstScreen;

    private bool IsMeantForAnother(Touch touch)
    {
        float now = _world!.Clock.UnscaledTime;
        SceneObject? screen = ScreenOf(touch.Hovered);
        if (now - _firstPress < DoubleClickSeconds && (touch.Position - _firstPlace).Length() < DragThreshold * (UiRoot.Current?.Scale ?? 1)) return screen != _firstScreen;
        (_firstPress, _firstPlace, _firstScreen) = (now, touch.Position, screen);
        return false;
    }

    private static SceneObject? ScreenOf(SceneObject? target)
    {
        while (target?.Parent is { } above && above != UiRoot.Current?.Object) target = above;
        return target;
    }
}
