using System.Numerics;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>Reports what mouse and keyboard did since the last frame. Touch screens arrive as a mouse here.</summary>
/// <param name="toggleFullScreen">What the keys for it do; the game never hears of them.</param>
public sealed class InputFeed(PlayerInput input, Action toggleFullScreen)
{
    private const float WheelStep = 1;

    private static readonly Dictionary<KeyboardKey, Key> s_keys = CollectKeys();

    private readonly ButtonWatch? _watch = ButtonWatch.Begin();
    private readonly PointerFeed _pointer = new(input);
    private readonly List<(KeyboardKey Pressed, Key Known)> _down = [];

    public void Report()
    {
        ReportPointer();
        ReportKeys();
    }

    private void ReportPointer()
    {
        Vector2 place = GameWindow.Pointer;
        _pointer.Report(Raylib.IsMouseButtonDown(MouseButton.Left), place, _watch is null ? null : CollectTurns(_watch));
        float wheel = Raylib.GetMouseWheelMove();
        if (wheel != 0)
        {
            input.Report(new InputEvent(InputKind.Scroll, place, Amount: wheel * WheelStep));
        }
    }

    /// <summary>Without the presses that another window got, be it beside this one or above it.</summary>
    private static List<ButtonTurn> CollectTurns(ButtonWatch watch)
    {
        List<ButtonTurn> turns = [];
        (int width, int height) = GameWindow.UnitSize;
        while (watch.TryTake(out ButtonTurn turn))
        {
            Vector2 place = turn.Place - Raylib.GetWindowPosition();
            bool isInside = place is { X: >= 0, Y: >= 0 } && place.X < width && place.Y < height;
            if (!turn.IsDown || (isInside && Raylib.IsCursorOnScreen()))
            {
                turns.Add(turn with { Place = GameWindow.ToPixels(place) });
            }
        }
        return turns;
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
            if (Raylib.IsKeyPressedRepeat(_down[i].Pressed))
            {
                input.Report(new InputEvent(InputKind.KeyDown, Key: _down[i].Known));
            }
            else if (Raylib.IsKeyUp(_down[i].Pressed))
            {
                input.Report(new InputEvent(InputKind.KeyUp, Key: _down[i].Known));
                _down.RemoveAt(i);
            }
        }
        for (KeyboardKey key = (KeyboardKey)Raylib.GetKeyPressed(); key != KeyboardKey.Null; key = (KeyboardKey)Raylib.GetKeyPressed())
        {
            while (TypedText.IsHeard && ReportText(ofKey: false))
            {
                // An input method hands over its word before the key that ended it.
            }
            if (IsForWindow(key))
            {
                toggleFullScreen();
            }
            else if (s_keys.TryGetValue(IsDown(Key.LeftControl) ? KeyboardLayout.LetterOn(key) : key, out Key known))
            {
                input.Report(new InputEvent(InputKind.KeyDown, Key: known));
                _down.Add((key, known));
            }
            if (TypedText.IsHeard || (IsWriting(key) && !IsDown(Key.LeftControl)))
            {
                ReportLetter();
            }
        }
        while (ReportLetter())
        {
            // Held keys and composed letters have no press of their own.
        }
    }

    /// <summary>The two ways to full screen that players know.</summary>
    private bool IsForWindow(KeyboardKey key) =>
        key == KeyboardKey.F11 || (key is KeyboardKey.Enter or KeyboardKey.KpEnter && IsDown(Key.LeftAlt));

    private bool IsDown(Key key) => _down.Exists(down => down.Known == key);

    private static bool IsWriting(KeyboardKey key) => key is <= KeyboardKey.Grave or (>= KeyboardKey.Kp0 and < KeyboardKey.KpEnter);

    private bool ReportLetter()
    {
        if (TypedText.IsHeard) return ReportText(ofKey: true);
        int letter = Raylib.GetCharPressed();
        if (letter > 0)
        {
            input.Report(new InputEvent(InputKind.Text, Text: char.ConvertFromUtf32(letter)));
        }
        return letter > 0;
    }

    private bool ReportText(bool ofKey)
    {
        bool isThere = TypedText.TryTake(ofKey, out string text);
        if (text.Length > 0) input.Report(new InputEvent(InputKind.Text, Text: text));
        return isThere;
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
