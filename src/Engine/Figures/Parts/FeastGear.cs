/*
 * Makes food and drink that guests hold, registering each item twice from a single sculpting
 * method. The plain name draws it in the hand; the "raised_" name draws it along the forearm,
 * turned by a quarter. Sculpting methods get just the pen and use fixed colours, so an item looks
 * the same whatever the figure's palette.
 */
namespace Dravo.Engine.Figures;

/// <summary>What guests hold at a table: upright before them, or "raised_…" at the end of an arm that is stretched up.</summary>
public static class FeastGear
{
    public static void Register(PartLibrary library)
    {
        Register(library, "tankard", Tankard);
        Register(library, "drumstick", Drumstick);
    }

    private static void Register(PartLibrary library, string name, Action<Sculptor> sculpt)
    {
        library.AddGear(name, WeaponStyle.Melee, (bench, side) => bench.InHand(side, () => sculpt(bench.Pen)));
        // A quarter turn about x takes the item's upward y axis to z, so that it continues in the
        // direction of the forearm frame and does not stand across it.
        Matrix4x4 onward = Matrix4x4.CreateRotationX(MathF.PI / 2);
        library.AddGear("raised_" + name, WeaponStyle.Melee, (bench, side) => bench.AlongForearm(side, () => bench.Pen.Within(onward, () => sculpt(bench.Pen))));
    }

    private static void Tankard(Sculptor pen)
    {
        pen.Paint("#a8683a").At(-0.15f, 0, 0).Lathe(0, -0.14f, 0.125f, -0.14f, 0.115f, 0, 0.125f, 0.14f, 0.1f, 0.14f);
        pen.Paint("#f2c14e").At(-0.15f, -0.08f, 0).Lathe(0.12f, -0.02f, 0.135f, 0, 0.12f, 0.02f).At(-0.15f, 0.09f, 0).Lathe(0.118f, -0.02f, 0.135f, 0, 0.122f, 0.02f);
        // The handle passes near the origin, where the hand is, which is why the cup is shifted to
        // x -0.15. Both ends at -0.05 are sunk into the cup's wall.
        pen.Tube(-0.05f, 0.09f, 0, 0.02f, 0.02f, 0.08f, 0, 0.022f, 0.02f, -0.08f, 0, 0.022f, -0.05f, -0.09f, 0, 0.02f);
        pen.Paint("#fffaf0").At(-0.15f, 0.15f, 0).Blob(0.12f, 0.06f, 0.12f, 2).At(-0.22f, 0.17f, 0.03f).Blob(0.06f, 0.05f, 0.06f, 2).At(-0.09f, 0.19f, 0.02f).Blob(0.055f, 0.05f, 0.055f, 2);
    }

    private static void Drumstick(Sculptor pen)
    {
        pen.Paint("#fff2dc").Tube(0, -0.16f, 0, 0.03f, 0, 0.2f, 0, 0.03f).At(0.03f, -0.18f, 0).Blob(0.042f, 0.036f, 0.036f, 2).At(-0.03f, -0.18f, 0).Blob(0.042f, 0.036f, 0.036f, 2);
        pen.Paint("#c8742e").At(0, 0.14f, 0).Lathe(0.035f, 0, 0.075f, 0.08f, 0.13f, 0.22f, 0.14f, 0.34f, 0.09f, 0.44f, 0, 0.47f);
        pen.Paint("#f0c08a").At(-0.09f, 0.5f, 0.05f).Blob(0.07f, 0.08f, 0.07f, 2); // somebody has begun
    }
}
