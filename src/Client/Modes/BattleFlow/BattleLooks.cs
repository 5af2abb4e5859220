using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Client;

/// <summary>What only battles, their results and the line-up before them show.</summary>
public sealed class BattleLooks : Looks
{
    /// <summary>Texts over a fight are tinted as a whole: a light line takes a dark shade of each colour.</summary>
    private static readonly SKColor s_line = Colours.Hex(0x38241F);

    public override IReadOnlyDictionary<string, Skin> Skins { get; } = new Dictionary<string, Skin>
    {
        ["veil.triumph"] = new(static (kit, box, _) => kit.Canvas.Fill(box.Inset(-2), new Tint(Colours.Hex(0x3A2C72).Fade(238), Colours.Hex(0x14122E).Fade(248)))),
        // Over a page, whose words would be read through it.
        ["veil.gain"] = new(static (kit, box, _) => kit.Canvas.Fill(box.Inset(-2), new Tint(Colours.Hex(0x3A2C72), Colours.Hex(0x14122E)))),
        ["veil.defeat"] = new(static (kit, box, _) => kit.Canvas.Fill(box.Inset(-2), new Tint(Colours.Hex(0x1A2036).Fade(234), Colours.Hex(0x0A0C18).Fade(248)))),
        ["battle.clock"] = new(static (kit, box, _) => kit.Canvas.Draw(kit.Canvas.Find("battle.clock"), box)) { Least = new(156, 54), Padding = new(24, 0, 24, 8) },
        ["board"] = new(PaintBoard) { Padding = 6 },
        ["place.taken"] = new(static (kit, box, _) => kit.Canvas.Draw(kit.Canvas.Find("place.taken"), box)) { Least = new(66, 32) },
    };

    public override IReadOnlyDictionary<string, TextSkin> Texts { get; } = new Dictionary<string, TextSkin>
    {
        ["combat"] = new(TextRole.Number with { Size = 26, Colour = SKColors.White, LowColour = Colours.Hex(0xC9BEB4), Outline = 3, OutlineColour = s_line }),
        ["combat.words"] = new(TextRole.Button with { Size = 20, Colour = SKColors.White, LowColour = Colours.Hex(0xD8D0C8), Outline = 2.4f, OutlineColour = s_line }),
    };

    /// <summary>The table on which a line-up stands, lit from behind.</summary>
    private static void PaintBoard(StyleKit kit, Box box, SkinState state)
    {
        Canvas canvas = kit.Canvas;
        canvas.Stretch(canvas.Find("stage"), box);
        canvas.PushClip(box.Inset(2));
        canvas.Repeat(canvas.Find("weave"), box);
        Tint glow = Colours.Hex(0x9AB4FF).Fade(90);
        canvas.Draw(canvas.Find("light"), Box.Around(box.MidX, box.MidY, box.Width * 1.5f, box.Height * 1.1f), glow with { IsLight = true });
        canvas.PopClip();
    }
}
