using System.Numerics;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>Reports what mouse and keyboard did since the last frame. Touch screens arrive as a mouse here.</summary>
public sealed class InputFeed(PlayerInput input)
{
    private const float WheelStep = 1;

    private static readonly Dictionary<KeyboardKey, Key> s_keys = CollectKeys();

    private readonly QuickClicks? _quickClicks = QuickClicks.Watch();
    private readonly List<KeyboardKey> _down = [];
    private bool _wasPressed;
    private Vector2 _pointer = new(-1, -1);

    public void Report()
    {
        ReportPointer();
        ReportKeys();
    }

    /// <summary>
    /// In a slow frame the pointer may have gone on to the next button: who lets go in the frame after the press has clicked, and
    /// the click belongs where it began.
    /// </summary>
    private void ReportPointer()
    {
        Vector2 place = ToPixels(Raylib.GetMousePosition());
        bool isPressed = Raylib.IsMouseButtonPressed(MouseButton.Left);
        if (_quickClicks?.TryFindLost(isPressed, out Vector2 onDesktop) == true && Raylib.IsWindowFocused() && InWindow(onDesktop) is { } lost)
        {
            Report(InputKind.PointerDown, lost);
            Report(InputKind.PointerUp, lost);
        }
        if (isPressed)
        {
            Report(InputKind.PointerDown, place);
        }
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
        {
            Report(InputKind.PointerUp, _wasPressed ? _pointer : place);
        }
        _wasPressed = isPressed;
        MoveTo(place);
        float wheel = Raylib.GetMouseWheelMove();
        if (wheel != 0)
        {
            input.Report(new InputEvent(InputKind.Scroll, place, Amount: wheel * WheelStep));
        }
    }

    private void Report(InputKind button, Vector2 place)
    {
        MoveTo(place);
        input.Report(new InputEvent(button, place));
    }

    private void MoveTo(Vector2 place)
    {
        if (place == _pointer)
        {
            return;
        }
        _pointer = place;
        input.Report(new InputEvent(InputKind.PointerMove, place));
    }

    /// <summary>None for what lies beside the window.</summary>
    private static Vector2? InWindow(Vector2 onDesktop)
    {
        Vector2 place = onDesktop - Raylib.GetWindowPosition();
        bool isInside = place is { X: >= 0, Y: >= 0 } && place.X < Raylib.GetScreenWidth() && place.Y < Raylib.GetScreenHeight();
        return isInside ? ToPixels(place) : null;
    }

    /// <summary>Real pixels from the lower left corner.</summary>
    private static Vector2 ToPixels(Vector2 inWindow)
    {
        (int width, int height) = GameWindow.PixelSize;
        Vector2 place = inWindow * new Vector2(width / (float)Raylib.GetScreenWidth(), height / (float)Raylib.GetScreenHeight());
        return new Vector2(place.X, height - place.Y);
    }

    /// <summary>
    /// Presses and letters come from two queues, so that none is lost; in a slow frame a letter goes right behind its key, or it
    /// would land in the field that a later key leads to. What was pressed and let go within one frame is up in the next one.
    /// A key that is held repeats itself, as in any text field.
    /// </summary>
    private void ReportKeys()
    {
        for (int i = _down.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyPressedRepeat(_down[i]))
            {
                input.Report(new InputEvent(InputKind.KeyDown, Key: s_keys[_down[i]]));
            }
            else if (Raylib.IsKeyUp(_down[i]))
            {
                input.Report(new InputEvent(InputKind.KeyUp, Key: s_keys[_down[i]]));
                _down.RemoveAt(i);
            }
        }
        for (KeyboardKey key = (KeyboardKey)Raylib.GetKeyPressed(); key != KeyboardKey.Null; key = (KeyboardKey)Raylib.GetKeyPressed())
        {
            if (IsForWindow(key))
            {
                GameWindow.ToggleFullScreen();
            }
            else if (s_keys.TryGetValue(key, out Key known))
            {
                input.Report(new InputEvent(InputKind.KeyDown, Key: known));
                _down.Add(key);
            }
            if (IsWriting(key) && !_down.Exists(static down => s_keys[down] == Key.LeftControl))
            {
                ReportLetter();
            }
        }
        while (ReportLetter())
        {
            // Held keys and composed letters have no press of their own.
        }
    }

    /// <summary>The two ways to full screen that players know; the game never hears of them.</summary>
    private bool IsForWindow(KeyboardKey key) =>
        key == KeyboardKey.F11 || (key is KeyboardKey.Enter or KeyboardKey.KpEnter && _down.Exists(static down => s_keys[down] == Key.LeftAlt));

    private static bool IsWriting(KeyboardKey key) => key is <= KeyboardKey.Grave or (>= KeyboardKey.Kp0 and < KeyboardKey.KpEnter);

    private bool ReportLetter()
    {
        int letter = Raylib.GetCharPressed();
        if (letter > 0)
        {
            input.Report(new InputEvent(InputKind.Text, Text: char.ConvertFromUtf32(letter)));
        }
        return letter > 0;
    }

    /// <summary>Both sides call nearly all keys by the same names.</summary>
    private static Dictionary<KeyboardKey, Key> CollectKeys()
    {
        Dictionary<KeyboardKey, Key> keys = new Dictionary<KeyboardKey, Key>
        {
            [KeyboardKey.KpEnter] = Key.Enter,
            [KeyboardKey.RightShift] = Key.LeftShift,
            [KeyboardKey.RightControl] = Key.LeftControl,
            [KeyboardKey.RightAlt] = Key.LeftAlt,
        };
        foreach (Key key in Enum.GetValues<Key>())
        {
            if (key != Key.None && Enum.TryParse(key.ToString(), out KeyboardKey from))
            {
                keys[from] = key;
            }
        }
        if (OperatingSystem.IsMacOS())
        {
            // The command key copies and pastes there.
            (keys[KeyboardKey.LeftSuper], keys[KeyboardKey.RightSuper]) = (Key.LeftControl, Key.LeftControl);
        }
        return keys;
    }
}
