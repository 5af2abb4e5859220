using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

public enum Backdrop
{
    /// <summary>A dim hall with pillars and arches, for heroes, gear and shops.</summary>
    Hall,

    /// <summary>Hills at dusk with a castle, for loading and signing in.</summary>
    Dusk,
}

/// <summary>Painted grounds for screens without a 3D scene behind them, and the name of the game.</summary>
public sealed class Backdrops(Canvas canvas)
{
    /// <summary>They are soft anyway, so a quarter of the pixels will do.</summary>
    private const float Detail = 0.5f;

    private const int Width = 1280;
    private const int Height = 800;

    private readonly Sprite[] _sprites = canvas.FindAll<Backdrop>("backdrop");
    private readonly Sprite _weave = canvas.Find("weave");

    /// <summary>Painted only when a screen shows them; see <see cref="SpriteAtlas"/>.</summary>
    public static void Bake(RecipeBook book)
    {
        AddPicture(book, Backdrop.Hall, PaintHall);
        AddPicture(book, Backdrop.Dusk, DuskPainter.Paint);
    }

    /// <summary>Fills the screen; what does not fit is cut off at the sides.</summary>
    public void Draw(Backdrop backdrop, Box screen)
    {
        float scale = MathF.Max(screen.Width / Width, screen.Height / Height);
        canvas.PushClip(screen);
        canvas.Draw(_sprites[(int)backdrop], Box.Around(screen.MidX, screen.MidY, Width * scale + 8, Height * scale + 8));
        canvas.PopClip();
        if (backdrop == Backdrop.Hall)
        {
            canvas.Repeat(_weave, screen);
        }
    }

    public void Logo(float x, float y, float size)
    {
        canvas.Write("Dravo", x, y, TextRole.Display with { Size = size, Outline = size * 0.055f }, 0.5f);
    }

    private static void AddPicture(RecipeBook book, Backdrop name, Action<Pen> paint)
    {
        book.Add($"backdrop.{name}", Width * Detail, Height * Detail, 0, (pen, _) =>
            pen.Within(SKMatrix.CreateScale(Detail, Detail), () => paint(pen)));
    }

    private static void PaintHall(Pen pen)
    {
        var box = new Box(0, 0, Width, Height);
        SKPath room = pen.Rectangle(box);
        pen.Fill(room, Colours.Hex(0x2A3772), Colours.Hex(0x0F1430));
        pen.Light(room, 860, 250, 620, Colours.Hex(0x8A7AE0).Fade(120));
        for (int x = 40; x < Width; x += 250)
        {
            SKPath pillar = pen.Rectangle(new Box(x, 0, 54, Height));
            pen.Fill(
                pillar,
                new SKPoint(x, 0),
                new SKPoint(x + 54, 0),
                new Stop(0, Colours.Hex(0x5A6CB0).Fade(90)),
                new Stop(1, Colours.Hex(0x1A2048).Fade(90)));
            SKPath arch = pen.Svg($"M{x + 54} 800V220C{x + 70} 90 {x + 234} 90 {x + 250} 220V800Z");
            pen.Fill(arch, Colours.Hex(0x0C1030).Fade(110), Colours.Hex(0x0C1030).Fade(50));
            pen.Stroke(arch, Colours.Hex(0x8A9AE0).Fade(36), 3);
        }
        PaintDarkEdges(pen, box, 190);
    }

    internal static void PaintDarkEdges(Pen pen, Box box, int strength)
    {
        SKColor edge = Colours.Hex(0x080A1C);
        using SKShader shader = SKShader.CreateRadialGradient(
            new SKPoint(box.MidX, box.MidY),
            box.Width * 0.625f,
            [edge.Fade(0), edge.Fade(0), edge.Fade(strength)],
            [0, 0.55f, 1],
            SKShaderTileMode.Clamp);
        pen.Fill(pen.Rectangle(box), shader);
    }
}
