namespace Dravo.Client;

/// <summary>Spins an object about its axes and lets it circle round another one.</summary>
public sealed class Rots : Component
{
    /// <summary>The middle of the circle, if there is one.</summary>
    [Layout] public SceneObject? _obj;

    [Layout] public float speeds;
    [Layout] public float speeds_point;

    /// <summary>The axis of the circle.</summary>
    [Layout] public Vector3 points;

    [Layout] public bool xrot, yrot, zrot, world;

    protected override void OnFrame()
    {
        float seconds = World.Current.Clock.DeltaTime;
        if (_obj.IsAlive() && points != Vector3.Zero) Circle(_obj.Position, speeds_point * seconds);
        if (xrot) Spin(Vector3.UnitX * speeds * seconds);
        if (yrot) Spin(Vector3.UnitY * speeds * seconds);
        if (zrot) Spin(Vector3.UnitZ * speeds * seconds);
    }

    private void Circle(Vector3 centre, float degrees)
    {
        Quaternion turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(points), degrees * MathF.PI / 180);
        Object.Position = centre + Vector3.Transform(Object.Position - centre, turn);
        Object.Rotation = turn * Object.Rotation;
    }

    private void Spin(Vector3 degrees)
    {
        Quaternion turn = Rotations.Euler(degrees);
        if (world) Object.Rotation = turn * Object.Rotation;
        else Object.LocalRotation *= turn;
    }
}

/// <summary>Turns an object about its own axes, so many degrees a second.</summary>
public sealed class RotateXYZ : Component
{
    [Layout] public float XSpeed, YSpeed, ZSpeed;

    protected override void OnFrame() =>
        Object.LocalRotation *= Rotations.Euler(new Vector3(XSpeed, YSpeed, ZSpeed) * World.Current.Clock.DeltaTime);
}

/// <summary>Keeps an object turned like the main camera.</summary>
public sealed class BillbroadScript : Component
{
    public enum BILLBROADTYPE { LOOKATCAMERA = 0, LOOKATY = 1 }

    [Layout] public BILLBROADTYPE m_billboradType;

    protected override void OnFrame()
    {
        if (GlobalManager.mainCamera is not { } camera) return;
        Object.Rotation = m_billboradType == BILLBROADTYPE.LOOKATY
            ? Rotations.Euler(0, camera.Object.EulerAngles.Y, 0)
            : camera.Object.Rotation;
    }
}
