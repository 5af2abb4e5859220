namespace Dravo.Engine;

/// <summary>
/// A shape that rays and spheres can find while it is enabled. There is no simulation: shapes answer questions only.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Distance along the ray to the first point of the shape; a ray that begins inside does not count.</summary>
    public abstract bool Hit(in Ray ray, out float distance);

    /// <summary>Whether a sphere touches the shape.</summary>
    public abstract bool Touches(Vector3 centre, float radius);

    protected internal override void OnEnabled() => World.Current.Physics.Add(this);

    protected internal override void OnDisabled() => World.Current.Physics.Remove(this);
}

public sealed class SphereCollider : Collider
{
    [Layout] public Vector3 Centre { get; set; }

    [Layout] public float Radius { get; set; } = 0.5f;

    private Vector3 WorldCentre => Object.TransformPoint(Centre);

    private float WorldRadius
    {
        get
        {
            Vector3 scale = Vector3.Abs(Object.WorldScale);
            return Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z));
        }
    }

    public override bool Hit(in Ray ray, out float distance)
    {
        Vector3 way = WorldCentre - ray.Origin;
        float along = Vector3.Dot(way, ray.Direction);
        float radius = WorldRadius;
        float half = radius * radius - (way.LengthSquared() - along * along);
        distance = half < 0 ? 0 : along - MathF.Sqrt(half);
        return half >= 0 && distance >= 0;
    }

    public override bool Touches(Vector3 centre, float radius)
    {
        float reach = radius + WorldRadius;
        return Vector3.DistanceSquared(centre, WorldCentre) <= reach * reach;
    }
}

/// <summary>A box in the object's own axes, turned and stretched with it.</summary>
public sealed class BoxCollider : Collider
{
    [Layout] public Vector3 Centre { get; set; }

    [Layout] public Vector3 Size { get; set; } = Vector3.One;

    public override bool Hit(in Ray ray, out float distance)
    {
        distance = 0;
        if (!Matrix4x4.Invert(Object.ToWorld, out Matrix4x4 toLocal)) return false;
        // The direction keeps its length, so distances along the local ray are distances in the world.
        Vector3 origin = Vector3.Transform(ray.Origin, toLocal) - Centre;
        Vector3 direction = Vector3.TransformNormal(ray.Direction, toLocal);
        Vector3 half = Vector3.Abs(Size) / 2;
        float near = float.NegativeInfinity, far = float.PositiveInfinity;
        for (int axis = 0; axis < 3; axis++)
        {
            if (direction[axis] == 0)
            {
                if (MathF.Abs(origin[axis]) > half[axis]) return false;
                continue;
            }
            float a = (-half[axis] - origin[axis]) / direction[axis];
            float b = (half[axis] - origin[axis]) / direction[axis];
            near = Math.Max(near, Math.Min(a, b));
            far = Math.Min(far, Math.Max(a, b));
        }
        distance = near;
        return near <= far && near >= 0;
    }

    public override bool Touches(Vector3 centre, float radius)
    {
        Vector3 half = Vector3.Abs(Size) / 2;
        Vector3 local = Object.InverseTransformPoint(centre);
        Vector3 nearest = Object.TransformPoint(Vector3.Clamp(local, Centre - half, Centre + half));
        return Vector3.DistanceSquared(centre, nearest) <= radius * radius;
    }
}
