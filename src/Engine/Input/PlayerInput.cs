namespace Dravo.Engine;

public enum InputKind { PointerDown, PointerMove, PointerUp, Scroll, KeyDown, KeyUp, Composition, Text }

/// <summary>One thing that the player did. Positions are pixels from the bottom left.</summary>
/// <param name="Pointer">0 for the mouse, else the number of the finger.</param>
/// <param name="Text">What was written, or all that is being composed now.</param>
/// <param name="Amount">Steps of the wheel, up or to the left.</param>
/// <param name="IsLost">The pointer went up only because the player left the window: what he pressed isn't clicked.</param>
public readonly record struct InputEvent(
    InputKind Kind, Vector2 Position = default, int Pointer = 0, Key Key = Key.None, float Amount = 0, string? Text = null, bool IsSideways = false, bool IsLost = false);

/// <summary>
/// What the player does. The window (or a test) reports it at any time; the game sees it at the beginning of the next frame.
/// </summary>
public sealed class PlayerInput
{
    private readonly HashSet<Key> _down = [];
    private readonly HashSet<Key> _wentDown = [];
    private readonly List<int> _pointers = [];
    private List<InputEvent> _reported = [];
    private List<InputEvent> _events = [];
    private int _reached;

    /// <summary>What happened since the last frame, in order, up to the end of one click.</summary>
    public IReadOnlyList<InputEvent> Events => _events;

    /// <summary>Where the mouse or the last finger is.</summary>
    public Vector2 PointerPosition { get; private set; }

    public int TouchCount => _pointers.Count;

    public bool IsTouching(int pointer) => _pointers.Contains(pointer);

    public bool PointerWentDown { get; private set; }

    /// <summary>The word that an input method is still working on. It stands in the field with the focus, but isn't its text yet.</summary>
    public string Composition { get; private set; } = "";

    /// <summary>Where the player writes; null while no field has the focus. The input method shows its list of words there.</summary>
    public CaretPlace? Caret { get; set; }

    public void Report(in InputEvent e) => _reported.Add(e);

    /// <summary>What was clicked and hasn't been answered yet was meant for something that is gone.</summary>
    public void ForgetClicks() => _reported.RemoveAll(static e => e.Kind == InputKind.PointerDown);

    /// <summary>While an event is being answered, as it was then: Ctrl+A and the letters after it may lie within one frame.</summary>
    public bool IsDown(Key key) => _down.Contains(key);

    /// <summary>In this frame.</summary>
    public bool WentDown(Key key) => _wentDown.Contains(key);

    internal void BeginFrame()
    {
        (_events, _reported) = (_reported, _events);
        _reported.Clear();
        LeaveNextClick();
        _wentDown.Clear();
        PointerWentDown = false;
        _reached = 0;
        foreach (InputEvent e in _events) TakePointer(e);
    }

    /// <summary>Whoever answers the events one by one has come to this one.</summary>
    internal void Reach(int number)
    {
        for (; _reached <= number && _reached < _events.Count; _reached++) TakeKey(_events[_reached]);
    }

    /// <summary>What a click opens can be touched and typed into after the frame: a second click in the same one would go through it.</summary>
    private void LeaveNextClick()
    {
        int end = _events.FindIndex(static e => e.Kind == InputKind.PointerUp);
        int next = end < 0 ? -1 : _events.FindIndex(end, static e => e.Kind is InputKind.PointerDown or InputKind.KeyDown or InputKind.Composition or InputKind.Text);
        if (next < 0) return;
        _reported.AddRange(_events[next..]);
        _events.RemoveRange(next, _events.Count - next);
    }

    private void TakeKey(in InputEvent e)
    {
        if (e.Kind is InputKind.Composition or InputKind.Text) Composition = e.Kind == InputKind.Composition ? e.Text ?? "" : "";
        else if (e.Kind == InputKind.KeyUp) _down.Remove(e.Key);
        else if (e.Kind == InputKind.KeyDown && _down.Add(e.Key)) _wentDown.Add(e.Key);
    }

    private void TakePointer(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PointerDown:
                PointerPosition = e.Position;
                PointerWentDown = true;
                if (!_pointers.Contains(e.Pointer)) _pointers.Add(e.Pointer);
                break;
            case InputKind.PointerMove:
                PointerPosition = e.Position;
                break;
            case InputKind.PointerUp:
                PointerPosition = e.Position;
                _pointers.Remove(e.Pointer);
                break;
        }
    }
}
