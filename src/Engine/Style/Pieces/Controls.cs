/*
 * Draws input controls in the state that the caller passes in; nothing here remembers a value or
 * handles input. Bake registers the parts under fixed names, which the fields look up again, and
 * the drawing methods place a movable part, such as a knob or thumb, on a resting one. The slider
 * borrows its track from Bars, and the tick comes from Symbols.
 */
using Dravo.Engine.Drawing;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What the player sets or types: switches, check boxes, sliders, text fields and scroll bars.</summary>
public sealed class Controls(Canvas canvas, Symbols symbols, Bars bars)
{
    /// <summary>
    /// Baking and the place of the knob both use these measures, so the knob stays within the
    /// switch when they change.
    /// </summary>
    private const float SwitchWidth = 54;
    private const float SwitchHeight = 26;

    private static readonly SymbolStyle s_tick = new(Colours.Hex(0xE8FFC8), Colours.Hex(0x5CC65A), Colours.Hex(0x1A1430));

    private readonly Sprite _switchOn = canvas.Find("switch.on");
    private readonly Sprite _switchOff = canvas.Find("switch.off");
    private readonly Sprite _knob = canvas.Find("knob");
    private readonly Sprite _sliderKnob = canvas.Find("knob.slider");
    private readonly Sprite _checkBox = canvas.Find("check");
    private readonly Sprite _field = canvas.Find("field");
    private readonly Sprite _activeField = canvas.Find("field.active");
    private readonly Sprite _track = canvas.Find("scroll.track");
    private readonly Sprite _thumb = canvas.Find("scroll.thumb");

    public static void Bake(RecipeBook book)
    {
        book.Add("switch.on", SwitchWidth, SwitchHeight, 3, (pen, box) =>
            PaintSwitch(pen, box, Colours.Hex(0x2F7A3E), Colours.Hex(0x6FCB5C)));
        book.Add("switch.off", SwitchWidth, SwitchHeight, 3, (pen, box) =>
            PaintSwitch(pen, box, Colours.Hex(0x0A0E20), Colours.Hex(0x222C54)));
        book.Add("knob", 22, 22, 6, (pen, box) => PaintKnob(pen, box, Colours.Hex(0xFFF6DE), Colours.Hex(0xD8B070)));
        book.Add("knob.slider", 22, 22, 6, (pen, box) => PaintKnob(pen, box, Colours.Hex(0x5A70BC), Colours.Hex(0x1E2952)));
        book.Add("check", 24, 24, 3, PaintCheckBox);
        // Both fields have the same measures, so nothing shifts when one becomes active.
        book.AddStretchable("field", 32, 36, 2, 11, (pen, box) => PaintField(pen, box, false));
        book.AddStretchable("field.active", 32, 36, 2, 11, (pen, box) => PaintField(pen, box, true));
        book.AddStretchable("scroll.track", 8, 20, 1, 4, PaintTrack);
        book.AddStretchable("scroll.thumb", 5, 16, 0, 2.5f, (pen, box) =>
            pen.Fill(pen.Round(box, 2.5f), Palette.BrassLight, Palette.Brass));
    }

    public void Switch(float x, float y, bool isOn)
    {
        canvas.Draw(isOn ? _switchOn : _switchOff, x, y);
        // The knob's centre keeps half the height from the end it lies at: 13 from the left when
        // off, 54 - 13 = 41 when on.
        float middle = isOn ? x + SwitchWidth - SwitchHeight / 2 : x + SwitchHeight / 2;
        canvas.Draw(_knob, Box.Around(middle, y + SwitchHeight / 2, _knob.Width, _knob.Height));
    }

    public void Check(float x, float y, bool isOn)
    {
        canvas.Draw(_checkBox, x, y);
        if (isOn)
        {
            // The tick sits one pixel above the middle of the box, which is 24 wide and high.
            symbols.Draw(MaterialIconKind.CheckBold, x + 12, y + 11, 22, s_tick);
        }
    }

    /// <summary>
    /// Here y is the middle line, unlike in Switch and Check, where it is the upper edge. The value
    /// has to be 0 to 1, since it is not limited here and the knob would leave the track.
    /// </summary>
    public void Slider(float x, float y, float width, float value)
    {
        // A height of 8 makes Bars take its lowest sprite.
        bars.Draw(new Box(x, y - 4, width, 8), value, BarHue.Rage);
        // The knob is centred on the value, so half of it hangs over the end at 0 and at 1.
        canvas.Draw(_sliderKnob, Box.Around(x + width * value, y, _sliderKnob.Width, _sliderKnob.Height));
    }

    /// <param name="isActive">The player types here.</param>
    public void Field(Box box, bool isActive) => canvas.Stretch(isActive ? _activeField : _field, box);

    /// <param name="start">Where the visible part begins, 0 to 1.</param>
    /// <param name="share">How much of the list is visible, 0 to 1.</param>
    public void ScrollBar(Box box, float start, float share)
    {
        canvas.Stretch(_track, box);
        Box room = box.Inset(1.5f);
        // In a track 203 high the room is 200; start 0.25 and share 0.5 put the thumb 50 below its
        // top and make it 100 high. Start and share together may not exceed 1, or the thumb runs
        // out of the track.
        canvas.Stretch(_thumb, new Box(room.X, room.Y + room.Height * start, room.Width, room.Height * share));
    }

    private static void PaintSwitch(Pen pen, Box box, SKColor top, SKColor bottom)
    {
        // The radius 13 below is half the height of 26 and makes round ends. The outer shapes are
        // larger and stay visible as a rim.
        pen.Fill(pen.Round(box.Inset(-1.5f), 15), Palette.Ink);
        pen.Stroke(pen.Round(box.Inset(-0.5f), 13), Palette.BrassLight.Fade(130), 1);
        pen.Fill(pen.Round(box, 13), top, bottom);
    }

    private static void PaintKnob(Pen pen, Box box, SKColor top, SKColor bottom)
    {
        (float x, float y) = (box.MidX, box.MidY);
        // The radii are fixed for the baked size of 22 and do not follow the box. The circles go
        // from large to small, so that ink and brass remain as rings.
        pen.Shadow(pen.Circle(x, y, 11), 2, 2, 150);
        pen.Fill(pen.Circle(x, y, 12), Palette.Ink);
        pen.Brass(pen.Circle(x, y, 11));
        pen.Fill(pen.Circle(x, y, 8), top, bottom);
    }

    private static void PaintCheckBox(Pen pen, Box box)
    {
        pen.Fill(pen.Round(box.Inset(-1.5f), 7), Palette.Ink);
        pen.Brass(pen.Round(box, 6));
        // The inset of 2 is the width of the brass rim that stays visible.
        pen.Fill(pen.Round(box.Inset(2), 4.5f), Colours.Hex(0x0A0E20), Colours.Hex(0x222C54));
    }

    private static void PaintField(Pen pen, Box box, bool isActive)
    {
        pen.Fill(pen.Round(box, 8), Palette.WellTop.Fade(230), Palette.WellBottom.Fade(200));
        SKColor rim = isActive ? Palette.Gold : Colours.Hex(0x6F80B8).Fade(150);
        pen.Stroke(pen.Round(box.Inset(0.5f), 8), rim, isActive ? 1.8f : 1.1f);
    }

    private static void PaintTrack(Pen pen, Box box)
    {
        // A pale copy one pixel lower, covered by the track except for its lower edge.
        pen.Fill(pen.Round(box.Move(0, 1), 4), Palette.RowLight.Fade(42));
        pen.Fill(pen.Round(box, 4), Palette.WellTop.Fade(230), Palette.WellBottom.Fade(200));
    }
}
