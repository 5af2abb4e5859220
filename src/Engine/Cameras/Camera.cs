using Dravo.Engine.Drawing;

namespace Dravo.Engine;

/// <summary>
/// A view into the scene from its object's place, along its forward axis. Screen points count in pixels from the bottom
/// left; viewport points from 0 to 1; z is the distance from the camera.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Cameras draw in this order, lowest first.</summary>
    [Layout] public float Depth { get; set; }

    /// <summary>Vertical, in degrees, of a picture that is not narrower than <see cref="LeastAspect"/>.</summary>
    [Layout] public float FieldOfView { get; set; } = 60;

    /// <summary>A picture narrower than this shows as much from left to right as if it were this wide, and more above and below.</summary>
    [Layout] public float LeastAspect { get; set; }

    [Layout] public bool IsOrthographic { get; set; }

    /// <summary>Half the height that an orthographic camera sees.</summary>
    [Layout] public float OrthographicSize { get; set; } = 5;

    /// <summary>Moves the picture down by this share of its height, without tilting the view: room for what covers its lower edge.</summary>
    [Layout] public float LensShift { get; set; }

    [Layout] public float NearPlane { get; set; } = 0.3f;

    [Layout] public float FarPlane { get; set; } = 1000;

    /// <summary>One bit for each layer that is drawn.</summary>
    [Layout] public uint CullingMask { get; set; } = uint.MaxValue;

    [Layout] public Vector4 ClearColour { get; set; } = new(0, 0, 0, 1);

    /// <summary>Where the picture goes instead of the screen.</summary>
    public Texture? Target { get; set; }

    public Vector2 PixelSize => Target is { } t ? new Vector2(t.Width, t.Height) : World.Current.Screen.Size;

    public float Aspect => PixelSize.X / PixelSize.Y;

    /// <summary>The vertical angle of the picture as it is, in degrees.</summary>
    public float ViewAngle => Aspect >= LeastAspect ? FieldOfView : MathF.Atan(Slope * LeastAspect / Aspect) * 360 / MathF.PI;

    private float Slope => MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <summary>From the world to the camera's own axes, x right, y up, z forward.</summary>
    public Matrix4x4 View =>
        Matrix4x4.CreateTranslation(-Object.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Object.Rotation));

    public Matrix4x4 Projection => IsOrthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(OrthographicSize * 2 * Aspect, OrthographicSize * 2, NearPlane, FarPlane)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(ViewAngle * MathF.PI / 180, Aspect, NearPlane, FarPlane);

    public Vector3 WorldToViewport(Vector3 world)
    {
        Vector3 local = Vector3.Transform(world, View);
        Vector2 half = HalfSizeAt(local.Z);
        return new Vector3(0.5f + local.X / half.X / 2, 0.5f + local.Y / half.Y / 2 - LensShift, local.Z);
    }

    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        Vector2 half = HalfSizeAt(viewport.Z);
        Vector3 local = new Vector3((viewport.X * 2 - 1) * half.X, ((viewport.Y + LensShift) * 2 - 1) * half.Y, viewport.Z);
        return Object.Position + Vector3.Transform(local, Object.Rotation);
    }

    public Vector3 WorldToScreen(Vector3 world) => WorldToViewport(world) * new Vector3(PixelSize, 1);

    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(screen / new Vector3(PixelSize, 1));

    /// <summary>From the near plane through a point of the screen.</summary>
    public Ray ScreenPointToRay(Vector2 screen)
    {
        Vector3 near = ScreenToWorld(new Vector3(screen, NearPlane));
        return new Ray(near, Vector3.Normalize(ScreenToWorld(new Vector3(screen, NearPlane + 1)) - near));
    }

    /// <summary>The view's corners at a distance: bottom left, top left, top right, bottom right.</summary>
    public Vector3[] Corners(float distance) =>
    [
        ViewportToWorld(new(0, 0, distance)), ViewportToWorld(new(0, 1, distance)),
        ViewportToWorld(new(1, 1, distance)), ViewportToWorld(new(1, 0, distance)),
    ];

    protected internal override void OnEnabled() => World.Current.Visuals.Add(this);

    protected internal override void OnDisabled() => World.Current.Visuals.Remove(this);

    private Vector2 HalfSizeAt(float distance)
    {
        float height = IsOrthographic ? OrthographicSize : distance * Slope * MathF.Max(1, LeastAspect / Aspect);
        return new Vector2(height * Aspect, height);
    }
}
