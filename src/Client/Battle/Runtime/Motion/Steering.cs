namespace Dravo.Client;

/// <summary>Small steps of places and directions.</summary>
internal static class Steering
{
    /// <summary>Straight on by at most that far; never past the goal.</summary>
    public static Vector3 Towards(Vector3 from, Vector3 to, float distance)
    {
        Vector3 way = to - from;
        float length = way.Length();
        return length <= distance || length == 0 ? to : from + way / length * distance;
    }

    /// <summary>Turns a level direction by a share of the angle to another.</summary>
    public static Vector3 TurnTowards(Vector3 from, Vector3 to, float share)
    {
        float now = Steady.Atan2(from.X, from.Z);
        float angle = MathF.IEEERemainder(Steady.Atan2(to.X, to.Z) - now, MathF.Tau);
        (float sin, float cos) = Steady.SinCos(now + angle * Math.Clamp(share, 0, 1));
        return new Vector3(sin, 0, cos);
    }
}
