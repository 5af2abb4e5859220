using System.Numerics;
using Dravo.Engine;

namespace Dravo.Desktop.Window;

/// <summary>The left button went down or up.</summary>
public readonly record struct ButtonTurn(bool IsDown, Vector2 Place);

/// <summary>
/// Tells the game where the pointer went and where its button was pressed and let go, in this order, however much of it happened
/// within one frame.
/// </summary>
public sealed class PointerFeed(PlayerInput input)
{
    private const int FramesToHear = 2;

    private Vector2 _place = new(-1, -1);
    private bool _isDown;
    private bool _isNew;
    private int _framesApart;

    /// <param name="isDown">As the window found it at the end of the last frame, like the place.</param>
    /// <param name="turns">All since the last call; null where only the window tells of the button.</param>
    public void Report(bool isDown, Vector2 place, IReadOnlyList<ButtonTurn>? turns)
    {
        foreach (ButtonTurn turn in turns ?? [])
        {
            Turn(turn);
        }
        if (turns is { Count: > 0 })
        {
            _framesApart = 0;
            return; // the window's place is older than these
        }
        bool wasNew = _isNew;
        _isNew = false;
        _framesApart = isDown == _isDown ? 0 : _framesApart + 1;
        if (_framesApart >= (turns is null ? 1 : FramesToHear)) // not every touch screen is heard of otherwise
        {
            // Who lets go in the frame after the press has clicked, even if the pointer is at the next button by now.
            Turn(new ButtonTurn(isDown, wasNew && turns is null ? _place : place));
        }
        MoveTo(place);
    }

    private void Turn(ButtonTurn turn)
    {
        if (turn.IsDown == _isDown)
        {
            return;
        }
        (_isDown, _isNew) = (turn.IsDown, turn.IsDown);
        MoveTo(turn.Place);
        input.Report(new InputEvent(_isDown ? InputKind.PointerDown : InputKind.PointerUp, turn.Place));
    }

    private void MoveTo(Vector2 place)
    {
        if (place == _place)
        {
            return;
        }
        _place = place;
        input.Report(new InputEvent(InputKind.PointerMove, place));
    }
}
