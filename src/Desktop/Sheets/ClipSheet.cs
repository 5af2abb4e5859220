/*
 * Lays out still figures in a grid, one row for each clip and one column for each moment of it.
 * Each method with a Shot attribute hands a figure and its clips to Rows, which returns a
 * WorldShot whose callback fills the world. Place then makes one figure for each cell and sets its
 * animations to their share of the clip.
 */
using System.Numerics;
using Dravo.Desktop.Shots;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>
/// Every clip as a row of moments, seen from the side and a little from the front: for judging weight, feet and what cuts
/// through what. Figures that go on from their place are moved as fast as they would go.
/// </summary>
public static class ClipSheet
{
    /// <summary>
    /// An odd number puts the middle moment at x = 0.
    /// </summary>
    private const int Moments = 9;

    private static readonly string[] s_first = ["Idle", "Walk", "Run", "Attack1"];
    private static readonly string[] s_second = ["Attack2", "Attack3", "Attack4", "Win"];
    private static readonly string[] s_third = ["Damage", "Idle2Stun", "Stun", "Death"];

    [Shot("clips-melee-1")] public static WorldShot MeleeOne() => Rows("berserker_m", s_first);
    [Shot("clips-melee-2")] public static WorldShot MeleeTwo() => Rows("berserker_m", s_second);
    [Shot("clips-melee-3")] public static WorldShot MeleeThree() => Rows("knight_m", s_third);
    [Shot("clips-cast")] public static WorldShot Cast() => Rows("wizard_m", ["Attack1", "Attack2", "Attack3", "Attack4"]);
    [Shot("clips-shoot")] public static WorldShot Shoot() => Rows("elf_archer_f", ["Attack1", "Attack2", "Attack3", "Attack4"]);
    [Shot("clips-brute")] public static WorldShot Brute() => Rows("bog_ogre", ["Idle", "Run", "Attack1", "Attack4"], 0.7f);
    [Shot("clips-imp")] public static WorldShot Imp() => Rows("goblin_raider", ["Idle", "Run", "Attack2", "Attack4"]);
    [Shot("clips-beast")] public static WorldShot Beast() => Rows("grey_wolf", ["Run", "Attack1", "Attack2", "Death"]);
    [Shot("clips-rider")] public static WorldShot Rider() => Rows("shield_maiden_f", ["Idle", "Run", "Attack1", "Death"], 0.8f);

    /// <summary>
    /// Columns run from x = -7.2 to 7.2 in steps of 1.8, and four rows lie at z = -9, -4.7, -0.4
    /// and 3.9. The scale changes the figures but not these distances, so wide ones need less than
    /// 1.
    /// </summary>
    private static WorldShot Rows(string figure, string[] clips, float scale = 1) => new("preview_field", (world, _) =>
    {
        for (int row = 0; row < clips.Length; row++)
            for (int moment = 0; moment < Moments; moment++)
                Place(world, figure, clips[row], moment, new Vector3((moment - (Moments - 1) / 2f) * 1.8f, 0, -9 + row * 4.3f), scale);
    });

    private static void Place(Engine.World world, string figure, string clip, int moment, Vector3 place, float scale)
    {
        SceneObject made = world.Templates.Create(figure)!;
        made.Position = Handedness.Flip(place);
        made.LocalScale = new Vector3(scale);
        // About 68 degrees. The turn is flipped just as the place is, so that both are in the same
        // handedness.
        made.Rotation = Handedness.Flip(Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI * 0.38f));
        foreach (Animation body in made.GetComponentsInChildren<Animation>())
        {
            // An animation on a child object plays the matching ride, such as Ride_Run for Run.
            // Moment 4 of 0 to 8 then stands at half of each clip's own length, and the last at
            // 0.999 of it, just short of the end.
            body.Play(body.Object == made ? clip : "Ride_" + clip);
            ClipState state = body.Current!;
            (state.Time, state.Enabled) = (state.Length * Math.Min(moment / (Moments - 1f), 0.999f), false);
        }
    }
}
