using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Reading;

namespace Dravo.Desktop.World3D;

/// <summary>A soft shade and a ring in the colour of the side under each fighter: they stay readable on any ground.</summary>
public static class GroundMarks
{
    private const float Lift = 0.015f;

    private static readonly Look s_shade = new(new Gradient(Gradient.Parse("#2a1c3c8c")), 1, false);
    private static readonly Dictionary<Vector4, Look> s_rings = [];

    public static void Add(IReadOnlyList<Model> figures, EffectFrame frame)
    {
        // One shape after the other: neighbours of one shape are drawn at once.
        foreach (Model figure in figures)
            if (Find(figure) is { Radius: > 0 } mark) frame.AddFlat(s_shade, SpriteShape.Soft, mark.Place, new Vector2(mark.Radius, mark.Radius * 0.88f), 0, 0);
        foreach (Model figure in figures)
        {
            if (figure.RingColour.W <= 0 || Find(figure) is not { Radius: > 0 } mark) continue;
            if (!s_rings.TryGetValue(figure.RingColour, out Look ring)) s_rings.Add(figure.RingColour, ring = new Look(new Gradient(figure.RingColour), 1, false));
            frame.AddFlat(ring, SpriteShape.Ring, mark.Place + new Vector3(0, Lift, 0), new Vector2(mark.Radius * 1.1f), 0, 0);
        }
    }

    /// <returns>No radius for who rides: the mount has the mark.</returns>
    private static (Vector3 Place, float Radius) Find(Model figure)
    {
        if (figure.Mount is not null) return default;
        float radius = (0.34f + figure.Shape.Skeleton.Plan.ShoulderWidth) * figure.Shape.Description.Size * figure.DrawnSize * figure.Object.WorldScale.X;
        return (Handedness.Flip(figure.Object.Position + figure.DrawnAside) + new Vector3(0, Lift - figure.Lift, 0), radius);
    }
}
