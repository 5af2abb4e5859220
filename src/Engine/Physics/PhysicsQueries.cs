namespace Dravo.Engine;

/// <summary>Answers questions about the colliders of a world: rays against one layer, and spheres.</summary>
public sealed class PhysicsQueries
{
    private readonly List<Collider> _colliders = [];

    /// <summary>What triggers notice.</summary>
    internal List<TriggerBody> Bodies { get; } = [];

    /// <summary>The nearest collider of a layer on a ray without end.</summary>
    public bool Raycast(int layer, in Ray ray, out RayHit hit)
    {
        hit = default;
        float nearest = float.PositiveInfinity;
        foreach (Collider collider in _colliders)
        {
            if (collider.Object.Layer != layer || !collider.Hit(ray, out float distance) || distance >= nearest) continue;
            nearest = distance;
            hit = new RayHit(collider, ray.At(distance), distance);
        }
        return hit.Collider is not null;
    }

    /// <summary>All colliders of a layer that touch a sphere, in the order in which they were switched on.</summary>
    public void OverlapSphere(int layer, Vector3 centre, float radius, List<Collider> found)
    {
        foreach (Collider collider in _colliders)
            if (collider.Object.Layer == layer && collider.Touches(centre, radius)) found.Add(collider);
    }

    internal void Add(Collider collider) => _colliders.Add(collider);

    internal void Remove(Collider collider) => _colliders.Remove(collider);
}
