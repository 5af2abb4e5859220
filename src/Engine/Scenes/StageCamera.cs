using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Keeps whatever stands on a preview stage whole in its frame: it looks at a usual hero from a fixed distance and widens
/// its view for riders, hats and dragons. Its picture is larger than the frame on the screen, so that no edge cuts a raised weapon.
/// </summary>
public sealed class StageCamera : Component
{
    /// <summary>How many times as wide and high as the frame the picture is.</summary>
    public const float Overhang = 1.4f;

    /// <summary>Height that is always in the frame.</summary>
    [Layout] public float Height { get; set; } = 2.5f;

    /// <summary>Share of the height that stays free above and below.</summary>
    [Layout] public float Border { get; set; } = 0.07f;

    /// <summary>Width of the frame in widths of a body. Below 1, as tips of wings may leave it before the body gets lost in it.</summary>
    [Layout] public float Breadth { get; set; } = 0.72f;

    private readonly List<Model> _bodies = [];
    private Camera? _camera;

    protected internal override void OnLateFrame()
    {
        _camera ??= Object.GetComponent<Camera>();
        if (_camera is null || Object.Parent is not { } stage) return;
        float height = Height, width = 0;
        stage.GetComponentsInChildren(_bodies);
        foreach (Model body in _bodies)
        {
            height = MathF.Max(height, TopOf(body) - stage.Position.Y);
            width = MathF.Max(width, WidthOf(body));
        }
        float view = MathF.Max(height, width * Breadth / _camera.Aspect) * (1 + Border * 2);
        // Feet stay where they are, however much is in the frame.
        Object.LocalPosition = Object.LocalPosition with { Y = view / 2 - height * Border };
        _camera.FieldOfView = 2 * MathF.Atan(view * Overhang / 2 / MathF.Abs(Object.LocalPosition.Z)) * 180 / MathF.PI;
    }

    /// <summary>A mount is much longer than wide. What others hold out before them may leave the frame.</summary>
    private static float WidthOf(Model body)
    {
        if (body.Shape.Description.Role != "mount") return body.Bounds.Size.X;
        Vector3 across = Vector3.Transform(Vector3.UnitX, Quaternion.Conjugate(body.Object.Rotation));
        return MathF.Abs(across.X) * body.Bounds.Size.X + MathF.Abs(across.Z) * body.Bounds.Size.Z;
    }

    /// <summary>A rider's own place is his seat, and his legs hang below it.</summary>
    private static float TopOf(Model body)
    {
        float legs = body.Mount is null ? 0 : body.Shape.Skeleton.Plan.HipHeight * body.Shape.Description.Size;
        return body.Object.TransformPoint(new Vector3(0, body.Shape.RestPoints[AttachPoint.Top].Y - legs, 0)).Y;
    }
}
