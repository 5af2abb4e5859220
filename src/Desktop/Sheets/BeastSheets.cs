using System.Numerics;
using Dravo.Desktop.Shots;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>Everybody on four legs: from the front, from the side as fights show them, and what a machine without a graphics card draws of them.</summary>
public static class BeastSheets
{
    private static readonly string[] s_names = ["tusk_boar", "grey_wolf", "ember_drake", "plains_horse", "war_ram", "grove_stag", "ridge_drake"];

    private static readonly string[] s_clips = ["Idle", "Run", "Attack1", "Attack2", "Damage", "HitFly", "Win", "Stun", "Death"];

    private static readonly string[] s_riders =
        ["knight_m", "sun_priestess_f", "elf_archer_f", "wizard_m", "berserker_m", "host_f", "duelist_f", "jester_m"];

    [Shot("beasts")]
    public static WorldShot Front() => Herd(12);

    [Shot("beasts-side")]
    public static WorldShot Side() => Herd(72);

    [Shot("beasts-software")]
    public static WorldShot Software() => Herd(58) with { IsSoftware = true };

    /// <summary>Four moments of each clip, a row for each animal that fights without a rider.</summary>
    [Shot("beasts-clips")]
    public static WorldShot Clips() => new("preview_field", static (world, _) =>
    {
        for (int row = 0; row < 3; row++)
            for (int clip = 0; clip < s_clips.Length; clip++)
            {
                Vector3 place = new((clip - (s_clips.Length - 1) / 2f) * 1.75f, 0, -7.5f + row * 5.2f);
                WorldSheets.Add(world, s_names[row], s_clips[clip], clip is 6 or 8 ? 9 : 0.36f, place, 66).Object.LocalScale = new Vector3(0.8f);
            }
    });

    /// <summary>Whoever sits there must leave the animal its face.</summary>
    [Shot("beasts-riders")]
    public static WorldShot Riders() => new("preview_field", static (world, _) =>
    {
        for (int i = 0; i < s_riders.Length; i++)
        {
            Vector3 place = new((i % 4 - 1.5f) * 4.2f, 0, i < 4 ? -4 : 2);
            SceneObject mount = WorldSheets.Add(world, s_names[3 + i % 4], i < 4 ? "Idle" : "Run", 0.2f, place, 66).Object;
            SceneObject rider = world.Templates.Create(s_riders[i])!;
            rider.Reparent(mount.Find(AttachPoint.RideOn), keepWorldPose: false);
            Animation body = rider.GetComponent<Animation>()!;
            body.Play(i < 4 ? "Ride_Idle" : "Ride_Run");
            (body.Current!.Time, body.Current.Enabled) = (0.2f, false);
            mount.LocalScale = new Vector3(i < 4 ? 1.6f : 1.4f);
        }
    });

    /// <param name="yaw">How far they look to the right, in degrees.</param>
    private static WorldShot Herd(float yaw) => new("preview_field", (world, _) =>
    {
        for (int i = 0; i < s_names.Length; i++)
        {
            bool isBehind = i < 4;
            Vector3 place = isBehind ? new((i - 1.5f) * 4.9f, 0, -4.5f) : new((i - 5) * 5.2f, 0, 2.2f);
            WorldSheets.Add(world, s_names[i], "Idle", 0.3f, place, yaw).Object.LocalScale = new Vector3(isBehind ? 2.1f : 1.8f);
        }
    });
}
