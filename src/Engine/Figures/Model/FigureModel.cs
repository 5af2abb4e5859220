namespace Dravo.Engine.Figures;

/// <summary>A figure ready to be drawn and moved. Built once, shared by all who look the same.</summary>
public sealed class FigureModel
{
    private readonly FigureMeshes _meshes;

    public FigureModel(FigureDescription description, Skeleton skeleton, WeaponStyle weaponStyle, FigureMeshes meshes, ClipLibrary clips)
    {
        Description = description;
        Skeleton = skeleton;
        WeaponStyle = weaponStyle;
        _meshes = meshes;
        AttachPoints = new AttachPointFinder(skeleton, meshes.Full).FindAll(description);
        Clips = FigureClip.FindAll(clips, skeleton.Plan, weaponStyle);
        Pose pose = new Pose();
        Clips[0].Sample(0, pose);
        PoseSolver solver = new PoseSolver(skeleton);
        solver.Solve(pose);
        RestPoints = FindRestPoints(solver.Matrices);
        RestBox = FindRestBox(solver.Matrices);
    }

    public FigureDescription Description { get; }

    public Skeleton Skeleton { get; }

    public WeaponStyle WeaponStyle { get; }

    public IReadOnlyDictionary<string, AttachPoint> AttachPoints { get; }

    /// <summary>Every clip that this figure can play, in a fixed order.</summary>
    public IReadOnlyList<FigureClip> Clips { get; }

    /// <summary>
    /// Where the attach points are while the figure stands ready, seen from its feet in the game's world.
    /// Fights are reckoned with these, so that they end alike with and without a picture.
    /// </summary>
    public IReadOnlyDictionary<string, Vector3> RestPoints { get; }

    /// <summary>What it fills while it stands ready, weapons and wings included, seen from its feet.</summary>
    public (Vector3 Least, Vector3 Most) RestBox { get; }

    public MeshData Mesh(DetailLevel detail) => detail switch
    {
        DetailLevel.Full => _meshes.Full,
        DetailLevel.Low => _meshes.Low,
        _ => _meshes.Least,
    };

    /// <summary>Move the figure this fast (units a second) while the clip plays, and its feet do not slide.</summary>
    public float GroundSpeedOf(FigureClip clip) => clip.Clip.GroundSpeed * Skeleton.Plan.StepScale * Description.Size;

    public float GroundSpeedOf(string clip)
    {
        foreach (FigureClip known in Clips)
            if (known.Name == clip) return GroundSpeedOf(known);
        return 0;
    }

    private Dictionary<string, Vector3> FindRestPoints(ReadOnlySpan<Matrix4x4> bones)
    {
        Dictionary<string, Vector3> points = new Dictionary<string, Vector3>();
        foreach ((string name, AttachPoint point) in AttachPoints)
            points.Add(name, Handedness.Flip(Vector3.Transform(point.Offset, bones[(int)point.Bone])) * Description.Size);
        return points;
    }

    private (Vector3 Least, Vector3 Most) FindRestBox(ReadOnlySpan<Matrix4x4> bones)
    {
        MeshData mesh = _meshes.Low;
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            Vector3 own = new Vector3(mesh.Positions[i * 3], mesh.Positions[i * 3 + 1], mesh.Positions[i * 3 + 2]);
            Vector3 point = Handedness.Flip(Vector3.Transform(own, bones[(int)mesh.Bones[i * 2]])) * Description.Size;
            (least, most) = (Vector3.Min(least, point), Vector3.Max(most, point));
        }
        return (least, most);
    }
}

public sealed record FigureMeshes(MeshData Full, MeshData Low, MeshData Least);
