using System.Numerics;
using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>
/// A figure on a scene object. Its attach points are children; their places count for the game's rules and stay at rest,
/// while effects and riders on them are drawn where the moving body has them.
/// </summary>
public sealed class Model : Renderer
{
    private string _figure = "";
    private FigureModel? _shape;
    private Animation? _animation;

    /// <summary>Name of the figure.</summary>
    [Layout]
    public string Figure
    {
        get => _figure;
        set => (_figure, _shape) = (value, null);
    }

    public FigureModel Shape => _shape ??= FigureLibrary.Shared.Find(_figure);

    /// <summary>Swaps left and right, so that both sides of a fight open towards the camera.</summary>
    [Layout] public bool IsMirrored { get; set; }

    /// <summary>What plays the figure's clips, if something does.</summary>
    public Animation? Animation => _animation.IsAlive() ? _animation : _animation = Object.GetComponent<Animation>();

    public override Bounds Bounds
    {
        get
        {
            float height = Shape.RestPoints[AttachPoint.Top].Y;
            Vector3 scale = Object.WorldScale;
            float width = Shape.Skeleton.Plan.ShoulderWidth * 2.6f * Shape.Description.Size;
            return new Bounds(Object.TransformPoint(new Vector3(0, height / 2, 0)), new Vector3(width, height, width) * scale);
        }
    }

    /// <summary>Makes the children that effects, bars and riders hang on.</summary>
    public void AddAttachPoints()
    {
        foreach ((string name, Vector3 place) in Shape.RestPoints)
            if (Object.Find(name) is null)
                new SceneObject(name, Object) { LocalPosition = place, Layer = Object.Layer };
    }
}
