using System.Numerics;
using Dravo.Engine;

namespace Dravo.Desktop.Window.Input;

/// <summary>
/// Reports what mouse and keyboard do, in the order in which it is done, however much of it happens within one frame. Touch screens
/// arrive as a mouse here.
/// </summary>
/// <param name="toggleFullScreen">What the keys for it do; the game never hears of them.</param>
public sealed class InputFeed(PlayerInput input, Action toggleFullScreen)
{
    private readonly HashSet<Key> _down = [];
    private Vector2 _place = new(-1, -1);
    private string _composition = "";
    private bool _isPressed;
    private bool _isToggling;

    /// <summary>An input method is working on a word.</summary>
    public bool IsComposing => _composition.Length > 0;

    /// <summary>Call it each frame.</summary>
    public void Follow(Vector2 pointer)
    {
        MoveTo(pointer);
        if (_isToggling) toggleFullScreen();
        _isToggling = false;
    }

    /// <summary>Who leaves the window lets go of everything in it: nobody tells it of the releases.</summary>
    public void Leave()
    {
        EndWord();
        if (_isPressed) input.Report(new InputEvent(InputKind.PointerUp, _place, IsLost: true));
        _isPressed = false;
        foreach (Key key in _down.ToArray()) Release(key);
    }

    /// <summary>The left button went down or up.</summary>
    public void Turn(bool isDown, Vector2 place)
    {
        if (isDown == _isPressed) return;
        if (isDown) EndWord();
        _isPressed = isDown;
        MoveTo(place);
        input.Report(new InputEvent(isDown ? InputKind.PointerDown : InputKind.PointerUp, place));
    }

    /// <param name="steps">Up, or to the left.</param>
    public void Roll(float steps, bool isSideways = false) => input.Report(new InputEvent(InputKind.Scroll, _place, Amount: steps, IsSideways: isSideways));

    /// <summary>A key that is held does it again and again, as in any text field.</summary>
    public void Press(Key key)
    {
        if (key == Key.None) return;
        bool isNew = _down.Add(key);
        if (key == Key.F11 || (key == Key.Enter && _down.Contains(Key.LeftAlt))) _isToggling |= isNew; // the two ways to full screen that players know
        else input.Report(new InputEvent(InputKind.KeyDown, Key: key));
    }

    public void Release(Key key)
    {
        if (_down.Remove(key)) input.Report(new InputEvent(InputKind.KeyUp, Key: key));
    }

    /// <summary>What is held while a key is pressed. Its own press may have been told to another window.</summary>
    public void Hold(bool shift, bool control, bool alt)
    {
        Hold(Key.LeftShift, shift);
        Hold(Key.LeftControl, control);
        Hold(Key.LeftAlt, alt);
    }

    /// <param name="text">A letter, or all that an input method hands over at once.</param>
    public void Write(string text)
    {
        _composition = "";
        string letters = string.Concat(text.Where(static sign => !char.IsControl(sign)));
        if (letters.Length > 0) input.Report(new InputEvent(InputKind.Text, Text: letters));
    }

    /// <param name="text">All that is being composed now.</param>
    public void Compose(string text)
    {
        if (text == _composition) return;
        _composition = text;
        input.Report(new InputEvent(InputKind.Composition, Text: text));
    }

    /// <summary>Whoever writes Korean and clicks on "Send" has not ended his last syllable, and no input method hands it over then.</summary>
    private void EndWord()
    {
        if (IsComposing) Write(_composition);
    }

    private void Hold(Key key, bool isHeld)
    {
        if (isHeld == _down.Contains(key)) return;
        if (isHeld) Press(key);
        else Release(key);
    }

    private void MoveTo(Vector2 place)
    {
        if (place == _place) return;
        _place = place;
        input.Report(new InputEvent(InputKind.PointerMove, place));
    }
}
