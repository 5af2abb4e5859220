/*
 * Turns the world's input events into hovering, presses, drags, clicks and scrolling. While
 * enabled, Process takes the events in order: pointers go to ProcessPointer, which keeps one Touch
 * for each pointer id, text and keys go to the selected object. Hovering is brought up to date
 * before a press or release is handled, since both rely on what is under the pointer. While
 * disabled, NotePresses listens instead and only remembers when presses came.
 */
namespace Dravo.Engine.Ui;

/// <summary>
/// Brings what the player does to the widgets: the topmost touchable one under the pointer gets it. It sits on the UI's camera;
/// while it is disabled, the interface takes no input.
/// </summary>
public sealed partial class UiInput : Component
{
    /// <summary>Design pixels a pointer may tremble before a press becomes a drag.</summary>
    private const float DragThreshold = 10;

    private readonly List<Touch> _touches = [];
    private World? _world;
    private SceneObject? _selected;

    public static UiInput? Current { get; private set; }

    /// <summary>Gets a copy of every event.</summary>
    public static SceneObject? GenericHandler { get; set; }

    /// <summary>Hears of each click before what it is meant for does.</summary>
    public static Action<SceneObject>? Clicking { get; set; }

    /// <summary>Gets what no widget takes: clicks and drags on the world behind the interface.</summary>
    public static SceneObject? FallThrough { get; set; }

    /// <summary>Finds what stands behind the interface at a pixel: 3D objects that want touches.</summary>
    public static Func<Vector2, SceneObject?>? PickBehind { get; set; }

    /// <summary>What was pressed last; typed letters go there.</summary>
    public SceneObject? Selected
    {
        // A destroyed object reads as null, though the field still holds it.
        get => _selected.IsAlive() ? _selected : null;
        set => Select(value);
    }

    public IReadOnlyList<Touch> Touches => _touches;

    protected internal override void OnCreated() => Current = this;

    protected internal override void OnEnabled()
    {
        _world = World.Current;
        // Process and NotePresses take turns on the same event. Taking off a listener that was
        // never added does nothing, so the first enabling needs no check.
        _world.EventsIn -= NotePresses;
        _world.EventsIn += Process;
    }

    protected internal override void OnDisabled()
    {
        if (_world is not null)
        {
            _world.EventsIn -= Process;
            _world.EventsIn += NotePresses;
        }
        // The next Process first releases the pointers that were let go meanwhile, and a quick
        // second click or Enter counts as meant for what was there before, even on the same
        // screen.
        _wasOff = _click.HasChanged = _key.HasChanged = true;
    }

    protected internal override void OnDestroyed()
    {
        // OnDisabled leaves NotePresses listening, so it must come off here, or the world would go
        // on calling a destroyed component.
        if (_world is not null) _world.EventsIn -= NotePresses;
        // A newer one may have taken the place already and must keep it.
        if (Current == this) Current = null;
    }

    private void Process()
    {
        IReadOnlyList<InputEvent> events = _world!.Input.Events;
        if (_wasOff) FinishWhatWaited();
        // A handler may switch the input off halfway; the remaining events are then not delivered.
        for (int i = 0; i < events.Count && IsRunning; i++)
        {
            _world.Input.Reach(i);
            Process(events[i]);
        }
    }

    private void Process(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.PointerDown or InputKind.PointerMove or InputKind.PointerUp or InputKind.Scroll:
                ProcessPointer(e);
                break;
            case InputKind.Text:
                _key.Forget(); // whoever has written since then means it
                Notify(Selected, "OnInput", e.Text);
                break;
            // Swallows an Enter that follows too quickly; any other goes on to the next case. The
            // question comes last because asking it also notes the time of the press.
            case InputKind.KeyDown when e.Key == Key.Enter && Selected?.GetComponent<InputField>() is { TakesEnter: true } field && IsEnterMeantForAnother(ScreenOf(field.Object)!):
                break;
            case InputKind.KeyDown:
                Notify(Selected, "OnKey", e.Key);
                break;
        }
    }

    private void ProcessPointer(in InputEvent e)
    {
        Touch touch = TouchOf(e.Pointer);
        Touch.Current = touch;
        touch.IsProcessing = true;
        // A new finger has no earlier place: landing at (300, 200), it would else seem to have
        // come all the way from (0, 0). The mouse keeps its last position.
        touch.LastPosition = e.Kind == InputKind.PointerDown && e.Pointer > 0 ? e.Position : touch.Position;
        if (e.Kind != InputKind.Scroll) touch.Position = e.Position;
        Hover(touch, Pick(touch.Position));
        if (e.Kind != InputKind.Scroll) Move(touch, e.Kind == InputKind.PointerMove && !touch.IsDown);
        switch (e.Kind)
        {
            case InputKind.PointerDown: Press(touch); break;
            case InputKind.PointerMove when touch.IsDown: Drag(touch); break;
            case InputKind.PointerUp:
                // A lost pointer still ends its press and its drag, but makes no click.
                touch.IsUsedUp |= e.IsLost;
                Release(touch);
                break;
            case InputKind.Scroll:
                Scroll(touch, e);
                Hover(touch, Pick(touch.Position)); // something else has come there
                Move(touch, !touch.IsDown);
                break;
        }
        touch.IsProcessing = false;
        // A finger is forgotten once it is lifted; touch 0, the mouse, stays and goes on hovering.
        if (e.Kind == InputKind.PointerUp && e.Pointer > 0) _touches.Remove(touch);
    }

    private Touch TouchOf(int pointer)
    {
        foreach (Touch touch in _touches)
            if (touch.Id == pointer) return touch;
        Touch added = new Touch(pointer);
        _touches.Add(added);
        return added;
    }

    private void Hover(Touch touch, SceneObject? target)
    {
        SceneObject? before = touch.Hovered;
        if (before == target) return;
        touch.Hovered = target;
        if (before.IsAlive()) Tell(before, "OnHover", false, static (e, o, on) => e.Hover?.Invoke(o, on));
        if (target is not null) Tell(target, "OnHover", true, static (e, o, on) => e.Hover?.Invoke(o, on));
        if (!touch.IsDown) ShowState(before, Style.ButtonState.Normal);
        // While the pointer is down, only the pressed button changes its look: pressed with the
        // pointer on it, normal once the pointer has left. Others show no hover.
        if (!touch.IsDown || touch.Pressed == target) ShowState(target, touch.IsDown ? Style.ButtonState.Pressed : Style.ButtonState.Hover);
        else ShowState(touch.Pressed, Style.ButtonState.Normal);
    }

    private void Press(Touch touch)
    {
        touch.IsDown = true;
        touch.IsDrag = touch.IsUsedUp = false;
        touch.TotalDrag = Vector2.Zero;
        touch.Dragged = null;
        touch.Pressed = null;
        // The touch stays down with nothing pressed, so its release clicks nothing and its drag
        // finds no target.
        if (IsMeantForAnother(touch) || (touch.Hovered is { } hovered && IsDeaf?.Invoke(hovered) == true)) return;
        touch.Pressed = touch.Hovered ?? (FallThrough.IsAlive() ? FallThrough : null);
        // Selects what is hovered, not FallThrough, so a press on the world behind clears the
        // selection.
        if (!LeavesCursor(touch.Hovered)) Select(touch.Hovered);
        // A list that catches the press is dragged from the first movement on, without the
        // threshold, and since Dragged is set, letting go is no click.
        if (ScrollView.At(touch.Hovered) is { } list && list.Catch()) touch.Dragged = list.Object;
        else ShowState(touch.Pressed, Style.ButtonState.Pressed);
        if (touch.Pressed is { } pressed) Tell(pressed, "OnPress", true, static (e, o, on) => e.Press?.Invoke(o, on));
    }

    /// <summary>Where a screen is about little else than a text, its buttons and rows leave the cursor there: what they do may be refused.</summary>
    private bool LeavesCursor(SceneObject? pressed) =>
        Selected is { } selected && selected.GetComponent<InputField>() is { TakesKeys: true } && ScreenOf(pressed) == ScreenOf(selected)
        && (pressed?.GetComponent<Button>() is not null || pressed?.GetComponent<TouchEvents>() is { Click: not null });

    private void Drag(Touch touch)
    {
        touch.TotalDrag += touch.Delta;
        if (touch.Dragged is null)
        {
            // The threshold is in design pixels: at a scale of 2 the pointer has to move 20 real
            // ones.
            if (touch.TotalDrag.Length() < DragThreshold * (UiRoot.Current?.Scale ?? 1)) return;
            touch.IsDrag = true;
            // The longer axis of the whole movement decides which way the drag goes. Until a
            // target is found, each further move looks again.
            touch.Dragged = FindDragTarget(touch.Pressed, isSideways: MathF.Abs(touch.TotalDrag.X) > MathF.Abs(touch.TotalDrag.Y));
            if (touch.Dragged is null) return;
            if (touch.Dragged != touch.Pressed) ShowState(touch.Pressed, Style.ButtonState.Normal);
        }
        // Dragged stays set when its object is destroyed, so the release still counts as the end
        // of a drag.
        if (!touch.Dragged.IsAlive()) return;
        Tell(touch.Dragged, "OnDrag", touch.Delta, static (e, o, by) => e.Drag?.Invoke(o, by));
    }

    private void Release(Touch touch)
    {
        // A release without a press is ignored, such as one that FinishWhatWaited has already
        // delivered.
        if (!touch.IsDown) return;
        touch.IsDown = false;
        // Both are cleared before anyone is told, so listeners find the touch already let go.
        SceneObject? pressed = touch.Pressed;
        SceneObject? dragged = touch.Dragged;
        touch.Pressed = null;
        touch.Dragged = null;
        if (pressed.IsAlive())
        {
            ShowState(pressed, pressed == touch.Hovered && touch.Id == 0 ? Style.ButtonState.Hover : Style.ButtonState.Normal);
            Tell(pressed, "OnPress", false, static (e, o, on) => e.Press?.Invoke(o, on));
        }
        if (dragged.IsAlive()) Tell(dragged, "OnDragEnd", 0, static (e, o, _) => e.DragEnd?.Invoke(o), hasArgument: false);
        // Asks again whether the pressed object is alive, because the listeners just called may
        // have destroyed it.
        if (dragged is not null || !pressed.IsAlive() || touch.IsUsedUp || !IsStillMeant(touch, pressed)) return;
        Click(pressed);
        if (!IsRunning) UseUpOthers(touch);
        RestAfterClick(touch, pressed);
    }

    private void Scroll(Touch touch, in InputEvent e)
    {
        ScrollView? list = ScrollView.At(touch.Hovered, e.IsSideways);
        // Sideways scrolling only serves a list that cannot move vertically; elsewhere it is
        // dropped.
        if (e.IsSideways && list is not { CanMoveVertically: false }) return;
        SceneObject? target = list?.Object ?? touch.Hovered ?? FallThrough;
        if (target.IsAlive()) Tell(target, "OnScroll", e.Amount, static (e, o, by) => e.Scroll?.Invoke(o, by));
    }
}
