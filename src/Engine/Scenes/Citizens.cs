/*
 * Places idle figures at the "citizens" spawns and sends others along the scene's walks. Each
 * place or walk takes the table entry with the same index, so the shorter of the two lists sets
 * how many appear. Prepare looks up the same figures in parallel beforehand, and Add then makes
 * the objects one after another.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Fills a scene with people who belong to no side. They are there for the eye alone.</summary>
internal static class Citizens
{
    private static readonly (string Figure, string Clip, float Yaw)[] s_standing =
        [("knight_m", "Idle", 15), ("wizard_m", "Idle", 30), ("shield_maiden_f", "Idle", -40), ("jester_m", "Win", 0)];

    private static readonly string[] s_walking = ["elf_archer_f", "berserker_m", "sun_priestess_f", "fox_scout_f", "duelist_f"];

    /// <summary>Builds the figures of those whom <see cref="Add"/> will place.</summary>
    public static void Prepare(SceneDescription scene) =>
        Parallel.ForEach(FiguresOf(scene), static figure => FigureLibrary.Shared.Find(figure));

    public static void Add(SceneDescription scene, Terrain terrain, SceneObject parent)
    {
        Vector2[] places = scene.Spawns.GetValueOrDefault("citizens", []);
        for (int i = 0; i < Math.Min(places.Length, s_standing.Length); i++)
        {
            (string figure, string clip, float yaw) = s_standing[i];
            SceneObject made = Make(figure, scene, parent, terrain.PointAt(places[i].X, places[i].Y));
            // Yaw is in degrees and in the handedness of descriptions, so it is flipped as the
            // places are.
            made.Rotation = Handedness.Flip(Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * MathF.PI / 180));
            Animation body = made.GetComponent<Animation>()!;
            body.Play(clip);
            body.Current!.WrapMode = WrapMode.Loop;
            body.Current.Time = i * 0.37f; // nobody breathes in step
        }
        for (int i = 0; i < Math.Min(scene.Walks.Length, s_walking.Length); i++)
        {
            // The Y of a point is its height above the ground, not an absolute height.
            Vector3[] way = [.. scene.Walks[i].Select(point => Handedness.Flip(terrain.PointAt(point.X, point.Z, point.Y)))];
            // Make flips its place, but the way is flipped already, so its first point is turned
            // back. An empty walk passes the origin instead.
            SceneObject made = Make(s_walking[i], scene, parent, scene.Walks[i].Length > 0 ? Handedness.Flip(way[0]) : default);
            made.AddComponent<Stroller>().Way = way;
        }
    }

    /// <summary>
    /// Must pick the same entries as the two loops of Add, or some figures would not be prepared.
    /// Take accepts a count beyond the end of the table.
    /// </summary>
    private static IEnumerable<string> FiguresOf(SceneDescription scene) =>
        s_standing.Take(scene.Spawns.GetValueOrDefault("citizens", []).Length).Select(static s => s.Figure).Concat(s_walking.Take(scene.Walks.Length));

    /// <param name="place">As descriptions have it.</param>
    private static SceneObject Make(string figure, SceneDescription scene, SceneObject parent, Vector3 place)
    {
        SceneObject made = new SceneObject(figure, parent) { Position = Handedness.Flip(place), LocalScale = new Vector3(scene.FigureSize) };
        ObjectMaker.AddFigure(made, figure);
        return made;
    }
}
