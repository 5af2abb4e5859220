using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using System.Text;
using Dravo.Engine;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Window.Input;

/// <summary>Tells the game what the system tells of mouse, keyboard and window, in its order. Begin it when the window has opened.</summary>
public sealed unsafe class SystemInput : IDisposable
{
    private static readonly Vector2 s_outside = new(-1, -1);
    private static readonly TimeSpan s_answer = TimeSpan.FromSeconds(0.1);

    private static SystemInput? s_current;

    private readonly PlayerInput _input;
    private readonly InputFeed _feed;
    private readonly Action _nextPicture;
    private readonly FieldWriter _writer = new();
    private Vector2? _pointer;
    private long _reportedAt = Stopwatch.GetTimestamp();
    private ExceptionDispatchInfo? _fault;
    private bool _isNewPage;

    /// <param name="nextPicture">Called while the player drags an edge of the window, which on some systems keeps <see cref="Report"/> from returning.</param>
    public SystemInput(PlayerInput input, Action toggleFullScreen, Action nextPicture)
    {
        (_input, _nextPicture) = (input, nextPicture);
        _feed = new InputFeed(input, toggleFullScreen);
        s_current = this;
        InputService.Watch();
        SDL_AddEventWatch(&Watch, 0);
    }

    /// <summary>The player has closed the window.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>Call it each frame.</summary>
    public void Report()
    {
        if (_isNewPage) ForgetClicks();
        _writer.Follow(_input.Caret);
        SDL_Event e;
        while (SDL_PollEvent(&e)) Take(e);
        TimeSpan picture = Stopwatch.GetElapsedTime(_reportedAt);
        _reportedAt = Stopwatch.GetTimestamp();
        if (_writer.IsOpen && OperatingSystem.IsLinux()) TakeAnswers(picture / 8);
        _fault?.Throw();
        _feed.Follow(_pointer is { } place ? GameWindow.ToPixels(place) : s_outside);
    }

    /// <summary>Call it when another page opens. Its first picture may take seconds, and whoever clicks until then sees the page before.</summary>
    public void TurnPage() => _isNewPage = true;

    /// <summary>Call it when the player turns to another window, before the window library makes his input method forget what it hasn't handed over.</summary>
    public static void KeepWord() => s_current?.TakeWord();

    public void Dispose()
    {
        SDL_RemoveEventWatch(&Watch, 0);
        s_current = null;
    }

    /// <summary>An input method answers letter by letter, and each answer has to be fetched: where pictures are slow, typing would lag behind for seconds.</summary>
    private void TakeAnswers(TimeSpan patience)
    {
        SDL_Event e;
        while ((patience - Stopwatch.GetElapsedTime(_reportedAt)).TotalMilliseconds is >= 1 and var left && SDL_WaitEventTimeout(&e, (int)left)) Take(e);
    }

    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: IsClosing = true; break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: _feed.Leave(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: _pointer = null; break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: _pointer = new Vector2(e.motion.x, e.motion.y); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: TakeButton(e.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: TakeWheel(e.wheel); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP: TakeKey(e.key); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: _feed.Compose(e.edit.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: _feed.Write(e.text.GetText() ?? ""); break;
        }
    }

    private void ForgetClicks()
    {
        _isNewPage = false;
        SDL_PumpEvents();
        SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN);
        _input.ForgetClicks();
    }

    private void TakeButton(in SDL_MouseButtonEvent e)
    {
        if (e.Button != SDLButton.SDL_BUTTON_LEFT) return;
        _pointer = new Vector2(e.x, e.y);
        if (e.down && _feed.IsComposing) FieldWriter.Break();
        else if (e.down) TakeWord();
        _feed.Turn(e.down, GameWindow.ToPixels(_pointer.Value));
    }

    /// <summary>Some input methods tell nothing of the word that they work on. It comes before the answer.</summary>
    private void TakeWord()
    {
        if (!_writer.IsOpen || _feed.IsComposing || !InputService.AskForWord()) return;
        long since = Stopwatch.GetTimestamp();
        SDL_Event e;
        while (Stopwatch.GetElapsedTime(since) < s_answer)
        {
            SDL_PumpEvents();
            while (SDL_PeepEvents(&e, 1, SDL_EventAction.SDL_GETEVENT, (uint)SDL_EventType.SDL_EVENT_KEY_DOWN, (uint)SDL_EventType.SDL_EVENT_TEXT_INPUT) == 1)
            {
                if (e.Type == SDL_EventType.SDL_EVENT_KEY_UP && e.key.key == SDL_Keycode.SDLK_PAUSE) return;
                Take(e);
            }
            SDL_Delay(1);
        }
    }

    private void TakeWheel(in SDL_MouseWheelEvent e)
    {
        if (e.y != 0) _feed.Roll(e.y);
        if (e.x != 0) _feed.Roll(-e.x, isSideways: true);
    }

    private void TakeKey(in SDL_KeyboardEvent e)
    {
        // AltGr is the key for a third letter; commands are pressed without it. The command key of a Mac does what Control does elsewhere.
        const SDL_Keymod alt = SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_MODE;
        SDL_Keymod control = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        _feed.Hold((e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0, (e.mod & control) != 0, (e.mod & alt) != 0);
        Key key = SystemKeys.Find(e.key);
        if (e.down) _feed.Press(key);
        else _feed.Release(key);
        // Nobody makes letters of them any more.
        if (e.down && InputService.HasEnded && (e.mod & (control | alt)) == 0 && Rune.IsValid((int)e.key)) _feed.Write($"{new Rune((int)e.key)}");
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint unused, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 != 0) s_current?.ShowDragged();
        if (e->Type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN) FieldWriter.Expect();
        return true;
    }

    /// <summary>No exception can pass through the system's own code.</summary>
    private void ShowDragged()
    {
        if (_fault is not null) return;
        try
        {
            _nextPicture();
        }
        catch (Exception fault)
        {
            _fault = ExceptionDispatchInfo.Capture(fault);
        }
    }
}
