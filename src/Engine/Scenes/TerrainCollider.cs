using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Lets rays hit the ground of the <see cref="Scenery"/> on the same object.</summary>
public sealed class TerrainCollider : Collider
{
    private const float Reach = 400;
    private const float Step = 0.5f;
    private const int Halvings = 12;

    private Scenery? _scenery;

    private Terrain Terrain => (_scenery ??= Object.GetComponent<Scenery>()!).Terrain;

    public override bool Hit(in Ray ray, out float distance)
    {
        distance = Above(ray.Origin);
        if (distance < 0) return false;
        // Straight down is what the game asks for most, to stand things on the ground.
        if (ray.Direction == -Vector3.UnitY) return true;
        for (float far = Step; far < Reach; far += Step)
        {
            if (Above(ray.At(far)) > 0) continue;
            distance = Narrow(ray, far - Step, far);
            return true;
        }
        return false;
    }

    public override bool Touches(Vector3 centre, float radius) => Above(centre) <= radius;

    private float Narrow(in Ray ray, float near, float far)
    {
        for (int i = 0; i < Halvings; i++)
        {
            float middle = (near + far) / 2;
            if (Above(ray.At(middle)) > 0) near = middle;
            else far = middle;
        }
        return far;
    }

    private float Above(Vector3 place)
    {
        place = Handedness.Flip(place);
        return place.Y - Terrain.HeightAt(place.X, place.Z);
    }
}
