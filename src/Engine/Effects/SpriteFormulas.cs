/*
 * Paint is the entry: it picks one formula by shape and hands it the place in the square, plus the
 * distance from the middle where the formula needs it. Many formulas first work out a signed
 * measure, positive inside the shape, and Noise.Step then turns that into alpha with a soft edge.
 * Shapes that are only a mask go through White, while those with shading or colours of their own
 * return a whole colour. Nothing is changed or remembered between calls, so points can be painted
 * in any order.
 */
using Dravo.Engine.Scenes;

namespace Dravo.Engine.Effects;

/// <summary>Each picture is a formula: a place from -1 (left, top) to 1 in, a colour with alpha out.</summary>
public static class SpriteFormulas
{
    /// <summary>Angle, length and width of the eleven spikes of the impact star.</summary>
    private static readonly Vector3[] s_spikes =
    [
        new(0, 0.98f, 0.17f), new(0.62f, 0.60f, 0.15f), new(1.18f, 0.86f, 0.16f), new(1.72f, 0.55f, 0.14f),
        new(2.35f, 0.95f, 0.17f), new(2.95f, 0.62f, 0.15f), new(3.50f, 0.90f, 0.16f), new(4.10f, 0.58f, 0.14f),
        new(4.65f, 0.97f, 0.17f), new(5.25f, 0.60f, 0.15f), new(5.75f, 0.78f, 0.14f),
    ];

    /// <summary>
    /// Five balls as x, y and radius. The outermost reaches x = 0.42 + 0.36 = 0.78, so the cloud
    /// ends before the edge of the square.
    /// </summary>
    private static readonly Vector3[] s_puffs =
    [
        new(0, 0.10f, 0.50f), new(-0.42f, 0.22f, 0.34f), new(0.42f, 0.20f, 0.36f), new(-0.18f, -0.28f, 0.40f), new(0.26f, -0.20f, 0.38f),
    ];

    /// <summary>
    /// y grows downwards. Both x and y must stay within -1 to 1: beyond that the roots and powers
    /// in Streak, Drop and Flame get a negative base and give NaN.
    /// </summary>
    public static Vector4 Paint(SpriteShape shape, float x, float y)
    {
        // Reaches 1.41 in the corners, so round shapes have to be clear from radius 1 on, or the
        // square would show.
        float radius = MathF.Sqrt(x * x + y * y);
        // Noise.Step is given the value for 0 first and the value for 1 second, so a falling pair
        // such as 1, 0.55 fades outwards. Band fades along y only and stays full along x. Spark is
        // a thin cross: (0.5, 0) gives 0.045, inside, but (0.3, 0.3) gives 0.063 - 0.09, outside.
        return shape switch
        {
            SpriteShape.Band => White(Noise.Step(1, 0.55f, MathF.Abs(y))),
            SpriteShape.Plain => White(1),
            SpriteShape.Glow => White(Glow(radius)),
            SpriteShape.Soft => White(Noise.Step(1, 0.25f, radius)),
            SpriteShape.Ring => White(Ring(radius)),
            SpriteShape.Star => White(Noise.Step(-0.005f, 0.022f, Star(x, y, radius))),
            SpriteShape.Star5 => White(Noise.Step(0, 0.06f, Star5(x, y, radius))),
            SpriteShape.Spark => White(Noise.Step(0, 0.05f, 0.09f * (1 - MathF.Max(MathF.Abs(x), MathF.Abs(y))) - MathF.Abs(x * y))),
            SpriteShape.Streak => White(MathF.Pow(1 - MathF.Abs(x), 0.8f) * Noise.Step(1 - MathF.Abs(x) * 0.6f, 0, MathF.Abs(y))),
            SpriteShape.Puff => Puff(x, y),
            SpriteShape.Plus => White(Noise.Step(0.12f, 0, MathF.Min(Bar(x, y), Bar(y, x)))),
            SpriteShape.Runes => White(Runes(x, y, radius)),
            SpriteShape.Crystal => Crystal(x, y),
            SpriteShape.Bubble => Bubble(x, y, radius),
            SpriteShape.Flame => White(Noise.Step(0, 0.1f, Flame(x, y))),
            SpriteShape.Drop => White(Noise.Step(0, 0.08f, 0.31f * (1 - y) * MathF.Sqrt(1 + y) - MathF.Abs(x))),
            SpriteShape.Coin => Coin(radius, x, y),
            SpriteShape.Chevron => White(Chevron(x, y)),
            SpriteShape.Arrow => Arrow(x, y),
            SpriteShape.Crater => Crater(x, y, radius),
            SpriteShape.Flake => White(Flake(x, y, radius)),
            SpriteShape.Leaf => White(Noise.Step(0, 0.06f, 0.42f * (1 - y * y) - MathF.Abs(x)) * (MathF.Abs(x) < 0.04f ? 0.7f : 1)),
            SpriteShape.Rock => Rock(x, y, radius),
            SpriteShape.Spiral => White(Spiral(x, y, radius)),
            SpriteShape.Anchor => Anchor(x, y),
            _ => Vector4.Zero,
        };
    }

    /// <summary>
    /// Alpha is passed on unclamped: Glow gives 0.85 + 0.5 = 1.35 in its middle.
    /// </summary>
    private static Vector4 White(float alpha) => new(1, 1, 1, alpha);

    private static Vector4 Grey(float light, float alpha) => new(light, light, light, alpha);

    /// <summary>
    /// A wide, weak fall plus a narrow, bright core. At radius 0.5 the core is almost gone and
    /// about 0.21 is left; from radius 1 on both are exactly 0.
    /// </summary>
    private static float Glow(float radius)
    {
        float fall = MathF.Max(0, 1 - radius);
        return fall * fall * 0.85f + (radius < 1 ? MathF.Exp(-radius * radius * 28) * 0.5f : 0);
    }

    private static float Ring(float radius)
    {
        float line = Noise.Step(0.72f, 0.93f, radius);
        float inside = 0.18f * Noise.Step(0.2f, 0.9f, radius);
        return Noise.Step(1, 0.95f, radius) * (line + inside);
    }

    /// <summary>
    /// The line y = 0.8|x| - 0.35 has its tip at the top, and its arms end near x = 0.8. The
    /// distance is measured straight up and down, not across the stroke.
    /// </summary>
    private static float Chevron(float x, float y)
    {
        float fromLine = MathF.Abs(y + 0.35f - MathF.Abs(x) * 0.8f);
        return Noise.Step(0.2f, 0.13f, fromLine) * Noise.Step(0.8f, 0.74f, MathF.Abs(x));
    }

    private static float Star(float x, float y, float radius)
    {
        float inside = 0.2f - radius;
        foreach (Vector3 spike in s_spikes)
        {
            (float sin, float cos) = MathF.SinCos(spike.X);
            float along = x * cos + y * sin;
            // Behind the middle the width below would grow instead of shrink, and every spike
            // would spread out on the opposite side too.
            if (along > 0)
            {
                // The largest value joins disc and spikes. Each spike narrows evenly: the first,
                // 0.98 long, is 0.17 wide to each side at the middle and half that at 0.49.
                inside = MathF.Max(inside, spike.Z * (1 - along / spike.Y) - MathF.Abs(y * cos - x * sin));
            }
        }
        return inside;
    }

    private static float Star5(float x, float y, float radius)
    {
        const float fifth = MathF.Tau / 5;
        // The added full turn keeps the left operand positive, since % keeps the sign. Folding to
        // 0 to 36 degrees lets one edge serve all ten.
        float angle = MathF.Abs((MathF.Atan2(x, -y) + MathF.Tau + fifth / 2) % fifth - fifth / 2); // 0 at a tip
        (float sin, float cos) = MathF.SinCos(angle);
        // Zero at radius 0.95 on a tip and at about 0.59 in a notch.
        return 0.62f * (0.95f - radius * cos) - radius * sin * 0.85f; // distance to the line from tip to notch
    }

    private static Vector4 Puff(float x, float y)
    {
        float inside = s_puffs.Max(ball => ball.Z - Vector2.Distance(new Vector2(x, y), new Vector2(ball.X, ball.Y)));
        // Lighter towards the top left.
        float light = 0.78f + 0.24f * Noise.Step(0.45f, -0.5f, x * 0.3f + y);
        return Grey(light, Noise.Step(0, 0.1f, inside));
    }

    /// <summary>
    /// Negative inside, unlike the other measures; so Plus joins its two bars with Min and steps
    /// from 0.12 down to 0.
    /// </summary>
    private static float Bar(float along, float across) => MathF.Max(MathF.Abs(across) - 0.2f, MathF.Abs(along) - 0.7f);

    /// <summary>
    /// Full ink up to 35 % of the width, none from the width on.
    /// </summary>
    private static float Line(float distance, float width) => Noise.Step(width, width * 0.35f, MathF.Abs(distance));

    /// <summary>Three circles, two triangles and sixteen signs between them.</summary>
    private static float Runes(float x, float y, float radius)
    {
        float angle = MathF.Atan2(y, x);
        float ink = Line(radius - 0.95f, 0.03f) + Line(radius - 0.72f, 0.018f) + Line(radius - 0.34f, 0.015f);
        for (int triangle = 0; triangle < 2 && radius < 0.73f; triangle++)
        {
            const float third = MathF.Tau / 3;
            float turned = angle + triangle * MathF.PI / 3 + MathF.Tau;
            // The cosine gives the distance to the nearest side of a triangle. Sides at 0.36 put
            // the corners at 0.36 / cos 60° = 0.72, on the middle circle.
            ink += Line(radius * MathF.Cos(turned % third - third / 2) - 0.36f, 0.016f);
        }
        if (radius is > 0.76f and < 0.91f)
        {
            // Runs from 8 to 24, never below zero, so the remainder and the cast below cut clean
            // sixteenths.
            float place = angle / MathF.Tau * 16 + 16;
            // 0.33 is about the length of a sixteenth of the circle at radius 0.835, so signs have
            // the same scale across and along the radius.
            float across = (place % 1 - 0.5f) * 0.33f;
            float high = radius - 0.835f;
            ink += ((int)place % 3) switch
            {
                0 => Line(MathF.Sqrt(across * across + high * high) - 0.035f, 0.014f),
                1 => (MathF.Abs(high) < 0.05f ? Line(across, 0.012f) : 0) + (MathF.Abs(across) < 0.04f ? Line(high, 0.012f) : 0),
                _ => Line(MathF.Abs(across) + MathF.Abs(high) - 0.05f, 0.014f),
            };
        }
        return ink + (radius < 0.97f ? 0.22f * Noise.Step(1, 0.55f, radius) * (0.4f + radius) : 0);
    }

    /// <summary>An upright shard with a light and a dark side.</summary>
    private static Vector4 Crystal(float x, float y)
    {
        // Full width lies between y = -0.33 and 0.62: a long point on top, a short one below.
        float half = 0.44f * MathF.Min(1, MathF.Min((y + 1) * 1.5f, (1 - y) * 2.6f));
        // The borders between the sides scale with the width, so they run together in both points.
        float light = x < -half * 0.25f ? 0.92f : x < half * 0.45f ? 0.78f : 0.56f;
        float edge = Noise.Step(0.07f, 0.02f, half - MathF.Abs(x));
        return Grey(MathF.Min(1, light + edge * 0.25f), Noise.Step(0, 0.03f, half - MathF.Abs(x)));
    }

    private static Vector4 Bubble(float x, float y, float radius)
    {
        float rim = Noise.Step(0.55f, 0.95f, radius) * Noise.Step(1, 0.97f, radius);
        float shine = Noise.Step(0.16f, 0.05f, MathF.Sqrt((x + 0.42f) * (x + 0.42f) * 1.6f + (y + 0.5f) * (y + 0.5f) * 3));
        // The divisor shrinks from 1.25 in the middle to 0.75 at the rim, which makes the cells
        // smaller there, as on a ball. Adding 9 keeps the coordinates positive even in the
        // corners.
        float cells = Noise.Cells(x * 3.4f / (1.25f - radius * 0.5f) + 9, y * 3.4f / (1.25f - radius * 0.5f) + 9, 4).ToJoint;
        float net = radius < 0.97f ? Noise.Step(0.10f, 0.03f, cells) * Noise.Step(0.3f, 0.85f, radius) * 0.35f : 0; // whoever stands within stays clear
        return White(MathF.Min(1, rim * 0.75f + shine + net + (radius < 0.97f ? 0.05f : 0)));
    }

    private static float Flame(float x, float y)
    {
        float up = (1 - y) / 2;
        // Grows with the height, so the foot stays in place while the tip bends.
        float sway = 0.16f * MathF.Sin(up * 5) * up;
        return 0.62f * MathF.Sqrt(up) * (1 - up) * 1.55f - MathF.Abs(x + sway);
    }

    private static Vector4 Coin(float radius, float x, float y)
    {
        float light = radius > 0.72f ? 1 : 0.82f + (MathF.Abs(x) < 0.14f && MathF.Abs(y) < 0.42f ? 0.2f : 0);
        return Grey(light, Noise.Step(0.96f, 0.9f, radius));
    }

    /// <summary>Points to the right.</summary>
    private static Vector4 Arrow(float x, float y)
    {
        float high = MathF.Abs(y);
        bool isHead = x > 0.5f && high < (1 - x) * 0.42f;
        bool isFeather = x < -0.58f && high is < 0.19f and > 0.03f && high < (x + 1.05f) * 1.2f;
        bool isShaft = high < 0.05f && x is > -0.98f and < 0.6f;
        // The order matters: head and shaft overlap from x = 0.5 to 0.6, feathers and shaft from
        // 0.03 to 0.05 off the axis, and the shaft must lose both times.
        if (isHead)
        {
            return new Vector4(0.92f, 0.96f, 1, 1);
        }
        if (isFeather)
        {
            return new Vector4(1, 0.35f, 0.30f, 1);
        }
        return isShaft ? new Vector4(0.55f, 0.34f, 0.20f, 1) : Vector4.Zero;
    }

    /// <summary>A ring, a shank with its stock, and two arms with flukes.</summary>
    private static Vector4 Anchor(float x, float y)
    {
        float aside = MathF.Abs(x);
        float ring = 0.06f - MathF.Abs(MathF.Sqrt(x * x + (y + 0.78f) * (y + 0.78f)) - 0.14f);
        float shank = MathF.Min(0.09f - aside, MathF.Min(y + 0.66f, 0.9f - y));
        float stock = MathF.Min(0.07f - MathF.Abs(y + 0.44f), 0.4f - aside);
        float arms = MathF.Min(0.09f - MathF.Abs(MathF.Sqrt(x * x + (y - 0.16f) * (y - 0.16f)) - 0.66f), y - 0.3f);
        float flukes = 0.2f - MathF.Abs(aside - 0.62f) - MathF.Abs(y - 0.26f) * 0.7f;
        // Min cuts each part to its limits, Max joins the parts.
        float inside = MathF.Max(MathF.Max(MathF.Max(ring, shank), MathF.Max(stock, arms)), flukes);
        return Grey(x < 0 ? 1 : 0.74f, Noise.Step(0, 0.03f, inside));
    }

    private static Vector4 Crater(float x, float y, float radius)
    {
        float angle = MathF.Atan2(y, x);
        float ragged = radius + (Noise.Rough(angle * 2.2f + 9, 3, 8) - 0.5f) * 0.35f * radius;
        // Nine cracks: the sine crosses zero nine times in one turn. Its sign flips where the
        // angle jumps from π to -π, and the absolute value hides that.
        float toCrack = MathF.Abs(MathF.Sin(angle * 4.5f + MathF.Sin(radius * 9) * 0.35f)) * radius;
        float cracks = Noise.Step(0.09f, 0.02f, toCrack) * Noise.Step(0.98f, 0.6f, radius);
        // The cracks count separately in the alpha, so they run on beyond the ragged rim.
        return Grey(0.3f + 0.7f * Noise.Step(0.35f, 0.62f, ragged), MathF.Max(Noise.Step(0.72f, 0.56f, ragged), cracks * 0.9f));
    }

    private static float Flake(float x, float y, float radius)
    {
        const float sixth = MathF.Tau / 6;
        // Folds all six arms onto one, from -30 to 30 degrees.
        float angle = (MathF.Atan2(y, x) + MathF.Tau + sixth / 2) % sixth - sixth / 2;
        float along = radius * MathF.Cos(angle);
        float across = MathF.Abs(radius * MathF.Sin(angle));
        // Two pairs of twigs leave the arm at 0.45 and 0.68 and slant outwards at 45 degrees.
        float twig = MathF.Min(MathF.Abs(along - 0.45f - across), MathF.Abs(along - 0.68f - across));
        float ice = MathF.Max(Noise.Step(0.09f, 0.03f, across), across < 0.2f ? Noise.Step(0.07f, 0.02f, twig) : 0);
        return along < 0.95f ? ice : 0;
    }

    private static Vector4 Rock(float x, float y, float radius)
    {
        float angle = MathF.Atan2(y, x);
        // Whole multiples of the angle make the outline close; it swings between 0.61 and 0.95 at
        // most.
        float edge = 0.78f + 0.1f * MathF.Sin(angle * 3 + 1) + 0.07f * MathF.Sin(angle * 5);
        float light = x + y < -0.25f ? 1 : x + y * 1.4f < 0.35f ? 0.78f : 0.55f;
        return Grey(light, Noise.Step(edge, edge - 0.05f, radius));
    }

    private static float Spiral(float x, float y, float radius)
    {
        float turn = MathF.Atan2(y, x) / MathF.Tau + MathF.Sqrt(radius) * 2.1f;
        // Three arms. The factor must be whole, or a seam would show on the left where the angle
        // jumps by one turn. The second remainder lifts negative values into 0 to 1.
        float arm = MathF.Abs((turn * 3 % 1 + 1) % 1 - 0.5f) * 2;
        return Noise.Step(0.35f, 0.9f, arm) * Noise.Step(1, 0.7f, radius) * Noise.Step(0.02f, 0.3f, radius);
    }
}
