/*
 * Turns presses, drags and the wheel into cursor moves, selections and scrolling. OnPress and
 * OnDrag ask PlaceUnder for the place in the text and hand it on through Move or Edit, so the view
 * follows the cursor; OnScroll changes only _scroll. A plain press sets the anchor from which a
 * later drag selects.
 */
namespace Dravo.Engine.Ui;

/// <summary>A click sets the cursor, a drag selects, a second click takes the word and a third one everything.</summary>
public sealed partial class InputField
{
    private const float DoubleClickSeconds = 0.4f;

    private int _clicks;
    /// <summary>
    /// Far enough back that a first press at time 0 and place 0 does not count as a second click.
    /// </summary>
    private double _lastClick = -1;
    private int _lastPlace;

    protected internal override bool TakesDrags => true;

    [Message]
    private void OnPress(bool isPressed)
    {
        if (!isPressed || Touch.Current is not { } touch) return;
        int place = PlaceUnder(touch);
        double now = World.Current.Clock.UnscaledTime;
        bool isAgain = now - _lastClick < DoubleClickSeconds && place == _lastPlace;
        (_clicks, _lastClick, _lastPlace) = (isAgain ? _clicks + 1 : 1, now, place);
        // In a password the second click already takes everything, so it does not show where words
        // end.
        if (_clicks == 1) Move(place, Keys.IsDown(Key.LeftShift));
        else if (_clicks == 2 && !IsPassword) Edit(static (edited, at) => edited.SelectWord(at), place);
        else SelectAll();
    }

    [Message]
    private void OnDrag(Vector2 delta)
    {
        if (Touch.Current is { } touch) Move(PlaceUnder(touch), selects: true);
    }

    /// <summary>The wheel moves a text that is longer than its field.</summary>
    [Message]
    private void OnScroll(float amount)
    {
        if (Lines < 2) return;
        _scroll = Limited(_scroll - new Vector2(0, amount * Map.LineHeight));
        Redraw();
    }

    private int PlaceUnder(Touch touch)
    {
        Vector3 local = Object.InverseTransformPoint(touch.WorldPosition);
        Vector2 corner = LocalBottomLeft + new Vector2(Padding.Left, ActualSize.Y - Padding.Top);
        Vector2 at = new Vector2(local.X - corner.X, corner.Y - local.Y) - Offset;
        return Whole(Map.PlaceAt(at.X, at.Y));
    }
}
