namespace Dravo.Engine.Ui;

/// <summary>
/// The second half of a double click is meant for what the first half hit, and so are more clicks that follow as quickly. A window
/// that has opened there meanwhile would else close at once, or take it for an answer that the player has never read; and a button
/// that has taken the place of the first one would do what nobody wanted. Where the first half has been paid for meanwhile, the
/// second would pay again: while the game waits for its server, it takes no input.
/// </summary>
public sealed partial class UiInput
{
    private const float DoubleClickSeconds = 0.25f;

    /// <summary>Who goes on clicking as quickly has by then seen what has come of it.</summary>
    private const float SecondsToStop = 0.6f;

    /// <summary>On a slow machine nobody has seen the window before then.</summary>
    private const int FramesToSee = 3;

    private double _firstPress = -1;
    private double _lastPress = -1;
    private int _firstFrame;
    private Vector2 _firstPlace;
    private SceneObject? _firstTarget;
    private SceneObject? _firstScreen;
    private bool _wasOffSince;

    /// <summary>The screen has closed, or asks something else now: clicks that follow as quickly are meant for what was there.</summary>
    public void NoteChange(SceneObject screen) => _wasOffSince |= screen == _firstScreen;

    // Clicks that are let through begin anew: whoever clicks on and on where nothing changes loses none.
    private bool IsMeantForAnother(Touch touch)
    {
        GameClock clock = _world!.Clock;
        SceneObject? screen = ScreenOf(touch.Hovered);
        double sinceFirst = clock.UnscaledTime - _firstPress;
        bool isSecond = sinceFirst < DoubleClickSeconds || clock.FrameCount - _firstFrame < FramesToSee
            || (sinceFirst < SecondsToStop && clock.UnscaledTime - _lastPress < DoubleClickSeconds);
        _lastPress = clock.UnscaledTime;
        if (isSecond && (touch.Position - _firstPlace).Length() < DragThreshold * (UiRoot.Current?.Scale ?? 1)
            && (screen != _firstScreen || _wasOffSince || _firstTarget is { ActiveInHierarchy: false })) return true;
        (_firstPress, _firstFrame, _firstPlace) = (clock.UnscaledTime, clock.FrameCount, touch.Position);
        (_firstTarget, _firstScreen, _wasOffSince) = (touch.Hovered, screen, false);
        return false;
    }

    /// <summary>Clicks that find the input switched off belong to the quick ones, too.</summary>
    private void NotePresses()
    {
        if (_world!.Input.Events.Any(static e => e.Kind == InputKind.PointerDown)) _lastPress = _world.Clock.UnscaledTime;
    }

    private static SceneObject? ScreenOf(SceneObject? target)
    {
        while (target?.Parent is { } above && above != UiRoot.Current?.Object) target = above;
        return target;
    }
}
