namespace Dravo.Engine;

/// <summary>Place, turn and size. Left-handed: x right, y up, z forward.</summary>
public sealed partial class SceneObject
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private bool _moved = true;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set { if (_localPosition != value) { _localPosition = value; MarkMoved(); } }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set { _localRotation = value; MarkMoved(); }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set { if (_localScale != value) { _localScale = value; MarkMoved(); } }
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get { Refresh(); return _worldRotation; }
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>Degrees around x, y and z; turned around z first, then x, then y.</summary>
    public Vector3 EulerAngles
    {
        get => Rotations.ToEuler(Rotation);
        set => Rotation = Rotations.Euler(value);
    }

    public Vector3 LocalEulerAngles
    {
        get => Rotations.ToEuler(LocalRotation);
        set => LocalRotation = Rotations.Euler(value);
    }

    /// <summary>Product of all scales above; exact while nothing is both turned and stretched unevenly.</summary>
    public Vector3 WorldScale => Parent is null ? _localScale : Parent.WorldScale * _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Matrix4x4 ToWorld { get { Refresh(); return _toWorld; } }

    /// <summary>Grows each time the object or something above it moves, so that followers can keep what they computed.</summary>
    public int PoseVersion { get; private set; }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 InverseTransformPoint(Vector3 world) =>
        Matrix4x4.Invert(ToWorld, out Matrix4x4 back) ? Vector3.Transform(world, back) : Vector3.Zero;

    /// <summary>Turns the forward axis along a direction, with the world's up as up.</summary>
    public void SetForward(Vector3 direction) => Rotation = Rotations.Look(direction, Vector3.UnitY);

    private void Refresh()
    {
        if (!_moved) return;
        _moved = false;
        Matrix4x4 own = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        own.Translation = _localPosition;
        _toWorld = Parent is null ? own : own * Parent.ToWorld;
        _worldRotation = Parent is null ? _localRotation : Parent.Rotation * _localRotation;
    }

    private void MarkMoved()
    {
        PoseVersion++;
        _moved = true;
        foreach (SceneObject child in _children) child.MarkMoved();
    }
}
