using System.Numerics;

namespace Dravo.Engine;

/// <summary>Level ground without end, at the height of its object.</summary>
public sealed class GroundPlane : Collider
{
    public override bool Hit(in Ray ray, out float distance)
    {
        float above = ray.Origin.Y - Object.Position.Y;
        distance = above / -ray.Direction.Y;
        return above >= 0 && ray.Direction.Y < 0;
    }

    public override bool Touches(Vector3 centre, float radius) => centre.Y - Object.Position.Y <= radius;
}
