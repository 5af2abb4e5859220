/*
 * Pushes made-up mouse and key events into SDL's own queue and follows them through SystemInput
 * and the UI stage to a text field. Click and Press only queue their events; nothing happens until
 * Frames lets the input report and the stage step. The window and the stage are field initialisers
 * and so exist before the constructor makes the input, and Dispose goes the other way round.
 */
using Dravo.Desktop.Window;
using Dravo.Desktop.Window.Input;
using Dravo.Tests.Ui;
using SDL;

namespace Dravo.Tests.Desktop;

/// <summary>What the system tells of mouse and keyboard, up to the text in the field.</summary>
[Collection("client")]
public sealed class SystemInputTests : IDisposable
{
    private readonly UiStage _ui = new();
    private readonly GameWindow _window = new(isHidden: true);
    private readonly SystemInput _input;
    private readonly InputField _field;

    public SystemInputTests()
    {
        _input = new SystemInput(_ui.World.Input, static () => { }, static () => { });
        _field = _ui.Build("""<screen><input name="f" width="200"/></screen>""").Find("f")!.GetComponent<InputField>()!;
    }

    public void Dispose()
    {
        _input.Dispose();
        _window.Dispose();
        _ui.Dispose();
    }

    [Fact]
    public void Letters_are_asked_for_while_a_field_has_the_focus()
    {
        Assert.False(IsWriting);
        Click(_field.Object);
        Frames();
        Assert.True(IsWriting);
        _field.IsFocused = false;
        Frames();
        Assert.False(IsWriting);
    }

    /// <summary>
    /// Control with A selects the whole text, so Backspace leaves nothing. With AltGr the A is no
    /// command and Backspace takes just the last letter: "old" becomes "ol". No "a" is typed in
    /// either case, as SDL sends text in events of its own and none is pushed here.
    /// </summary>
    [Theory]
    [InlineData(SDL_Keymod.SDL_KMOD_LCTRL, "")]
    [InlineData(SDL_Keymod.SDL_KMOD_RCTRL, "")]
    [InlineData(SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, "ol")] // AltGr, as Windows tells it
    [InlineData(SDL_Keymod.SDL_KMOD_MODE, "ol")]
    public void Commands_are_pressed_with_Control_alone(SDL_Keymod held, string expected)
    {
        (_field.IsFocused, _field.Text) = (true, "old");
        Frames();

        Press(SDL_Scancode.SDL_SCANCODE_A, SDL_Keycode.SDLK_A, held);
        Press(SDL_Scancode.SDL_SCANCODE_BACKSPACE, SDL_Keycode.SDLK_BACKSPACE);
        Frames();

        Assert.Equal(expected, _field.Text);
    }

    [Fact]
    public void Who_clicks_before_he_sees_a_page_clicks_on_nothing_there()
    {
        // Both clicks still wait in the queue when the page turns, so they must be dropped. The
        // third comes after the turn and counts.
        Click(_field.Object);
        Click(_field.Object);
        _input.TurnPage();
        Frames();
        Assert.False(_field.IsFocused);
        Click(_field.Object);
        Frames();
        Assert.True(_field.IsFocused);
    }

    private static unsafe bool IsWriting
    {
        get
        {
            int count;
            // SDL hands over the array of windows, so it has to be freed here, after the last use
            // of windows[0].
            SDL_Window** windows = SDL3.SDL_GetWindows(&count);
            bool isWriting = SDL3.SDL_TextInputActive(windows[0]);
            SDL3.SDL_free(windows);
            return isWriting;
        }
    }

    private void Frames()
    {
        for (int i = 0; i < 3; i++)
        {
            // Report goes first, so that the step which follows works with the events it has
            // passed on.
            _input.Report();
            _ui.Step();
        }
    }

    private static void Click(SceneObject target)
    {
        // The stage gives pixels while SDL's mouse events carry window units; the two differ on a
        // scaled display.
        Vector2 at = GameWindow.ToUnits(UiStage.PixelOf(target));
        foreach (SDL_EventType kind in new[] { SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP })
            Push(new SDL_Event { button = new SDL_MouseButtonEvent { type = kind, button = 1, down = kind == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, x = at.X, y = at.Y } });
    }

    private static void Press(SDL_Scancode place, SDL_Keycode key, SDL_Keymod held = 0)
    {
        foreach (SDL_EventType kind in new[] { SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_EventType.SDL_EVENT_KEY_UP })
            Push(new SDL_Event { key = new SDL_KeyboardEvent { type = kind, scancode = place, key = key, mod = held, down = kind == SDL_EventType.SDL_EVENT_KEY_DOWN } });
    }

    /// <summary>
    /// SDL copies the event into its queue, so the address of a parameter is enough. A refused
    /// event fails the test here and not later as a missing click.
    /// </summary>
    private static unsafe void Push(SDL_Event e) => Assert.True(SDL3.SDL_PushEvent(&e));
}
