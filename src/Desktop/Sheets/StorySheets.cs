/*
 * Sets up the pictures of the story, each a scene of its own with guests placed in it. Picture
 * equips each guest with what he holds and leaves the rest to WorldSheets.Add, which poses him and
 * stops his clip at the given second. What isn't a guest has to come from the scene itself.
 */
using System.Numerics;
using Dravo.Desktop.Shots;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>The five pictures of the story before a new player's first day. <c>tools/story/make</c> takes them for the game itself.</summary>
public static class StorySheets
{
    /// <summary>Somebody in a picture, with what he holds there in place of his weapons.</summary>
    private readonly record struct Guest(string Figure, float X, float Z, float Yaw, string Clip = "Idle", float Seconds = 0.3f, string? Right = null, string? Left = null, float Y = 0);

    /// <summary>
    /// From left to right along the table. The three caught 1.0 s into Win are lowered by Y, the
    /// two caught at 0.2 s are not, so check the height again after changing a clip or its moment.
    /// </summary>
    private static readonly Guest[] s_feast =
    [
        new("knight_m", -6.85f, -1.05f, 16, "Win", 1.0f, "raised_tankard", Y: -0.46f), new("fox_scout_f", -5.95f, -0.95f, 34, Right: "drumstick", Y: 0.08f), new("goblin_raider", -5.12f, -0.95f, -24, "Win", 0.2f, "raised_drumstick", Y: 0.12f),
        new("ogre_king", -3.8f, -1.35f, 12, "Win", 0.2f, "raised_drumstick"), new("elf_archer_f", -2.4f, -0.95f, -28), new("dwarf_axeman", -1.45f, -0.9f, 8, "Win", 1.0f, "raised_tankard", Y: -0.28f),
        new("bear_warden", -0.45f, -1.05f, 14, Right: "tankard"), new("sun_priestess_f", 0.78f, -1, -20), new("turtle_monk", 1.75f, -0.95f, 6, Y: 0.06f), new("frost_witch_f", 2.85f, -1.05f, 26, Right: "tankard"),
        new("berserker_m", 3.95f, -1.05f, -12, "Win", 1.0f, "raised_tankard", Y: -0.46f), new("jester_m", 5.0f, -1, 20), new("fire_imp", 5.92f, -0.95f, -16, Right: "drumstick", Y: 0.16f), new("wizard_m", 6.85f, -1.05f, -14),
    ];

    private static readonly Guest[] s_planks =
    [
        new("dwarf_axeman", -1.5f, -1, 14, "HitFly", 0.12f), new("bear_warden", -0.4f, -1.1f, 4, "LeanBack", 0.3f), new("sun_priestess_f", 0.8f, -1, -10, "Damage", 0.12f), new("turtle_monk", 1.8f, -1, -16, "Stun", 0.5f),
    ];

    [Shot("story-feast")]
    public static WorldShot Feast() => Picture("story_feast", s_feast);

    /// <summary>
    /// A yaw of 160 turns him nearly right round, while the feast's guests stay within 34 degrees
    /// of zero.
    /// </summary>
    [Shot("story-letter")]
    public static WorldShot Letter() => Picture("story_letter", [new("lizard_lancer", -1.35f, -1.6f, 160, "Run", 0.2f)]);

    [Shot("story-planks")]
    public static WorldShot Planks() => Picture("story_planks", s_planks);

    /// <summary>
    /// Without guests the loop in Picture has nothing to do, and the scene is shown as it is.
    /// </summary>
    [Shot("story-castle")]
    public static WorldShot Castle() => Picture("story_castle", []);

    [Shot("story-leg")]
    public static WorldShot Leg() => Picture("story_leg", []);

    private static WorldShot Picture(string scene, Guest[] guests) => new(scene, (world, _) =>
    {
        foreach (Guest guest in guests)
        {
            // Equip gives back the name of a figure, which Add uses to create the guest and also
            // to name him. Both hands are null for guests who hold nothing.
            string figure = FigureLibrary.Shared.Equip(guest.Figure, guest.Right, guest.Left);
            WorldSheets.Add(world, figure, guest.Clip, guest.Seconds, new Vector3(guest.X, guest.Y, guest.Z), guest.Yaw);
        }
    }, 1.5f);
}
