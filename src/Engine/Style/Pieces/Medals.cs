using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

public enum SkillHue
{
    Red,
    Blue,
    Gold,
    Green,
    Violet,
    Grey,
}

/// <summary>Round and eight-sided brass frames: skills, portraits and currencies.</summary>
public sealed class Medals(Canvas canvas, Symbols symbols, Panels panels)
{
    private static readonly SKColor[] Hues =
    [
        Colours.Hex(0xE05A3A), Colours.Hex(0x3A7AD0), Colours.Hex(0xD08A28),
        Colours.Hex(0x2F9A70), Colours.Hex(0x8A5AD0), Colours.Hex(0x5A6078),
    ];

    private readonly Sprite[] _skills = canvas.FindAll<SkillHue>("skill");
    private readonly Sprite _ring = canvas.Find("portrait.ring");
    private readonly Sprite _plus = canvas.Find("plus");

    public static void Bake(RecipeBook book)
    {
        foreach (SkillHue name in Enum.GetValues<SkillHue>())
        {
            SKColor hue = Hues[(int)name];
            book.Add($"skill.{name}", 62, 62, 8, (pen, box) => PaintSkill(pen, box, hue));
        }
        book.Add("portrait.ring", 96, 96, 16, PaintRing);
        book.Add("plus", 24, 24, 1, PaintPlus);
    }

    public void Skill(float x, float y, float radius, Symbol symbol, SkillHue hue)
    {
        canvas.Draw(_skills[(int)hue], Box.Around(x, y, radius * 2, radius * 2));
        SKColor colour = Hues[(int)hue];
        symbols.Draw(symbol, x, y, radius * 1.15f, new SymbolStyle(SKColors.White, colour.Lighter(0.72f), colour.Darker(0.75f)));
    }

    /// <param name="id">Name of a round portrait.</param>
    public void Portrait(float x, float y, float radius, string id)
    {
        canvas.Draw(canvas.Find(id), Box.Around(x, y, radius * 2 - 13, radius * 2 - 13));
        canvas.Draw(_ring, Box.Around(x, y, radius * 2, radius * 2));
    }

    /// <summary>How much the player owns, with a button to get more.</summary>
    public void Currency(float x, float y, float width, string thing, string amount)
    {
        var pill = new Box(x + 14, y - 15, width - 14, 30);
        panels.Pill(pill);
        symbols.Draw(thing, x + 17, y, 38);
        canvas.Write(amount, pill.Right - 36, y + 5.5f, TextRole.Number with { Size = 16 }, 1);
        canvas.Draw(_plus, Box.Around(pill.Right - 15, y, 24, 24));
    }

    /// <summary>The small green button that gets more of something.</summary>
    public void Plus(Box box) => canvas.Draw(_plus, box);

    private static void PaintSkill(Pen pen, Box box, SKColor hue)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        SKPath Octagon(float size) => pen.Regular(8, x, y, size, 22.5f);
        pen.Shadow(Octagon(radius), 3, 3, 140);
        pen.Fill(Octagon(radius + 2), Palette.Ink);
        pen.Brass(Octagon(radius));
        pen.Fill(Octagon(radius - 2.6f), Palette.BrassLine);
        SKPath face = Octagon(radius - 3.6f);
        pen.Fill(face, hue.Lighter(0.12f), hue.Darker(0.55f));
        pen.Light(face, x, y - radius * 0.7f, radius * 1.1f, hue.Lighter(0.5f).Fade(130));
    }

    private static void PaintRing(Pen pen, Box box)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        pen.Canvas.ClipPath(pen.Circle(x, y, radius - 7), SKClipOperation.Difference, antialias: true);
        pen.Shadow(pen.Circle(x, y, radius), 4, 6, 170);
        pen.Fill(pen.Circle(x, y, radius + 2), Palette.Ink);
        pen.Brass(pen.Circle(x, y, radius));
        pen.Stroke(pen.Circle(x, y, radius - 1), SKColors.White.Fade(90), 1);
        pen.Fill(pen.Circle(x, y, radius - 5), Palette.BrassLine);
        pen.Fill(pen.Circle(x, y, radius - 6), Palette.Ink);
    }

    private static void PaintPlus(Pen pen, Box box)
    {
        (float x, float y) = (box.MidX, box.MidY);
        pen.Fill(pen.Circle(x, y, 12.5f), Palette.Ink);
        pen.Brass(pen.Circle(x, y, 11.5f));
        pen.Fill(pen.Circle(x, y, 9.6f), Colours.Hex(0x8FE06B), Colours.Hex(0x2F8C3E));
        pen.Fill(pen.Round(Box.Around(x, y, 11, 2.8f), 1), SKColors.White);
        pen.Fill(pen.Round(Box.Around(x, y, 2.8f, 11), 1), SKColors.White);
    }
}
