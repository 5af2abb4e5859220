using System.Numerics;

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
        RestPoints = FindRestPoints();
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

    public MeshData Mesh(DetailLevel detail) => detail == DetailLevel.Full ? _meshes.Full : _meshes.Low;

    /// <summary>Move the figure this fast (units a second) while the clip plays, and its feet do not slide.</summary>
    public float GroundSpeedOf(FigureClip clip) => clip.Clip.GroundSpeed * Skeleton.Plan.StepScale * Description.Size;

    public float GroundSpeedOf(string clip)
    {
        foreach (FigureClip known in Clips)
            if (known.Name == clip) return GroundSpeedOf(known);
        return 0;
    }

    private Dictionary<string, Vector3> FindRestPoints()
    {
        var pose = new Pose();
        Clips[0].Sample(0, pose);
        var solver = new PoseSolver(Skeleton);
        solver.Solve(pose);
        return AttachPoints.ToDictionary(
            point => point.Key,
            point => Handedness.Flip(Vector3.Transform(point.Value.Offset, solver.Matrices[(int)point.Value.Bone])) * Description.Size);
    }
}

public sealed record FigureMeshes(MeshData Full, MeshData Low);
