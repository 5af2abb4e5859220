/*
 * Builds camp furniture from simple shapes, each prop a function that Register puts into the
 * library under its name. A function picks a colour by name, so that a description can replace it,
 * then places the pen and adds a shape. Slight differences between copies come from the bench's
 * random source, so the order of the draws decides how a seed looks. AddLantern, AddFlame and
 * AddStar are shared pieces that build at a height or place given by the caller.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What people put up outside: banners, fences, lamps, fires.</summary>
public static class CampProps
{
    private const string Wood = "#7b5234";
    private const string Gold = "#f2c14e";

    public static void Register(PropLibrary library)
    {
        library.Add("banner", Banner);
        library.Add("fence", Fence);
        library.Add("lamp", Lamp);
        library.Add("hanging_lamp", HangingLamp);
        library.Add("brazier", Brazier);
        library.Add("campfire", Campfire);
        library.Add("spears", Spears);
        library.Add("flag", Flag);
    }

    private static void Banner(PropBench bench)
    {
        const float height = 3.1f;
        // Lathe takes its profile as pairs of radius and height, from the bottom up: here 0.1 wide
        // at -0.1, below the ground, and closed to radius 0 just above the top.
        bench.Paint("wood", Wood).Lathe(0.1f, -0.1f, 0.075f, 0.1f, 0.055f, height, 0, height + 0.02f);
        bench.Pen.Tube(-0.55f, height - 0.15f, 0.06f, 0.04f, 0.55f, height - 0.15f, 0.06f, 0.04f);
        bench.Paint("trim", Gold, gloss: 0.8f).At(0, height + 0.08f, 0).Lathe(0, -0.08f, 0.08f, 0, 0.04f, 0.08f, 0, 0.26f);
        bench.Pen.At(0.57f, height - 0.15f, 0.06f).Blob(0.06f, 0.06f, 0.06f, 2);
        bench.Pen.At(-0.57f, height - 0.15f, 0.06f).Blob(0.06f, 0.06f, 0.06f, 2);

        // Gives a point of the cloth for two shares from 0 to 1. The length is 1.75 at the sides
        // and 2 in the middle, so the lower edge hangs at 1.18 and comes to a point at 0.93. The
        // billow is multiplied by down, which keeps the top edge straight at the bar.
        Vector3 Cloth(float down, float across)
        {
            float length = 1.75f + (0.5f - MathF.Abs(across - 0.5f)) * 0.5f;
            float billow = 0.10f * MathF.Sin(down * 3.6f + across * 1.6f) * down;
            return new Vector3((across - 0.5f) * (0.94f - 0.06f * down), height - 0.17f - down * length, 0.09f + billow);
        }
        bench.Paint("cloth", "#2e6bd6").Sheet(8, 6, Cloth, 0.02f);
        // The borders ask Cloth for its outer tenths, 0 to 0.1 and 0.9 to 1, so they follow the
        // same folds. A change to Cloth moves them and the star along with it.
        bench.Paint("trim", Gold, gloss: 0.4f).Sheet(8, 1, (down, across) => Cloth(down, across * 0.1f), 0.028f);
        bench.Pen.Sheet(8, 1, (down, across) => Cloth(down, 0.9f + across * 0.1f), 0.028f);
        Vector3 middle = Cloth(0.42f, 0.5f);
        bench.Pen.At(middle + new Vector3(0, 0, 0.04f));
        AddStar(bench.Pen, 0.30f);
    }

    /// <summary>The five-pointed star of the realm, facing +z.</summary>
    public static void AddStar(Sculptor pen, float radius)
    {
        // Ten points, 36 degrees apart, go out and in by turns. The first is at (0, radius), so
        // one tip points up; for radius 0.3 the inner corners lie at 0.126.
        float[] outline = Enumerable.Range(0, 10)
            .SelectMany(i =>
            {
                float reach = i % 2 == 0 ? radius : radius * 0.42f;
                return new[] { Angles.Sin(i * 36) * reach, Angles.Cos(i * 36) * reach };
            })
            .ToArray();
        pen.Plate(0.015f, 0.01f, new Vector2(0.7f), Vector2.Zero, outline);
    }

    /// <summary>Its depth says how stout the wood is, and stout posts stand farther apart.</summary>
    private static void Fence(PropBench bench)
    {
        Vector3 size = bench.SizeOr(3, 0.9f, 0.1f);
        float stout = size.Z / 0.1f;
        // Length 3 and depth 0.1 give 3 / 0.75 + 1 = 5 posts; depth 0.2 doubles the spacing and
        // gives 3. At least two are needed, since the next step divides by posts - 1.
        int posts = Math.Max(2, (int)(size.X / (0.75f * stout)) + 1);
        for (int i = 0; i < posts; i++)
        {
            // The first and last posts stand exactly at the ends: for five posts over 3 units,
            // -1.5, -0.75, 0, 0.75 and 1.5.
            float x = (i / (posts - 1f) - 0.5f) * size.X;
            bench.Paint("wood", "#8f6844", shade: 1 + bench.About(0.08f));
            bench.Pen.At(x, size.Y / 2, 0).Turn(bench.About(4), bench.About(8), bench.About(4));
            bench.Pen.Box(0.07f * stout, size.Y / 2 + 0.06f, 0.07f * stout, 0.03f * stout, 0.85f);
        }
        foreach (float height in new[] { 0.36f, 0.72f })
        {
            bench.Paint("wood", "#8f6844", shade: 1.08f);
            bench.Pen.At(0, size.Y * height, 0.08f * stout).Turn(0, 0, bench.About(1.5f)).Box(size.X / 2 + 0.08f, 0.055f * stout, 0.03f * stout, 0.02f * stout);
        }
    }

    private static void Lamp(PropBench bench)
    {
        bench.Paint("metal", "#5a5070", gloss: 0.4f).Lathe(0.16f, -0.05f, 0.15f, 0.06f, 0.06f, 0.14f, 0.045f, 1.7f, 0.09f, 1.74f, 0, 1.76f);
        // The lantern starts at 1.76, where the post's profile ends; change both together.
        AddLantern(bench, 1.76f);
    }

    private static void HangingLamp(PropBench bench)
    {
        bench.Paint("wood", Wood).Lathe(0.1f, -0.1f, 0.075f, 2.2f, 0, 2.25f);
        bench.Pen.Tube(0, 2.05f, 0, 0.05f, 0.55f, 2.2f, 0, 0.04f);
        // The lantern is built in a shifted frame. Its cap ends at 1.55 + 0.08 + 0.34 + 0.2 =
        // 2.17, just under the arm's end at 2.2.
        bench.At(0.5f, 1.55f, 0, () => AddLantern(bench, 0.08f));
    }

    private static void AddLantern(PropBench bench, float height)
    {
        bench.Paint("light", "#ffd27a", glow: 1).At(0, height + 0.17f, 0).Blob(0.10f, 0.15f, 0.10f, 3);
        bench.Paint("metal", "#5a5070", gloss: 0.4f).At(0, height + 0.34f, 0).Lathe(0.17f, -0.01f, 0.15f, 0.04f, 0.05f, 0.13f, 0, 0.2f);
        for (int i = 0; i < 4; i++)
        {
            bench.Pen.At(Angles.Sin(i * 90 + 45) * 0.12f, height + 0.17f, Angles.Cos(i * 90 + 45) * 0.12f).Box(0.014f, 0.17f, 0.014f, 0);
        }
    }

    private static void Brazier(PropBench bench)
    {
        bench.Paint("metal", "#57463f", gloss: 0.3f);
        // The profile climbs to the rim at 1.02 and then turns inward and down to 0.92 at the
        // axis, which makes the bowl hollow. The flame starts at 0.95, below the rim.
        bench.Pen.Lathe(0.2f, -0.02f, 0.08f, 0.1f, 0.06f, 0.7f, 0.3f, 0.85f, 0.34f, 1.02f, 0.28f, 1.0f, 0, 0.92f);
        AddFlame(bench, 0.95f, 1);
    }

    private static void Campfire(PropBench bench)
    {
        for (int i = 0; i < 7; i++)
        {
            bench.Paint("rock", "#8d8794", shade: 1 + bench.About(0.1f));
            // Seven steps of 51 degrees make 357, so the ring closes with a last gap of 54.
            bench.Pen.At(Angles.Sin(i * 51) * 0.42f, 0.06f, Angles.Cos(i * 51) * 0.42f).Turn(0, i * 70, 0);
            bench.AddRough(Shapes.Blob(new Vector3(0.14f, 0.11f, 0.12f), 2.6f, 3), 0.1f);
        }
        bench.Paint("wood", "#5f4030");
        for (int i = 0; i < 4; i++)
        {
            bench.Pen.At(0, 0.14f, 0).Turn(72, i * 90 + 20, 0).Lathe(0.06f, -0.32f, 0.055f, 0.34f, 0, 0.35f);
        }
        AddFlame(bench, 0.12f, 1);
    }

    internal static void AddFlame(PropBench bench, float height, float scale)
    {
        bench.Paint("flame", "#ff8a2a", glow: 0.9f).At(0, height, 0).Stretch(scale, scale, scale);
        bench.Pen.BentLathe(new Vector2(0.05f, 0), 0, 0, 0.17f, 0.1f, 0.15f, 0.24f, 0.07f, 0.42f, 0, 0.58f);
        bench.Paint("light", "#ffe27a", glow: 1).At(0.01f, height, 0.07f).Lathe(0, 0.02f, 0.10f, 0.1f, 0.08f, 0.22f, 0, 0.38f);
    }

    private static void Spears(PropBench bench)
    {
        for (int i = 0; i < 3; i++)
        {
            bench.Paint("wood", Wood).At(i * 0.22f - 0.22f, 0.5f, 0.05f).Turn(-14, 0, 0).Lathe(0.03f, -0.5f, 0.03f, 0.6f);
            // The head must sit on the end of the tilted shaft: 0.6 along it at 14 degrees gives
            // height 0.5 + 0.58 = 1.08 and depth 0.05 - 0.145 = -0.095. A new tilt or shaft length
            // needs a new place here.
            bench.Paint("metal", "#dfe9f5", gloss: 0.9f).At(i * 0.22f - 0.22f, 1.09f, -0.1f).Turn(-14, 0, 0).Lathe(0.06f, 0, 0, 0.2f);
        }
    }

    private static void Flag(PropBench bench)
    {
        bench.Paint("trim", Gold, gloss: 0.8f).Lathe(0.05f, -0.1f, 0.025f, 0.05f, 0.02f, 0.55f, 0, 0.58f);
        // Drawn once, outside the function below, so that all points of the sheet share one wave
        // while flags with other seeds wave differently.
        float phase = bench.About(3);
        // The flag narrows from 0.24 at the pole to a fifth of that, 0.048, at its tip.
        bench.Paint("flag", "#f5c148").At(0, 0.42f, 0).Sheet(4, 2, (along, across) => new Vector3(
            0.02f + along * 0.5f,
            (across - 0.5f) * 0.24f * (1 - along * 0.8f) + 0.03f * MathF.Sin(along * 6),
            0.05f * MathF.Sin(along * 7 + phase)));
    }
}
