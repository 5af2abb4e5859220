using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

public enum Backdrop
{
    /// <summary>A dim hall with pillars and arches, for heroes, gear and shops.</summary>
    Hall,

    /// <summary>The castle at dusk, for the start. The 3D scene behind the login screen takes over from it unseen.</summary>
    Dusk,
}

/// <summary>Grounds for screens without a 3D scene behind them.</summary>
public sealed class Backdrops(Canvas canvas)
{
    /// <summary>The first frame of the game shows it, so it is read while the atlas is painted.</summary>
    private static Texture? s_dusk;

    /// <summary>They are soft anyway, so a quarter of the pixels will do.</summary>
    private const float Detail = 0.5f;

    private const int Width = 1280;
    private const int Height = 800;

    private readonly Sprite _hall = canvas.Find("backdrop.hall");
    private readonly Sprite _weave = canvas.Find("weave");
    private readonly Sprite _rays = canvas.Find("backdrop.rays");

    /// <summary>Painted only when a screen shows them; see <see cref="SpriteAtlas"/>.</summary>
    public static void Bake(RecipeBook book)
    {
        s_dusk ??= PictureLoader.Open(ContentFolder.At("backdrops", "dusk.webp"));
        s_dusk?.Read();
        PageBackdrop.Prepare();
        book.Add("backdrop.hall", Width * Detail, Height * Detail, 0, static (pen, _) =>
            pen.Within(SKMatrix.CreateScale(Detail, Detail), () => PaintHall(pen)));
        book.Add("backdrop.rays", 400, 400, 0, PaintRays);
    }

    /// <summary>Rays of triumph from the middle of a box. They look the same after each turn by 20 degrees.</summary>
    public void Rays(Box box) => canvas.Draw(_rays, box, Tint.None with { IsLight = true });

    /// <summary>Fills the screen; what does not fit is cut off.</summary>
    public void Draw(Backdrop backdrop, Box screen)
    {
        canvas.PushClip(screen);
        if (backdrop == Backdrop.Hall) DrawHall(screen);
        else if (s_dusk is { } dusk) canvas.Draw(dusk, Cover(screen, dusk.Width, dusk.Height, 0));
        canvas.PopClip();
    }

    /// <summary>Fills a full page with the place where it stands.</summary>
    public void Place(string file, Box screen)
    {
        PageBackdrop.Show(file);
        Texture place = PageBackdrop.Shared;
        canvas.PushClip(screen);
        canvas.Draw(place, Cover(screen, place.Width, place.Height, 2));
        canvas.PopClip();
    }

    private void DrawHall(Box screen)
    {
        canvas.Draw(_hall, Cover(screen, Width, Height, 4));
        canvas.Repeat(_weave, screen);
    }

    private static Box Cover(Box screen, float width, float height, float over)
    {
        float scale = MathF.Max(screen.Width / width, screen.Height / height);
        return Box.Around(screen.MidX, screen.MidY, width * scale + over * 2, height * scale + over * 2);
    }

    private static void PaintHall(Pen pen)
    {
        Box box = new Box(0, 0, Width, Height);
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

    /// <summary>Gold, then rose, then violet: gold alone turns brown over the night.</summary>
    private static void PaintRays(Pen pen, Box box)
    {
        const int rays = 18;
        (float x, float y, float reach) = (box.MidX, box.MidY, box.Width / 2);
        using SKShader shader = SKShader.CreateRadialGradient(
            new SKPoint(x, y),
            reach,
            [Colours.Hex(0xFFD98A).Fade(200), Colours.Hex(0xF08A8E).Fade(96), Colours.Hex(0x8A60D0).Fade(40), Colours.Hex(0x5A40B0).Fade(0)],
            [0, 0.22f, 0.5f, 0.9f],
            SKShaderTileMode.Clamp);
        for (int i = 0; i < rays; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / rays);
            (float nextSin, float nextCos) = MathF.SinCos((i + 0.5f) * MathF.Tau / rays);
            pen.Fill(pen.Polygon(x, y, x + reach * cos, y + reach * sin, x + reach * nextCos, y + reach * nextSin), shader);
        }
        pen.Light(pen.Circle(x, y, reach * 0.4f), x, y, reach * 0.4f, Colours.Hex(0xFFE6B0).Fade(170));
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
