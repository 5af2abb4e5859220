namespace Dravo.Engine.Figures;

/// <summary>Turns the pose of one figure into matrices for its bones, with cloth that hangs and swings.</summary>
public sealed class Puppet(FigureModel model)
{
    private readonly PoseSolver _solver = new(model.Skeleton);
    private readonly ClothSway _cloth = new();
    private readonly WeaponGuard _guard = new(model);
    private readonly Matrix4x4[] _matrices = new Matrix4x4[Bones.Count];

    public FigureModel Model => model;

    /// <summary>Bone space to the space of descriptions.</summary>
    public ReadOnlySpan<Matrix4x4> BoneMatrices => _matrices;

    public bool HasMoved { get; private set; }

    /// <param name="place">Where the feet are, with size and turn, in the space of descriptions.</param>
    /// <param name="isOnGround">Not in a saddle: the ground is under the feet.</param>
    public void Update(float seconds, Pose pose, in Matrix4x4 place, bool isOnGround = true)
    {
        HasMoved = true;
        _solver.Solve(pose);
        _cloth.Update(seconds, pose, model.Skeleton, _solver.Matrices, place);
        _solver.Solve(pose);
        if (isOnGround) _guard.LiftFromGround(_solver.Matrices);
        for (int i = 0; i < _matrices.Length; i++) _matrices[i] = _solver.Matrices[i] * place;
    }

    /// <summary>Matrix of an attach point such as <see cref="AttachPoint.Top"/> as the figure moves.</summary>
    public Matrix4x4 Find(string attachPoint)
    {
        AttachPoint point = model.AttachPoints[attachPoint];
        return Matrix4x4.CreateTranslation(point.Offset) * _matrices[(int)point.Bone];
    }
}
