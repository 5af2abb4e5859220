/*
 * Paints a whole evening landscape of 1280 by 800 from back to front: sky, stars and moon, two far
 * ridges, the castle, then two nearer ridges with trees. The order gives the depth, because each
 * layer hides the foot of the one before. Ridge and PaintTrees both ask RidgeAt for the height of
 * a hill, so the trees follow its line. Scatter stands in for a random generator and depends only
 * on its number, which makes the picture the same each time.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>The castle of the players at dusk: sky, a large moon, hills that fade with distance, lit windows.</summary>
public static class DuskPainter
{
    private const int Width = 1280;
    private const int Height = 800;

    /// <summary>
    /// From the farthest to the nearest. Paint ties the castle and the trees to the index, so
    /// another row or order moves them too.
    /// </summary>
    private static readonly (float Top, float Swing, uint High, uint Low)[] Hills =
    [
        (470, 46, 0x5A5AA6, 0x3C3F80),
        (540, 40, 0x40468C, 0x2A2F66),
        (620, 34, 0x2A3068, 0x191D44),
        (700, 22, 0x171B3E, 0x0A0D22),
    ];

    public static void Paint(Pen pen)
    {
        var all = new Box(0, 0, Width, Height);
        PaintSky(pen, all);
        for (int i = 0; i < Hills.Length; i++)
        {
            // The castle stands behind the third ridge. Its walls end at 680, and that ridge never
            // lies lower than 620 + 34 = 654, so their lower edge stays hidden.
            if (i == 2)
            {
                PaintCastle(pen);
            }
            (float top, float swing, uint high, uint low) = Hills[i];
            SKPath hill = Ridge(pen, top, swing, i * 1.9f);
            pen.Fill(hill, Colours.Hex(high), Colours.Hex(low));
            if (i >= 2)
            {
                // Top, swing and phase have to be those of the ridge above, or the trees float or
                // sink.
                PaintTrees(pen, top, swing, i * 1.9f, 26 + i * 9, Colours.Hex(high).Darker(0.25f));
            }
        }
        Backdrops.PaintDarkEdges(pen, all, 150);
    }

    private static void PaintSky(Pen pen, Box all)
    {
        SKPath sky = pen.Rectangle(all);
        // The gradient ends at 560, while the farthest ridge covers everything from 516 down at
        // the latest.
        pen.Fill(
            sky,
            new SKPoint(0, 0),
            new SKPoint(0, 560),
            new Stop(0, Colours.Hex(0x12163A)),
            new Stop(0.45f, Colours.Hex(0x3A3A86)),
            new Stop(0.78f, Colours.Hex(0x9A5F9E)),
            new Stop(1, Colours.Hex(0xF2A46E)));
        for (int i = 0; i < 130; i++)
        {
            float y = Scatter(i) * 300;
            // The offsets 200 and 400 give place and size their own numbers, as the stars count
            // only to 129. Stars fade towards the horizon, from 210 at the top to 30 at a height
            // of 300.
            pen.Fill(pen.Circle(Scatter(i + 200) * Width, y, 0.8f + Scatter(i + 400) * 1.4f), SKColors.White.Fade((int)(210 - y * 0.6f)));
        }
        pen.Light(sky, 930, 250, 300, Colours.Hex(0xE6A0DC).Fade(96));
        pen.Fill(pen.Circle(930, 250, 84), Colours.Hex(0xFFF6E0), Colours.Hex(0xFFCF96));
        foreach ((float x, float y, float size) in new[] { (900f, 230f, 16f), (960f, 280f, 22f), (950f, 205f, 9f), (905f, 290f, 10f) })
        {
            pen.Fill(pen.Circle(x, y, size), Colours.Hex(0xE8B07E).Fade(70));
        }
    }

    /// <summary>Looks like chance and is the same at each start; 0 to 1.</summary>
    private static float Scatter(int number)
    {
        float wild = MathF.Sin(number * 12.9898f) * 4375.85f;
        // Taking away the floor leaves a positive fraction for negative numbers, too: -3.25
        // becomes 0.75.
        return wild - MathF.Floor(wild);
    }

    private static float RidgeAt(float x, float top, float swing, float phase)
    {
        // The two waves weigh 0.6 and 0.4, together 1, so the ridge never leaves top plus or minus
        // swing. Their different lengths hide the repetition.
        return top + swing * (MathF.Sin(x / 210 + phase) * 0.6f + MathF.Sin(x / 83 + phase * 2.3f) * 0.4f);
    }

    private static SKPath Ridge(Pen pen, float top, float swing, float phase)
    {
        var points = new List<float> { 0, Height };
        // The width is a multiple of 10, so the last point lies exactly on the right edge. The
        // lower corners before and after close the shape.
        for (float x = 0; x <= Width; x += 10)
        {
            points.Add(x);
            points.Add(RidgeAt(x, top, swing, phase));
        }
        points.AddRange([Width, Height]);
        return pen.Polygon([.. points]);
    }

    private static void PaintTrees(Pen pen, float top, float swing, float phase, float size, SKColor colour)
    {
        // The size sets the first number, so the two rows of trees start differently: at 308 for
        // size 44 and at 371 for 53.
        int tree = (int)(size * 7);
        // The step is 0.4 to 2.2 times the size, for 44 about 18 to 97 pixels, and thus never
        // zero.
        for (float x = 0; x < Width; x += size * (0.4f + 1.8f * Scatter(tree++)))
        {
            float height = size * (0.7f + 0.6f * Scatter(tree + 50));
            // Five pixels lower, so that no gap shows under a tree on a slope.
            float y = RidgeAt(x, top, swing, phase) + 5;
            pen.Fill(pen.Polygon(x - height * 0.28f, y, x, y - height, x + height * 0.28f, y), colour);
            pen.Fill(pen.Polygon(x - height * 0.2f, y - height * 0.4f, x, y - height * 1.25f, x + height * 0.2f, y - height * 0.4f), colour);
        }
    }

    private static void PaintCastle(Pen pen)
    {
        SKColor wall = Colours.Hex(0x2C3068);
        SKColor roof = Colours.Hex(0x7A3A70);
        // Later parts cover earlier ones where they overlap. A roof height of 0 means a wall
        // without a roof.
        foreach ((float x, float width, float top, float roofHeight) in new[]
        {
            (300f, 56f, 440f, 70f), (356f, 90f, 490f, 0f), (400f, 64f, 372f, 92f), (446f, 120f, 480f, 0f), (530f, 52f, 420f, 74f), (470f, 44f, 400f, 60f),
        })
        {
            pen.Fill(pen.Rectangle(new Box(x, top, width, 680 - top)), wall.Lighter(0.12f), wall.Darker(0.2f));
            if (roofHeight > 0)
            {
                pen.Fill(pen.Polygon(x - 8, top + 2, x + width / 2, top - roofHeight, x + width + 8, top + 2), roof.Lighter(0.2f), roof.Darker(0.2f));
            }
            // Gives three windows, 26, 66 and 106 below the top.
            for (float y = top + 26; y < top + 110; y += 40)
            {
                SKPath window = pen.Round(new Box(x + width / 2 - 5, y, 10, 17), 5);
                pen.Glow(window, Colours.Hex(0xFFC860).Fade(190), 7);
                pen.Fill(window, Colours.Hex(0xFFE9A8), Colours.Hex(0xFFB648));
            }
        }
    }
}
