/*
 * Models bows, a crossbow and a bomb. Register pairs a gear name with a weapon style and a
 * builder, which runs inside AlongForearm so that its shapes lie in the weapon's frame. Moving
 * pieces go on bones of their own, Bowstring and Arrow, which lets an animation move them apart
 * from the rest. The pen keeps its bone, so fixed pieces must be drawn before the switch.
 */
namespace Dravo.Engine.Figures;

/// <summary>Weapons that shoot. In their frame z is the way the arrow flies and y is up.</summary>
public static class RangedGear
{
    public static void Register(PartLibrary library)
    {
        library.AddGear("bow", WeaponStyle.Shoot, (bench, side) => bench.AlongForearm(side, () => Bow(bench.Pen, 0.66f)));
        library.AddGear("long_bow", WeaponStyle.Shoot, (bench, side) => bench.AlongForearm(side, () => Bow(bench.Pen, 0.88f)));
        library.AddGear("crossbow", WeaponStyle.Shoot, (bench, side) => bench.AlongForearm(side, () => Crossbow(bench.Pen)));
        library.AddGear("bomb", WeaponStyle.Throw, (bench, side) => bench.AlongForearm(side, () => Bomb(bench.Pen, side)));
    }

    /// <summary>
    /// half is the distance from grip to tip, so the long bow differs by this number alone; curve
    /// depth and thickness stay the same.
    /// </summary>
    private static void Bow(Sculptor pen, float half)
    {
        const int points = 12;
        Vector4[] limb = new Vector4[points + 1];
        for (int i = 0; i <= points; i++)
        {
            // Runs from -1 at the lower tip to 1 at the upper. The 2f keeps the division from
            // being done in whole numbers.
            float share = i * 2f / points - 1;
            float bend = share * share;
            // The curve puts the grip at z = 0.08 and the tips at 0.08 - 0.34 + 0.16 = -0.10,
            // where the trim caps sit; change them together. The thickness falls from about 0.053
            // to 0.018.
            limb[i] = new Vector4(0, share * half, 0.08f - 0.34f * bend + 0.16f * bend * bend, 0.046f * (1.15f - 0.75f * MathF.Abs(share)));
        }
        pen.Paint("wood").Tube(limb);
        pen.Paint("trim").At(0, half, -0.1f).Blob(0.035f, 0.055f, 0.04f, 2);
        pen.At(0, -half, -0.1f).Blob(0.035f, 0.055f, 0.04f, 2);
        pen.Paint("leather").At(0, 0, 0.08f).Blob(0.05f, 0.11f, 0.055f, 3);

        // The string is a flat V whose ends lie on the bone's plane: scaling the bone along the arrow draws the bow.
        pen.On(Bone.Bowstring).Paint("#fff6e0").Stretch(1, 1, 0.05f);
        // Stretch brings the V's point from z = -1 to -0.05, the string at rest.
        pen.Tube(0, half, 0, 0.012f, 0, 0, -1, 0.012f, 0, -half, 0, 0.012f);
        pen.On(Bone.Arrow).Paint("wood").Tube(0, 0, -0.14f, 0.014f, 0, 0, 0.42f, 0.014f);
        // A lathe grows along y; the quarter turn about x points the tip along z, starting where
        // the shaft ends.
        pen.Paint("blade").At(0, 0, 0.42f).Turn(90, 0, 0).Lathe(0.05f, 0, 0, 0.14f);
        pen.Paint("plume").At(0, 0, -0.08f).Box(0.03f, 0.03f, 0.05f, 0);
    }

    private static void Crossbow(Sculptor pen)
    {
        pen.Paint("wood").At(0, 0.05f, 0.14f).Box(0.055f, 0.06f, 0.36f);
        pen.Paint("metal").Tube(-0.46f, 0.08f, 0.24f, 0.022f, -0.28f, 0.08f, 0.42f, 0.036f, 0, 0.08f, 0.48f, 0.05f, 0.28f,
            0.08f, 0.42f, 0.036f, 0.46f, 0.08f, 0.24f, 0.022f);
        // The string's ends follow the tips of the metal bow. It is on the same bone as the stock
        // and doesn't move by itself; the bolt alone gets the Arrow bone.
        pen.Paint("#fff6e0").Tube(-0.46f, 0.09f, 0.24f, 0.008f, 0, 0.11f, 0.02f, 0.008f, 0.46f, 0.09f, 0.24f, 0.008f);
        pen.Paint("trim").At(0, 0.08f, 0.46f).Box(0.075f, 0.07f, 0.045f);
        pen.On(Bone.Arrow).Paint("leather").At(0, 0.125f, 0.3f).Box(0.014f, 0.014f, 0.3f, 0);
        pen.Paint("blade").At(0, 0.125f, 0.6f).Turn(90, 0, 0).Lathe(0.045f, 0, 0, 0.13f);
    }

    private static void Bomb(Sculptor pen, Side side)
    {
        // In the second hand it sits on the arrow's bone, so that a clip can let it go.
        pen.On(side == Side.Left ? Bone.Arrow : Bone.HandR);
        // The centre lies one radius ahead, so the ball touches the origin of its frame instead of
        // swallowing the hand.
        pen.Paint("dark").At(0, 0, 0.17f).Blob(0.17f, 0.17f, 0.17f, 2);
        pen.Paint("metal").At(0, 0.16f, 0.19f).Lathe(0.05f, 0, 0.05f, 0.05f, 0, 0.05f);
        pen.Paint("wood").Tube(0, 0.2f, 0.19f, 0.016f, 0.04f, 0.28f, 0.2f, 0.016f, 0.1f, 0.3f, 0.2f, 0.014f);
        pen.Paint("glow").At(0.12f, 0.32f, 0.2f).Blob(0.05f, 0.06f, 0.05f, 2);
    }
}
