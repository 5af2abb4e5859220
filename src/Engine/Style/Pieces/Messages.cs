using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Texts that come and go: tooltips beside their item and toasts over the scene.</summary>
public sealed class Messages(Canvas canvas)
{
    private const float RimWidth = 2.4f;

    private static readonly SKColor s_tooltipBottom = Colours.Hex(0x10152F);

    private readonly Sprite _tooltip = canvas.Find("tooltip");
    private readonly Sprite _arrow = canvas.Find("tooltip.arrow");
    private readonly Sprite _toast = canvas.Find("toast");

    public static void Bake(RecipeBook book)
    {
        book.AddStretchable("tooltip", 40, 40, 18, 14, PaintTooltip);
        book.Add("tooltip.arrow", 22, 12, 3, PaintArrow);
        book.AddStretchable("toast", 160, 40, 0, 18, PaintToast);
    }

    public void Tip(Box box) => canvas.Stretch(_tooltip, box);

    /// <param name="arrowX">Where the arrow points down at the item; it may move with the item.</param>
    public void Tooltip(Box box, float arrowX)
    {
        canvas.Stretch(_tooltip, box);
        canvas.Draw(_arrow, arrowX - _arrow.Width / 2, box.Bottom - RimWidth / 2);
    }

    /// <summary>A toast without its text; it fades at both ends.</summary>
    public void ToastGround(Box box) => canvas.Draw(_toast, box);

    private static void PaintTooltip(Pen pen, Box box)
    {
        SKPath outline = pen.Round(box, 8);
        pen.Shadow(outline, 4, 6, 170);
        pen.Stroke(outline, Palette.Ink, 5);
        pen.Stroke(outline, Palette.BrassLight, RimWidth);
        pen.Fill(outline, Colours.Hex(0x222C58), s_tooltipBottom);
    }

    /// <summary>It interrupts the rim of the tooltip: brass and ground cover it, ink begins below.</summary>
    private static void PaintArrow(Pen pen, Box box)
    {
        SKPath edge = pen.Svg($"M0 {RimWidth / 2}L{box.MidX} {box.Height - 1}L{box.Width} {RimWidth / 2}");
        pen.Within(pen.Rectangle(new Box(-3, RimWidth, 28, 20)), () => pen.Stroke(edge, Palette.Ink, 5));
        pen.Within(pen.Rectangle(new Box(-3, 0, 28, 20)), () =>
        {
            pen.Stroke(edge, Palette.BrassLight, RimWidth);
            pen.Fill(pen.Polygon(1, 0, box.MidX, box.Height - 2.6f, box.Width - 1, 0), s_tooltipBottom);
        });
    }

    private static void PaintToast(Pen pen, Box box)
    {
        SKPoint from = new SKPoint(0, 0);
        SKPoint to = new SKPoint(box.Width, 0);
        SKColor clear = Palette.Ink.Fade(0);
        SKColor dark = Palette.Ink.Fade(235);
        pen.Fill(pen.Rectangle(box), from, to, new Stop(0, clear), new Stop(0.2f, dark), new Stop(0.8f, dark), new Stop(1, clear));
        SKColor brass = Palette.BrassLight;
        foreach (float y in new[] { 0, box.Height - 1.4f })
        {
            SKPath line = pen.Rectangle(new Box(0, y, box.Width, 1.4f));
            pen.Fill(line, from, to, new Stop(0, brass.Fade(0)), new Stop(0.5f, brass), new Stop(1, brass.Fade(0)));
        }
    }
}
