/*
 * Builds the three-dimensional pictures: staged fights, running battles, scenes by themselves and
 * line-ups of figures. Fight places both sides on the scene's spawn points and then adds the blows
 * between them, while LineUp sets figures out in rows. Both go through Add, which creates a figure
 * under its own name and freezes it in a pose. Strike and Dimmed find fighters again by that name,
 * so the figures have to be placed first. StorySheets uses Add too.
 */
using System.Numerics;
using Dravo.Desktop.Shots;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>The world in three dimensions: the city, a battle in full swing, everybody side by side.</summary>
public static class WorldSheets
{
    /// <summary>
    /// Yaw is in degrees. Advance is added to the spawn point, its Y along the depth of the field,
    /// for fighters who have stepped forward to strike.
    /// </summary>
    private readonly record struct Pose(string Figure, string Clip, float Seconds, float Yaw, Vector2 Advance = default);

    /// <summary>
    /// From and To are names of figures in s_left or s_right. Strike doesn't expect to miss one, so
    /// a figure taken out of a side must leave the blows as well.
    /// </summary>
    private readonly record struct Blow(string Effect, float Seconds, string From, string To);

    // Fighters look across the field and a little towards the camera.
    private static readonly Pose[] s_left =
    [
        new("knight_m", "Idle", 0.3f, 62), new("berserker_m", "Attack2", 0.48f, 98, new Vector2(1.35f, -0.1f)), new("shadow_f", "Attack1", 0.33f, 78, new Vector2(0.6f, 0)),
        new("elf_archer_f", "Attack1", 0.42f, 50), new("wizard_m", "Attack1", 0.4f, 64), new("sun_priestess_f", "Attack2", 0.5f, 46),
    ];

    /// <summary>
    /// The order counts: the first pose takes the first spawn point of its side, and so on.
    /// </summary>
    private static readonly Pose[] s_right =
    [
        new("bog_ogre", "Damage", 0.12f, -78), new("dark_knight", "Idle", 0.5f, -58), new("goblin_raider", "Damage", 0.1f, -62),
        new("bone_mage", "Attack1", 0.4f, -44), new("death_cap", "Idle", 0.3f, -40), new("bone_archer", "Attack1", 0.4f, -50),
    ];

    /// <summary>
    /// Seconds picks the moment at which each effect is shown. The glow starts and ends at the bone
    /// mage, as it has no other target.
    /// </summary>
    private static readonly Blow[] s_blows =
    [
        new("sword_hit", 0.15f, "berserker_m", "bog_ogre"), new("ice_bolt", 0.185f, "wizard_m", "dark_knight"),
        new("heal", 0.62f, "sun_priestess_f", "knight_m"), new("stab", 0.16f, "shadow_f", "goblin_raider"),
        new("cast_glow", 0.5f, "bone_mage", "bone_mage"),
    ];

    [Shot("battle")]
    public static WorldShot Battle() => Fight("meadow");

    /// <summary>As while a rage skill runs: one fighter stands out of the darkened field.</summary>
    [Shot("battle-dimmed")]
    public static WorldShot Dimmed()
    {
        WorldShot fight = Fight("meadow");
        return fight with
        {
            Populate = (world, scene) =>
            {
                // The fighters must be there before the berserker can be looked up.
                fight.Populate(world, scene);
                // Moves all parts of the berserker to the overlay queue, so that the shade doesn't
                // darken him with the rest.
                foreach (Renderer renderer in world.Find("berserker_m")!.GetComponentsInChildren<Renderer>()) renderer.Material.RenderQueue = Engine.Material.Overlay;
                // The shade stands half a unit in front of the camera and turns with it, so it
                // covers the field from wherever the camera looks.
                SceneObject plane = world.Templates.Create("DimmerShade")!, eye = world.Find("MainCamera")!;
                plane.SetActive(true);
                (plane.Position, plane.Rotation) = (eye.Position + eye.Forward * 0.5f, eye.Rotation);
            },
        };
    }

    [Shot("battle-live")]
    public static LiveBattleShot Live() => new(["meadow"], 0.5f, 4, 8, 14);

    [Shot("battle-software")]
    public static LiveBattleShot Software() => new(["meadow"], 1, 4) { IsSoftware = true };

    [Shot("battlefields")]
    public static LiveBattleShot Fields() =>
        new(["autumn_forest", "crystal_cave", "desert_ruin", "dungeon", "harvest_fair", "lava_cave", "meadow", "snow_pass", "star_bridge", "swamp", "the_hush", "thunder_lawn"], 3);

    [Shot("battlefields-late")]
    public static LiveBattleShot LateFields() => new(["harvest_fair", "the_hush", "thunder_lawn"], 3);

    /// <summary>Those of the second and third area of each land.</summary>
    [Shot("battlefields-areas")]
    public static LiveBattleShot Areas() => new([.. SceneLibrary.Shared.Names.Where(static name => !name.StartsWith("map_") && name[^2] == '-').Order(StringComparer.Ordinal)], 3);

    [Shot("city")]
    public static WorldShot City() => new("zhucheng", static (_, _) => { }, 1.5f);

    /// <summary>What the login screen shows. <c>tools/backdrops/make</c> takes this picture for the first second of the game.</summary>
    [Shot("dusk")]
    public static WorldShot Dusk() => new("Empty", static (_, _) => { }, 1.5f);

    /// <summary>What fights leave on the ground, thrice its size.</summary>
    [Shot("leavings")]
    public static WorldShot Leavings() => new("preview_field", static (world, _) =>
    {
        // The money box comes twice: the third object stays as created, the fourth shows
        // money_box_3 in place of money_box_2.
        string[] names = ["mubei", "chest", "money/money_box", "money/money_box"];
        for (int i = 0; i < names.Length; i++)
        {
            SceneObject made = world.Templates.Create(names[i])!;
            // Centres the four: -5.1, -1.7, 1.7 and 5.1. Another name in the list needs another
            // offset.
            made.Position = new Vector3(i * 3.4f - 5.1f, 0, 0);
            made.LocalScale = new Vector3(3);
            if (i < 3) continue;
            made.Find("money_box_2")!.SetActive(false);
            made.Find("money_box_3")!.SetActive(true);
        }
    });

    /// <summary>
    /// Mounts are left out here and are not among the monsters either, so neither line-up shows
    /// them.
    /// </summary>
    [Shot("figures")]
    public static WorldShot Heroes() => LineUp(9, role => role is not ("monster" or "boss" or "mount"));

    [Shot("figures-monsters")]
    public static WorldShot Monsters() => LineUp(9, role => role is "monster" or "boss");

    private static WorldShot LineUp(int inRow, Func<string, bool> isMeant) => new("preview_field", (world, _) =>
    {
        string[] names = [.. FigureLibrary.Shared.Names.Where(name => name != "stand_in" && isMeant(FigureLibrary.Shared.Find(name).Description.Role))];
        int rows = (names.Length + inRow - 1) / inRow;
        for (int i = 0; i < names.Length; i++)
        {
            // The last row may be shorter and is centred by its own count. With 20 names it holds
            // 20 - 18 = 2, at -0.975 and 0.975, while a full row of nine runs from -7.8 to 7.8.
            int row = i / inRow, count = Math.Min(inRow, names.Length - row * inRow);
            // Spreads the rows evenly about -3.4: three rows stand at -8.8, -3.4 and 2.
            float depth = -3.4f + (row - (rows - 1) / 2f) * 5.4f;
            Add(world, names[i], "Idle", 0.3f, new Vector3((i % inRow - (count - 1) / 2f) * 1.95f, 0, depth), 0);
        }
    });

    private static WorldShot Fight(string scene) => new(scene, static (world, description) =>
    {
        PlaceSide(world, description.Spawns["left"], s_left, new Vector4(0.18f, 0.62f, 1, 0.78f), isMirrored: false);
        PlaceSide(world, description.Spawns["right"], s_right, new Vector4(1, 0.29f, 0.23f, 0.78f), isMirrored: true);
        // Comes last, since the blows are fixed to fighters of both sides.
        foreach (Blow blow in s_blows) Strike(world, blow);
    });

    private static void PlaceSide(Engine.World world, Vector2[] places, Pose[] poses, Vector4 ring, bool isMirrored)
    {
        // Stops at the shorter list. A scene with fewer spawn points leaves out the last poses,
        // and a blow that names one of them would then fail.
        for (int i = 0; i < Math.Min(places.Length, poses.Length); i++)
        {
            Vector2 at = places[i] + poses[i].Advance;
            Model body = Add(world, poses[i].Figure, poses[i].Clip, poses[i].Seconds, new Vector3(at.X, 0, at.Y), poses[i].Yaw);
            (body.IsMirrored, body.RingColour) = (isMirrored, ring);
        }
    }

    /// <param name="place">As descriptions have it.</param>
    internal static Model Add(Engine.World world, string figure, string clip, float seconds, Vector3 place, float yaw)
    {
        SceneObject made = world.Templates.Create(figure)!;
        // Later lookups by figure name depend on this.
        made.Name = figure;
        // Place and turn are both given in the descriptions' handedness and have to be flipped
        // together, or figures would face the wrong way for where they stand.
        made.Position = Handedness.Flip(place);
        made.Rotation = Handedness.Flip(Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * MathF.PI / 180));
        foreach (Animation animation in made.GetComponentsInChildren<Animation>())
        {
            // The figure's own animation plays the clip, any other below it the riding version,
            // such as Ride_Idle for Idle. One that lacks the clip is passed over.
            if (!animation.Play(made == animation.Object ? clip : "Ride_" + clip)) continue;
            // Stops the clip at the wanted second, or at its end if it is shorter, so the pose
            // holds while the world runs on.
            ClipState playing = animation.Current!;
            (playing.Time, playing.Enabled) = (Math.Min(seconds, playing.Length), false);
        }
        return made.GetComponent<Model>()!;
    }

    private static void Strike(Engine.World world, Blow blow)
    {
        Model from = world.Find(blow.From)!.GetComponent<Model>()!, to = world.Find(blow.To)!.GetComponent<Model>()!;
        SceneObject target = new SceneObject(blow.Effect, to.Object);
        // Carries the two ends of the effect, from the weapon's tip to the point where the target
        // is hit. They are set before the effect is simulated.
        LineRenderer ends = target.AddComponent<LineRenderer>();
        ends.From = from.Object.Find(AttachPoint.WeaponTip)!.Position;
        ends.To = to.Object.Find(AttachPoint.HitPoint)!.Position;
        ParticleSystem effect = target.AddComponent<ParticleSystem>();
        effect.Effect = blow.Effect;
        // Runs the effect ahead to its moment, so that the picture catches it midway and not at
        // its start.
        effect.Simulate(blow.Seconds);
    }
}
