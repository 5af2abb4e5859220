using System.Numerics;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>Reports what mouse and keyboard did since the last frame. Touch screens arrive as a mouse here.</summary>
public sealed class InputFeed(PlayerInput input)
{
    private const float WheelStep = 1;

    private static readonly (KeyboardKey From, Key To)[] Keys = CollectKeys();

    private Vector2 _pointer = new(-1, -1);

    public void Report()
    {
        ReportPointer();
        ReportKeys();
        for (int letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
        {
            input.Report(new InputEvent(InputKind.Text, Text: char.ConvertFromUtf32(letter)));
        }
    }

    private void ReportPointer()
    {
        Vector2 place = FindPointer();
        if (place != _pointer)
        {
            _pointer = place;
            input.Report(new InputEvent(InputKind.PointerMove, place));
        }
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
        {
            input.Report(new InputEvent(InputKind.PointerDown, place));
        }
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
        {
            input.Report(new InputEvent(InputKind.PointerUp, place));
        }
        float wheel = Raylib.GetMouseWheelMove();
        if (wheel != 0)
        {
            input.Report(new InputEvent(InputKind.Scroll, place, Amount: wheel * WheelStep));
        }
    }

    /// <summary>Real pixels from the lower left corner.</summary>
    private static Vector2 FindPointer()
    {
        (int width, int height) = GameWindow.PixelSize;
        Vector2 place = Raylib.GetMousePosition() * new Vector2(width / (float)Raylib.GetScreenWidth(), height / (float)Raylib.GetScreenHeight());
        return new Vector2(place.X, height - place.Y);
    }

    /// <summary>A key that is held repeats itself, as in any text field.</summary>
    private void ReportKeys()
    {
        foreach ((KeyboardKey from, Key to) in Keys)
        {
            if (Raylib.IsKeyPressed(from) || Raylib.IsKeyPressedRepeat(from))
            {
                input.Report(new InputEvent(InputKind.KeyDown, Key: to));
            }
            else if (Raylib.IsKeyReleased(from))
            {
                input.Report(new InputEvent(InputKind.KeyUp, Key: to));
            }
        }
    }

    /// <summary>Both sides call nearly all keys by the same names.</summary>
    private static (KeyboardKey From, Key To)[] CollectKeys()
    {
        var keys = new List<(KeyboardKey, Key)> { (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.RightShift, Key.LeftShift), (KeyboardKey.RightControl, Key.LeftControl) };
        foreach (Key key in Enum.GetValues<Key>())
        {
            if (key != Key.None && Enum.TryParse(key.ToString(), out KeyboardKey from))
            {
                keys.Add((from, key));
            }
        }
        return [.. keys];
    }
}
