/*
 * Lays out the edited text, keeps the cursor in view and paints the field. Edits end in ShowCaret,
 * which asks for a scroll and restarts the blink; the next Draw then runs FollowCaret before it
 * reads Offset, since that depends on _scroll. Map and Block are made together on demand and kept
 * until the text, the password mode, the room or the composition changes.
 */
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>Where text and cursor stand. The text moves in its room so that the cursor stays in view.</summary>
public sealed partial class InputField
{
    private const float BlinkSeconds = 0.5f;
    private const float ScrollBarWidth = 8;

    private TextBlock? _block;
    private CaretMap? _map;
    /// <summary>
    /// Room and composition are compared on each read of Map; a new text clears _map instead.
    /// </summary>
    private (Vector2 Room, string Composition) _laidFor;
    private Vector2 _scroll;
    private bool _mustFollow = true;
    private double _shownSince;
    private bool _isCaretOn = true;

    /// <summary>Going up and down keeps to the column in which it began.</summary>
    private float? _wantedX;

    private static TextStyle TextStyle => TextRole.Body with { Colour = Palette.Cream, Size = 15 };

    private Vector2 Room => ActualSize - new Vector2(Padding.Width, Padding.Height);

    private TextBlock Block
    {
        get
        {
            // Reading Map first makes _block, or renews it when it no longer fits.
            _ = Map;
            return _block!;
        }
    }

    private CaretMap Map
    {
        get
        {
            if (_map is not null && _laidFor == (Room, Composition)) return _map;
            _laidFor = (Room, Composition);
            string shown = _edited.Text.Insert(_edited.Caret, Composition);
            // One dot for each UTF-16 unit, not for each sign, so that places in the map stay
            // those of the text.
            if (IsPassword) shown = new string('•', shown.Length);
            _block = TextMeasure.LayTyped(shown, TextStyle, Lines > 1 ? MathF.Max(20, Room.X - ScrollBarWidth) : 0);
            return _map = new CaretMap(_block);
        }
    }

    /// <summary>From the corner of the field's room to that of the text, y down.</summary>
    private Vector2 Offset
    {
        get
        {
            Vector2 rest = Room - new Vector2(Block.Width, Block.Height);
            if (Lines > 1) return -_scroll;
            // A line with room to spare is aligned and ignores the scroll: a room of 196, a text
            // of 100 and a factor of 0.5 give 48. A longer line follows the scroll.
            return new Vector2(rest.X > 0 ? rest.X * Align.Offset().X : -_scroll.X, rest.Y / 2);
        }
    }

    protected internal override void OnFrame()
    {
        // Comes before the focus check, so that losing the focus, which empties Composition, is
        // noticed as well.
        FollowComposition();
        if (!IsFocused) return;
        // On for one half second, off for the next: 0.7 s after the last step gives 1, which is
        // odd, so off; 1.1 s gives 2, so on.
        bool isOn = (int)((World.Current.Clock.UnscaledTime - _shownSince) / BlinkSeconds) % 2 == 0;
        Change(ref _isCaretOn, isOn);
    }

    protected internal override void Draw(StyleKit kit, Box box)
    {
        kit.Controls.Field(box, IsFocused);
        Box room = new Box(box.X + Padding.Left, box.Y + Padding.Top, Room.X, Room.Y);
        if (_mustFollow) FollowCaret();
        // The cursor may stand right on the edge.
        kit.Canvas.PushClip(new Box(room.X - 2, room.Y - 1, room.Width + 4, room.Height + 2));
        (float x, float y) = (room.X + Offset.X, room.Y + Offset.Y);
        if (IsFocused && _edited.HasSelection) DrawSelection(kit.Canvas, x, y);
        if (Block.Text.Plain.Length > 0) kit.Canvas.Write(Block, x, y);
        else DrawHint(kit.Canvas, room, y);
        Underline(kit.Canvas, x, y);
        if (IsFocused && _isCaretOn) DrawCaret(kit.Canvas, x, y);
        kit.Canvas.PopClip();
        if (Lines > 1 && Block.Height > room.Height + 1)
            kit.Controls.ScrollBar(new Box(room.Right - 5, room.Y, 7, room.Height), _scroll.Y / Block.Height, room.Height / Block.Height);
    }

    private void DrawHint(Canvas canvas, Box room, float y)
    {
        if (IsFocused && Align != Pivot.Left) return;
        float align = Align.Offset().X;
        TextStyle style = TextStyle with { Colour = Palette.Muted.WithAlpha(150) };
        canvas.Write(Hint, room.X + room.Width * align, y + Block.Lines[0].BaseLine, style, align, room.Width);
    }

    private void DrawSelection(Canvas canvas, float x, float y)
    {
        for (int line = Map.LineOf(_edited.Start); line <= Map.LineOf(_edited.End); line++)
            foreach ((float left, float right) in Map.PartsOf(line, _edited.Start, _edited.End))
                canvas.Fill(new Box(x + left, y + line * Map.LineHeight, right - left, Map.LineHeight), Palette.Experience.Fade(130));
    }

    private void DrawCaret(Canvas canvas, float x, float y)
    {
        float top = y + Map.LineOf(ShownCaret) * Map.LineHeight;
        canvas.Fill(new Box(canvas.Snap(x + Map.XOf(ShownCaret)) - 1, top, 2, Map.LineHeight), Palette.Gold);
    }

    /// <summary>After every step the cursor is there at once, not only with its next blink.</summary>
    private void ShowCaret()
    {
        _mustFollow = true;
        // StepLine sets this again after its Move, because each Edit comes through here.
        _wantedX = null;
        _isCaretOn = true;
        _shownSince = World.Current.Clock.UnscaledTime;
        Redraw();
    }

    private void FollowCaret()
    {
        // Cleared so that the wheel can take the cursor out of view until the next step.
        _mustFollow = false;
        float x = Map.XOf(ShownCaret);
        float top = Map.LineOf(ShownCaret) * Map.LineHeight;
        // Scrolls only as far as needed: with lines of 20 in a room of 60, a cursor top of 80
        // allows 40 to 80, so 0 becomes 40 and 50 stays. The inner Max keeps the upper bound from
        // falling below the lower one, on which Math.Clamp would throw, when the room is smaller
        // than a line.
        _scroll = Limited(new Vector2(
            Lines > 1 ? 0 : Math.Clamp(_scroll.X, x - Room.X, MathF.Max(x - Room.X, x)),
            Math.Clamp(_scroll.Y, top + Map.LineHeight - Room.Y, MathF.Max(top + Map.LineHeight - Room.Y, top))));
    }

    private Vector2 Limited(Vector2 scroll) =>
        Vector2.Clamp(scroll, Vector2.Zero, Vector2.Max(Vector2.Zero, new Vector2(Block.Width, Block.Height) - Room));
}
