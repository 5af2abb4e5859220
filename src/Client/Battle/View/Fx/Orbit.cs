/*
 * Moves one object about a centre that the caller hands to Move on each call. Init comes first: it
 * sets radius, speed and path and forgets the last flight. Move then either turns the object's
 * present offset about an axis, or steps it straight towards a place drawn at random around the
 * centre. The circles store no angle, so the object's own position is their state; only the
 * straight path keeps an angle and a target between calls.
 */
namespace Dravo.Client;

public enum SurroundCoordinates { Y = 0, X = 1, Z = 2, XY = 3, TRIANGLE = 4 }

/// <summary>Moves an object about a point: in a circle, or in straight lines from place to place around it.</summary>
public sealed class Orbit
{
    /// <summary>Its own, so that a look never changes a fight.</summary>
    private static readonly XRandom s_chance = new();

    private const float NotBegun = -1;
    private const float NearSquared = 0.01f;
    private const float ToRadians = MathF.PI / 180;

    private SurroundCoordinates m_surroundCoor;
    private float m_radius;
    private float m_rad;
    private Vector3 m_nextPos;

    /// <summary>Degrees a second; in straight lines, units a second.</summary>
    public float Speed { get; private set; }

    public void Init(float radius, FxRecord ps)
    {
        (m_radius, Speed) = (radius, ps.SurroundSpeed);
        m_surroundCoor = (SurroundCoordinates)ps.SurroundCoor;
        (m_rad, m_nextPos) = (NotBegun, default);
    }

    /// <param name="time">Turns the axis of a circle that has none of its own.</param>
    public void Move(SceneObject thing, Vector3 centre, float time)
    {
        switch (m_surroundCoor)
        {
            case SurroundCoordinates.Y:
                Turn(thing, centre, Vector3.UnitY);
                break;
            case SurroundCoordinates.X:
                Turn(thing, centre, Vector3.UnitX);
                break;
            case SurroundCoordinates.Z:
                Turn(thing, centre, Vector3.UnitZ);
                break;
            case SurroundCoordinates.XY:
                Turn(thing, centre, new Vector3(Steady.Cos(time), Steady.Sin(time), 0));
                break;
            // GoToNext divides by the radius, so with a radius of 0 the object stays where it is.
            case SurroundCoordinates.TRIANGLE when m_radius > 0:
                GoToNext(thing, centre);
                break;
        }
    }

    private void Turn(SceneObject thing, Vector3 centre, Vector3 axis)
    {
        Quaternion turn = Quaternion.CreateFromAxisAngle(axis, Speed * BattleTime.deltaTime * ToRadians);
        // Only the direction of the offset turns. Its length stays as found and is not drawn to
        // m_radius.
        thing.Position = centre + Vector3.Transform(thing.Position - centre, turn);
        thing.Rotation = turn * thing.Rotation;
    }

    private void GoToNext(SceneObject thing, Vector3 centre)
    {
        if (m_rad == NotBegun)
        {
            // Reads the angle back from X, as SetNextPos makes X from the sine: half a radius out
            // gives 30 degrees. An object beyond the radius would give NaN without the clamp.
            m_rad = Steady.Asin(Math.Clamp((thing.Position.X - centre.X) / m_radius, -1, 1));
            SetNextPos(centre);
        }
        thing.Position = Steering.Towards(thing.Position, m_nextPos, Speed * BattleTime.deltaTime);
        thing.LookAt(m_nextPos);
        if (Vector3.DistanceSquared(thing.Position, m_nextPos) < NearSquared) SetNextPos(centre);
    }

    private void SetNextPos(Vector3 centre)
    {
        // At least 100 degrees are added to an angle of no less than -90, so m_rad is positive
        // from here on and cannot be taken for NotBegun again.
        m_rad += s_chance.GetRangedInt(100, 200) * ToRadians;
        float height = s_chance.Range(-1.5f, 1.5f);
        m_nextPos = centre + new Vector3(m_radius * Steady.Sin(m_rad), height, m_radius * Steady.Cos(m_rad));
    }
}
