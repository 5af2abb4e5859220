using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// One prop or building at one place. Buildings use the same record for their parts,
/// so whatever can stand in a scene can also be a piece of a building.
/// </summary>
public sealed record PlacedProp : PropLook
{
    /// <summary>x, height above the ground, z</summary>
    public Vector3 At { get; init; }

    /// <summary>For walls and fences: x, z, x, z … One piece is stretched between each two points.</summary>
    public float[]? Along { get; init; }

    /// <summary>Pitch, yaw and roll in degrees.</summary>
    public Vector3 Turn { get; init; }

    public float Scale { get; init; } = 1;

    /// <summary>Places a second one at -x, as if reflected.</summary>
    public bool Mirror { get; init; }

    /// <summary>Nothing is scattered within this distance.</summary>
    public float KeepFree { get; init; } = 0.4f;

    /// <summary>Choose another number for another tree of the same kind.</summary>
    public int Seed { get; init; }

    /// <summary>This prop, or the pieces of which its line consists.</summary>
    public IEnumerable<PlacedProp> Pieces()
    {
        if (Along == null)
        {
            yield return this;
            yield break;
        }
        Vector3 size = Size ?? throw new ContentException($"'{Prop}' along a line needs a size.");
        for (int i = 0; i + 3 < Along.Length; i += 2)
        {
            Vector2 from = new Vector2(Along[i], Along[i + 1]);
            Vector2 to = new Vector2(Along[i + 2], Along[i + 3]);
            Vector2 middle = (from + to) / 2;
            float yaw = -MathF.Atan2(to.Y - from.Y, to.X - from.X) / Angles.ToRadians;
            yield return this with
            {
                Along = null,
                At = new Vector3(middle.X, At.Y, middle.Y),
                Turn = new Vector3(0, yaw, 0),
                Size = size with { X = Vector2.Distance(from, to) / Scale },
                Seed = Seed + i,
            };
        }
    }
}
