/*
 * Works out a swing from two sine waves laid in a plane. Begin draws its size, pace and
 * directions; Next returns only the change since the last call, which the projectile adds to its
 * straight way.
 */
namespace Dravo.Client;

/// <summary>How a flight trembles about its way.</summary>
internal sealed class Wobble
{
    private enum Plane { XY = 0, XZ = 1, YZ = 2, XYZ = 3 }

    private Plane m_plane;
    private float m_radius;
    private float m_deltaSpeed;
    private float m_start;
    private float m_speed;
    private float m_radiusX;
    private float m_radiusY;
    private int m_direction1;
    private int m_direction2;
    private int m_direction3;
    private Vector3 m_last;

    /// <summary>Takes six numbers of the battle's sequence whether it trembles or not, so that a look never changes a fight.</summary>
    public void Begin(FxRecord ps, float now)
    {
        XRandom chance = GlobalManager.combatRandom;
        m_plane = (Plane)ps.FlyRandomCoor;
        m_radius = ps.FlyRandomRadius;
        m_deltaSpeed = ps.FlyRandomSpeed;
        (m_last, m_start) = (default, now);
        // With radius 2 this lies between 0.001 and 2.
        m_radiusX = chance.Range(m_radius / 20, m_radius * 100) / 100;
        m_radiusY = chance.Range(m_radius / 20, m_radius * 100) / 100;
        m_speed = chance.Range(m_deltaSpeed / 20, m_deltaSpeed * 100) / 100;
        m_direction1 = chance.Range(0, 2) > 0 ? 1 : -1;
        m_direction2 = chance.Range(0, 2) > 0 ? 1 : -1;
        m_direction3 = chance.Range(0, 2) > 0 ? 1 : -1;
    }

    /// <summary>How far it has trembled since the last time.</summary>
    public Vector3 Next(float now)
    {
        if (m_radius <= 0) return default;
        // If the swing was 0.3 and is now 0.5, the answer is 0.2. It is zero at t = 0, so the
        // first change starts from m_last's zero.
        Vector3 aside = At(now - m_start), delta = aside - m_last;
        m_last = aside;
        return delta;
    }

    private Vector3 At(float t)
    {
        float a = Steady.Sin(t * m_speed) * m_direction2 * m_radiusX;
        // The quarter turn is multiplied by t, so it changes the pace: m_speed 3 becomes about
        // 4.57 or 1.43, depending on m_direction1.
        float b = Steady.Sin(Steady.Sin(t * m_deltaSpeed) + t * m_speed + t * (m_direction1 * MathF.PI * 0.5f)) * m_direction3 * m_radiusY;
        // Numbers outside the enum also land in the last case.
        return m_plane switch
        {
            Plane.XY => new Vector3(a, b, 0),
            Plane.XZ => new Vector3(a, 0, b),
            Plane.YZ => new Vector3(0, a, b),
            _ => new Vector3(a, b, (a + b) * 0.5f * m_direction1),
        };
    }
}
