/*
 * Draws random spots in a rule's rectangle and yields a matrix for those that pass the tests of
 * path, shore, noise and free circles. FindPlaces runs only while its caller enumerates, and may
 * add circles as it goes. The circles outlast one call, so the order of rules matters, and
 * KeepFree has to come before the places that should heed it.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Finds places for the props of a <see cref="ScatterRule"/>. The same rule always gives the same places.</summary>
public sealed class Scatterer(Terrain terrain)
{
    private const int TriesForEach = 14;

    /// <summary>Circles (x, z, radius) that placed props keep free.</summary>
    private readonly List<Vector3> _taken = [];

    public void KeepFree(Vector3 at, float radius) => _taken.Add(new Vector3(at.X, at.Z, radius));

    public IEnumerable<Matrix4x4> FindPlaces(ScatterRule rule)
    {
        if (rule.Within is not [float leastX, float leastZ, float mostX, float mostZ])
        {
            throw new ContentException($"'within' of the rule for '{rule.Prop}' needs four numbers.");
        }
        // Equal seeds repeat the draws, so one added, dropped or reordered here or in Place shifts
        // the places after it.
        SeededRandom random = new SeededRandom(rule.Seed + rule.Number);
        int found = 0;
        // With Number 10 it gives up after 140 tries, so a crowded area yields fewer than 10.
        for (int tries = 0; tries < rule.Number * TriesForEach && found < rule.Number; tries++)
        {
            float x = leastX + (mostX - leastX) * random.NextSingle();
            float z = leastZ + (mostZ - leastZ) * random.NextSingle();
            if (!MayStand(rule, x, z))
            {
                continue;
            }
            if (rule.Spacing > 0)
            {
                // The test adds the other half: with Spacing 2, 1 + 1 keeps two centres at least 2
                // apart.
                _taken.Add(new Vector3(x, z, rule.Spacing / 2));
            }
            found++;
            yield return Place(rule, random, x, z);
        }
    }

    private bool MayStand(ScatterRule rule, float x, float z)
    {
        return IsWithin(terrain.Path.DistanceTo(x, z), rule.FromPath)
            && IsWithin(terrain.Liquid.DistanceTo(x, z), rule.FromShore)
            && Noise.Rough(x * 0.25f, z * 0.25f, 77 + rule.Seed) >= rule.Clumped
            && IsFree(new Vector2(x, z), rule.Spacing / 2);
    }

    private static bool IsWithin(float value, Between range) => value >= range.Least && value <= range.Most;

    private bool IsFree(Vector2 place, float radius)
    {
        foreach (Vector3 circle in _taken)
        {
            // In a circle Y holds the ground's z, and Z the radius.
            if (Vector2.Distance(place, new Vector2(circle.X, circle.Y)) < circle.Z + radius)
            {
                return false;
            }
        }
        return true;
    }

    private Matrix4x4 Place(ScatterRule rule, SeededRandom random, float x, float z)
    {
        float scale = rule.Scale.Pick(random.NextSingle());
        Vector3 turn = new Vector3(
            (random.NextSingle() * 2 - 1) * rule.Lean, random.NextSingle() * 360, (random.NextSingle() * 2 - 1) * rule.Lean);
        return Matrix4x4.CreateScale(scale) * Angles.ToMatrix(turn) * Matrix4x4.CreateTranslation(terrain.PointAt(x, z));
    }
}
