using System.Globalization;
using Dravo.Engine.Drawing;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

public enum TagHue
{
    Red,
    Green,
    Orange,
    Purple,
}

/// <summary>Small marks on other pieces: stars, levels, red dots, tags and name plates.</summary>
public sealed class Badges(Canvas canvas, Symbols symbols)
{
    /// <summary>Smaller stars have no facets and a thicker outline.</summary>
    private const float LargestPlainStar = 9;

    private const float LargestFacetStar = 24;

    private static readonly SKColor[] TagHues =
        [Colours.Hex(0xD8403C), Colours.Hex(0x2F8C3E), Colours.Hex(0xE07A18), Colours.Hex(0x7A3FC0)];

    private static readonly SymbolStyle TickColours = new(Colours.Hex(0xD8FFB8), Colours.Hex(0x5CC65A), SKColors.Transparent);

    private static readonly SKColor[] DotColours = [Colours.Hex(0xFF6B55), Colours.Hex(0xC9162B)];

    private readonly Sprite[] _stars = [canvas.Find("star.8"), canvas.Find("star.20"), canvas.Find("star.50")];
    private readonly Sprite[] _emptyStars =
        [canvas.Find("star.8.empty"), canvas.Find("star.20.empty"), canvas.Find("star.50.empty")];

    private readonly Sprite _level = canvas.Find("level");
    private readonly Sprite _dot = canvas.Find("dot");
    private readonly Sprite _wideDot = canvas.Find("dot.wide");
    private readonly Sprite _capsule = canvas.Find("fill.capsule");
    private readonly Sprite _plate = canvas.Find("plate");
    private readonly Sprite[] _tags = canvas.FindAll<TagHue>("tag");

    public static void Bake(RecipeBook book)
    {
        foreach (int radius in new[] { 8, 20, 50 })
        {
            float margin = radius > LargestFacetStar ? 40 : 5;
            book.Add($"star.{radius}", radius * 2, radius * 2, margin, (pen, box) => PaintStar(pen, box, true));
            book.Add($"star.{radius}.empty", radius * 2, radius * 2, margin, (pen, box) => PaintStar(pen, box, false));
        }
        book.Add("level", 34, 34, 6, PaintLevel);
        book.Add("dot", 14, 14, 5, PaintDot);
        book.AddStretchable("dot.wide", 24, 16, 5, 8, PaintWideDot);
        book.AddStretchable("plate", 40, 26, 10, 13, PaintPlate);
        foreach (TagHue name in Enum.GetValues<TagHue>())
        {
            book.AddStretchable($"tag.{name}", 32, 18, 5, 8, (pen, box) => PaintTag(pen, box, TagHues[(int)name]));
        }
    }

    public void Star(float x, float y, float radius, bool isFull = true)
    {
        int size = radius <= LargestPlainStar ? 0 : radius <= LargestFacetStar ? 1 : 2;
        canvas.Draw((isFull ? _stars : _emptyStars)[size], Box.Around(x, y, radius * 2, radius * 2));
    }

    /// <param name="x">The middle of the row.</param>
    public void Stars(float x, float y, float radius, int count, int places, float gap = 2)
    {
        float step = radius * 1.9f + gap;
        for (int i = 0; i < places; i++)
        {
            Star(x + (i - (places - 1) / 2f) * step, y, radius, i < count);
        }
    }

    public void Level(float x, float y, float radius, int value)
    {
        canvas.Draw(_level, Box.Around(x, y, radius * 2, radius * 2));
        string text = Numbers.Text(value);
        TextStyle style = TextRole.Number with
        {
            Size = radius * (text.Length > 2 ? 0.78f : 0.95f),
            Outline = 1,
            OutlineColour = Colours.Hex(0x10162E),
        };
        canvas.Write(text, x, y + radius * 0.33f, style, 0.5f);
    }

    /// <summary>Something new waits here. Give a number only if it helps to decide.</summary>
    public void Dot(float x, float y, string? number = null)
    {
        if (number == null)
        {
            canvas.Draw(_dot, Box.Around(x, y, 12, 12));
            return;
        }
        float width = MathF.Max(16, canvas.Measure(number, TextRole.Badge) + 10);
        canvas.StretchAcross(_wideDot, Box.Around(x, y, width, 16));
        canvas.Write(number, x, y + 4, TextRole.Badge with { Size = 11 }, 0.5f);
    }

    public void Tag(float x, float y, string title, TagHue hue)
    {
        TextStyle style = TextRole.Badge with { Outline = 1, OutlineColour = TagHues[(int)hue].Darker(0.7f) };
        canvas.Stretch(_tags[(int)hue], new Box(x, y, canvas.Measure(title, style) + 18, 18));
        canvas.Write(title, x + 6, y + 13.2f, style);
    }

    /// <summary>A lozenge that marks one of many, like "BOSS" or "LEVEL UP".</summary>
    public void Label(float x, float y, string title, SKColor high, SKColor low)
    {
        float width = canvas.Measure(title, TextRole.Badge) + 20;
        canvas.StretchAcross(_capsule, Box.Around(x, y, width + 3, 21), Palette.Ink);
        canvas.StretchAcross(_capsule, Box.Around(x, y, width, 18), new Tint(high, low));
        canvas.Write(title, x, y + 4, TextRole.Badge, 0.5f);
    }

    /// <summary>Chosen, done or in the team.</summary>
    public void Tick(float x, float y)
    {
        canvas.StretchAcross(_capsule, Box.Around(x, y, 21, 21), Palette.Ink.Fade(210));
        symbols.Draw(MaterialIconKind.CheckBold, x, y, 14, TickColours);
    }

    /// <summary>A name on the scene, for buildings and places.</summary>
    public void NamePlate(float x, float y, string title)
    {
        TextStyle style = TextRole.Heading with { Size = 14, Colour = Colours.Hex(0xFFF1CB) };
        canvas.StretchAcross(_plate, Box.Around(x, y, canvas.Measure(title, style) + 34, 26));
        canvas.Write(title, x, y + 5, style, 0.5f);
    }

    /// <summary>A red dot that may have room for a number.</summary>
    public void DotGround(Box box)
    {
        if (box.Width < 16) canvas.Draw(_dot, Box.Around(box.MidX, box.MidY, 12, 12));
        else canvas.StretchAcross(_wideDot, Box.Around(box.MidX, box.MidY, box.Width, 16));
    }

    /// <summary>A name plate without its name.</summary>
    public void PlateGround(Box box) => canvas.StretchAcross(_plate, box);

    private static void PaintStar(Pen pen, Box box, bool isFull)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        SKPath star = pen.Star(5, x, y, radius, radius / 2);
        if (isFull && radius > LargestFacetStar)
        {
            pen.Glow(star, Colours.Hex(0xFFB52E).Fade(150), radius * 0.35f);
        }
        pen.Stroke(star, isFull ? Colours.Hex(0x5A2606) : Palette.Ink, Math.Clamp(radius * 0.26f, 2.2f, 9));
        if (!isFull)
        {
            pen.Fill(star, Colours.Hex(0x2A335A), Colours.Hex(0x3C4775));
            return;
        }
        if (radius > LargestFacetStar)
        {
            pen.Stroke(star, Colours.Hex(0xFFE9A0), 3);
        }
        pen.Fill(star, Colours.Hex(0xFFE8B3), Colours.Hex(0xED8616));
        SKPath inner = pen.Star(5, x, y, radius * 0.9f, radius * 0.45f);
        pen.Stroke(inner, Colours.Hex(0xFFF7C8).Fade(120), MathF.Max(0.6f, radius * 0.05f));
        if (radius > LargestPlainStar)
        {
            PaintFacets(pen, x, y, radius);
        }
    }

    /// <summary>Every second side of the five points lies in the shade.</summary>
    private static void PaintFacets(Pen pen, float x, float y, float radius)
    {
        for (int i = 0; i < 5; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 5);
            (float innerSin, float innerCos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 5);
            SKPath facet = pen.Polygon(
                x, y, x + sin * radius, y - cos * radius, x + innerSin * radius / 2, y - innerCos * radius / 2);
            pen.Fill(facet, Colours.Hex(0xA84A00).Fade(66));
        }
    }

    private static void PaintLevel(Pen pen, Box box)
    {
        SKPath Hexagon(float radius)
        {
            SKPath path = pen.Regular(6, 0, 0, radius);
            path.Transform(SKMatrix.CreateScaleTranslation(1.04f, 1, box.MidX, box.MidY));
            return path;
        }
        float full = box.Width / 2;
        pen.Shadow(Hexagon(full), 2, 2, 150);
        pen.Stroke(Hexagon(full), Palette.Ink, 3.5f);
        pen.Brass(Hexagon(full));
        pen.Fill(Hexagon(full - 2), Palette.BrassLine);
        pen.Fill(Hexagon(full - 2.8f), Colours.Hex(0x4A5FA8), Colours.Hex(0x1E2952));
    }

    private static void PaintDot(Pen pen, Box box)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        pen.Shadow(pen.Circle(x, y, radius + 1), 1, 2, 160);
        pen.Fill(pen.Circle(x, y, radius + 1.5f), Colours.Hex(0xFFF3E0));
        pen.Fill(pen.Circle(x, y, radius), DotColours[0], DotColours[1]);
        pen.Fill(pen.Circle(x - radius * 0.28f, y - radius * 0.36f, radius * 0.28f), SKColors.White.Fade(190));
    }

    private static void PaintWideDot(Pen pen, Box box)
    {
        pen.Shadow(pen.Round(box, 8), 1, 2, 160);
        pen.Fill(pen.Round(box.Inset(-1.6f), 10), Colours.Hex(0xFFF3E0));
        pen.Fill(pen.Round(box, 8), DotColours[0], DotColours[1]);
    }

    private static void PaintPlate(Pen pen, Box box)
    {
        pen.Shadow(pen.Round(box, 13), 2, 4, 140);
        pen.Fill(pen.Round(box.Inset(-1.5f), 14), Palette.Ink);
        pen.Brass(pen.Round(box, 13));
        pen.Fill(pen.Round(box.Inset(1.6f), 11.5f), Colours.Hex(0x3A4A86), Colours.Hex(0x18204A));
    }

    private static void PaintTag(Pen pen, Box box, SKColor hue)
    {
        SKPath flag = pen.Polygon(0, 0, box.Right, 0, box.Right - 6, box.MidY, box.Right, box.Bottom, 0, box.Bottom);
        pen.Shadow(flag, 2, 2, 130);
        pen.Stroke(flag, Palette.Ink, 3);
        pen.Fill(flag, hue.Lighter(0.25f), hue.Darker(0.2f));
    }

    /// <summary>Texts of small numbers, made once: drawing a level must not make garbage.</summary>
    private static class Numbers
    {
        private static readonly string[] Known =
            Enumerable.Range(0, 201).Select(value => value.ToString(CultureInfo.InvariantCulture)).ToArray();

        public static string Text(int value)
        {
            return value >= 0 && value < Known.Length ? Known[value] : value.ToString(CultureInfo.InvariantCulture);
        }
    }
}
