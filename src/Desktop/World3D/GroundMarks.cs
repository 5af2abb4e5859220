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
        foreach (Model figure in figures)
        {
            if (figure.Mount is not null) continue; // the mount has the mark
            FigureModel shape = figure.Shape;
            float radius = (0.34f + shape.Skeleton.Plan.ShoulderWidth) * shape.Description.Size * figure.DrawnSize * figure.Object.WorldScale.X;
            Vector3 place = Handedness.Flip(figure.Object.Position + figure.DrawnAside) + new Vector3(0, Lift, 0);
            frame.AddFlat(s_shade, SpriteShape.Soft, place, new Vector2(radius, radius * 0.88f), 0, 0);
            if (figure.RingColour.W <= 0) continue;
            if (!s_rings.TryGetValue(figure.RingColour, out Look ring)) s_rings.Add(figure.RingColour, ring = new Look(new Gradient(figure.RingColour), 1, false));
            frame.AddFlat(ring, SpriteShape.Ring, place + new Vector3(0, Lift, 0), new Vector2(radius * 1.1f), 0, 0);
        }
    }
}
