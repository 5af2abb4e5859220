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

    private readonly FirstHalf _click = new(), _key = new();
    private Vector2 _firstPlace;

    /// <summary>The Enter key answers whatever lies in front, and is pressed twice as quickly.</summary>
    public bool IsEnterMeantForAnother(SceneObject screen) => _key.IsBeforeAnother(_world!.Clock, screen, screen);

    /// <summary>The screen has closed, or asks something else now: presses that follow as quickly are meant for what was there.</summary>
    public void NoteChange(SceneObject screen)
    {
        _click.NoteChange(screen);
        _key.NoteChange(screen);
    }

    private bool IsMeantForAnother(Touch touch)
    {
        if ((touch.Position - _firstPlace).Length() >= DragThreshold * (UiRoot.Current?.Scale ?? 1)) _click.Forget();
        if (_click.IsBeforeAnother(_world!.Clock, touch.Hovered, ScreenOf(touch.Hovered))) return true;
        _firstPlace = touch.Position;
        return false;
    }

    /// <summary>Presses that find the input switched off belong to the quick ones, too.</summary>
    private void NotePresses()
    {
        foreach (InputEvent e in _world!.Input.Events)
        {
            if (e.Kind == InputKind.PointerDown) _click.Last = _world.Clock.UnscaledTime;
            if (e is { Kind: InputKind.KeyDown, Key: Key.Enter }) _key.Last = _world.Clock.UnscaledTime;
        }
    }

    private static SceneObject? ScreenOf(SceneObject? target)
    {
        while (target?.Parent is { } above && above != UiRoot.Current?.Object) target = above;
        return target;
    }

    private sealed class FirstHalf
    {
        private double _at = -1;
        private int _frame = -FramesToSee;
        private SceneObject? _target, _screen;

        public double Last { get; set; } = -1;

        /// <summary>The input has been off since, or the screen is about something else.</summary>
        public bool HasChanged { get; set; }

        public void Forget() => (_at, _frame, Last) = (-1, -FramesToSee, -1);

        public void NoteChange(SceneObject screen) => HasChanged |= screen == _screen;

        // Presses that are let through begin anew: whoever goes on and on where nothing changes loses none.
        public bool IsBeforeAnother(GameClock clock, SceneObject? target, SceneObject? screen)
        {
            double since = clock.UnscaledTime - _at;
            bool isSecond = since < DoubleClickSeconds || clock.FrameCount - _frame < FramesToSee || (since < SecondsToStop && clock.UnscaledTime - Last < DoubleClickSeconds);
            Last = clock.UnscaledTime;
            if (isSecond && (screen != _screen || HasChanged || _target is { ActiveInHierarchy: false })) return true;
            (_at, _frame, _target, _screen, HasChanged) = (clock.UnscaledTime, clock.FrameCount, target, screen, false);
            return false;
        }
    }
}
