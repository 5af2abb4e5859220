using System.Numerics;

namespace Dravo.Engine;

/// <summary>A flat rectangle across the object's forward axis, in one colour.</summary>
public sealed class PlaneRenderer : Renderer
{
    [Layout] public float Width { get; set; } = 1;

    [Layout] public float Height { get; set; } = 1;

    [Layout] public Vector4 Colour { get; set; } = Vector4.One;

    public override Bounds Bounds => new(Object.Position, new Vector3(Width, Height, 0));
}
