using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>A flat rectangle across the object's forward axis. Scripts can scroll its picture and tint it.</summary>
public sealed class PlaneRenderer : Renderer
{
    [Layout] public float Width { get; set; } = 1;

    [Layout] public float Height { get; set; } = 1;

    [Layout] public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Which of the effects' pictures it shows.</summary>
    [Layout] public SpriteShape Shape { get; set; } = SpriteShape.Plain;

    /// <summary>Adds light instead of covering.</summary>
    [Layout] public bool IsLight { get; set; }

    public override Bounds Bounds => new(Object.Position, new Vector3(Width, Height, 0) * Object.WorldScale);

    protected internal override void Draw(in EffectView view, EffectFrame frame)
    {
        // Half grey leaves the colour as it is.
        Vector4 colour = SharedMaterial.Has("_TintColor") ? Colour * SharedMaterial.GetColour("_TintColor") * 2 : Colour;
        colour.W *= SharedMaterial.GetFloat("_Fade", 1);
        frame.Sprites.Add(new Sprite(Shape, Corner(-1, 1), Corner(-1, -1), Corner(1, -1), Corner(1, 1), colour, colour, IsLight)
        {
            Scroll = SharedMaterial.GetTextureOffset(),
        });
    }

    private Vector3 Corner(float x, float y) => Handedness.Flip(Object.TransformPoint(new Vector3(x * Width / 2, y * Height / 2, 0)));
}
