/*
 * Computes a smooth sideways sway from sines of the time since the start. InitRandomVariables
 * draws its size, speed and directions once, and FlyStraight asks for the change since the last
 * frame while the radius is above zero.
 */
namespace Dravo.Client;

/// <summary>A flight that trembles about its way.</summary>
public partial class FlyFxEffect
{
    public enum RandomMoveCoordinates { XY = 0, XZ = 1, YZ = 2, XYZ = 3 }

    private RandomMoveCoordinates randomMoveCoordinates;
    private float randomMoveRadius;
    private float deltaSpeed;
    private float startTime;
    private float randomSpeed;
    private float randomRadiusX;
    private float randomRadiusY;
    private int randomDirection1;
    private int randomDirection2;
    private int randomDirection3;
    private Vector3 oldSmootRandomPos;

    /// <summary>Takes six numbers of the battle's sequence whether it trembles or not, so that a look never changes a fight.</summary>
    private void InitRandomVariables()
    {
        XRandom chance = GlobalManager.combatRandom;
        randomMoveCoordinates = (RandomMoveCoordinates)m_prop.GetInt("fly_random_coor");
        randomMoveRadius = m_prop.GetFloat("fly_random_radius");
        deltaSpeed = m_prop.GetFloat("fly_random_speed");
        oldSmootRandomPos = default;
        startTime = GetTime();
        // A radius of 2 draws from 0.1 to 200 and so gives 0.001 to 2. Number and order of the
        // draws must stay, since later users of the same sequence would otherwise get other
        // values.
        randomRadiusX = chance.Range(randomMoveRadius / 20, randomMoveRadius * 100) / 100;
        randomRadiusY = chance.Range(randomMoveRadius / 20, randomMoveRadius * 100) / 100;
        randomSpeed = chance.Range(deltaSpeed / 20, deltaSpeed * 100) / 100;
        randomDirection1 = chance.Range(0, 2) > 0 ? 1 : -1;
        randomDirection2 = chance.Range(0, 2) > 0 ? 1 : -1;
        randomDirection3 = chance.Range(0, 2) > 0 ? 1 : -1;
    }

    /// <summary>
    /// Each call moves the remembered offset on, so a second call at the same time returns zero.
    /// </summary>
    private Vector3 GetSmootRandomPosDelta()
    {
        Vector3 now = FindSmootRandomPos();
        Vector3 delta = now - oldSmootRandomPos;
        oldSmootRandomPos = now;
        return delta;
    }

    private Vector3 FindSmootRandomPos()
    {
        // At time zero both sways are zero, which matches the cleared old offset, so the flight
        // starts without a jump. Neither sway can exceed its drawn radius.
        float t = GetTime() - startTime;
        float a = Steady.Sin(t * randomSpeed) * randomDirection2 * randomRadiusX;
        float b = Steady.Sin(Steady.Sin(t * deltaSpeed) + t * randomSpeed + t * (randomDirection1 * MathF.PI * 0.5f)) * randomDirection3 * randomRadiusY;
        return randomMoveCoordinates switch
        {
            RandomMoveCoordinates.XY => new Vector3(a, b, 0),
            RandomMoveCoordinates.XZ => new Vector3(a, 0, b),
            RandomMoveCoordinates.YZ => new Vector3(0, a, b),
            _ => new Vector3(a, b, (a + b) * 0.5f * randomDirection1),
        };
    }
}
