using System.Numerics;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window.Input;

/// <summary>On a Mac nobody can listen beside the window library, which only compares buttons and places from frame to frame.</summary>
internal sealed class PolledInput(InputFeed feed)
{
    private static readonly Dictionary<KeyboardKey, Key> s_keys = CollectKeys();

    private readonly List<KeyboardKey> _down = [];
    private Vector2 _place;
    private bool _isDown;
    private bool _isNew;

    /// <summary>Call it each frame.</summary>
    public void Collect()
    {
        CollectPointer();
        CollectKeysAndLetters();
    }

    private void CollectPointer()
    {
        (bool wasNew, bool wasDown) = (_isNew, _isDown);
        _isDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        _isNew = _isDown && !wasDown;
        // Who lets go in the frame after the press has clicked, even if the pointer is at the next button by now.
        if (!wasNew || _isDown) _place = GameWindow.Pointer;
        feed.Turn(_isDown, _place);
        Vector2 wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != default) feed.Roll(MathF.Abs(wheel.X) > MathF.Abs(wheel.Y) ? wheel.X : wheel.Y, MathF.Abs(wheel.X) > MathF.Abs(wheel.Y));
    }

    /// <summary>
    /// Presses and letters come from two queues; a letter goes right behind its key, or it would land in the field that a later key leads to.
    /// What was pressed and let go within one frame is up in the next one.
    /// </summary>
    private void CollectKeysAndLetters()
    {
        for (int i = _down.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyPressedRepeat(_down[i])) feed.Press(s_keys[_down[i]]);
            else if (Raylib.IsKeyUp(_down[i]))
            {
                feed.Release(s_keys[_down[i]]);
                _down.RemoveAt(i);
            }
        }
        for (KeyboardKey key = (KeyboardKey)Raylib.GetKeyPressed(); key != KeyboardKey.Null; key = (KeyboardKey)Raylib.GetKeyPressed())
        {
            if (s_keys.TryGetValue(key, out Key known))
            {
                feed.Press(known);
                _down.Add(key);
            }
            if (IsWriting(key) && !_down.Exists(static held => s_keys[held] == Key.LeftControl)) WriteLetter();
        }
        while (WriteLetter())
        {
            // Held keys and composed letters have no press of their own.
        }
    }

    private static bool IsWriting(KeyboardKey key) => key is <= KeyboardKey.Grave or (>= KeyboardKey.Kp0 and < KeyboardKey.KpEnter);

    private bool WriteLetter()
    {
        int letter = Raylib.GetCharPressed();
        if (letter > 0) feed.Write(char.ConvertFromUtf32(letter));
        return letter > 0;
    }

    /// <summary>Both sides call nearly all keys by the same names. The command key copies and pastes.</summary>
    private static Dictionary<KeyboardKey, Key> CollectKeys()
    {
        Dictionary<KeyboardKey, Key> keys = new Dictionary<KeyboardKey, Key>
        {
            [KeyboardKey.KpEnter] = Key.Enter,
            [KeyboardKey.RightShift] = Key.LeftShift,
            [KeyboardKey.RightControl] = Key.LeftControl,
            [KeyboardKey.RightAlt] = Key.LeftAlt,
            [KeyboardKey.LeftSuper] = Key.LeftControl,
            [KeyboardKey.RightSuper] = Key.LeftControl,
        };
        foreach (Key key in Enum.GetValues<Key>())
            if (key != Key.None && Enum.TryParse(key.ToString(), out KeyboardKey from)) keys[from] = key;
        return keys;
    }
}
