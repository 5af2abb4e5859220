using System.Numerics;

namespace Dravo.Engine.Figures;

/// <summary>One figure on the stage: its place, its movement and, if it rides, its mount.</summary>
public sealed class Puppet
{
    private readonly PoseSolver solver;
    private readonly ClothSway cloth = new();
    private readonly Matrix4x4[] worldMatrices = new Matrix4x4[Bones.Count];

    public Puppet(FigureModel model, ClipLibrary clips)
    {
        Model = model;
        solver = new PoseSolver(model.Skeleton);
        Player = new ClipPlayer(clips, model.Skeleton.Plan, model.WeaponStyle);
    }

    /// <summary>The figure, preceded by its mount if it has one: the order in which they must be updated.</summary>
    public static Puppet[] CreateWithMount(FigureCatalog catalog, ClipLibrary clips, string id)
    {
        var rider = new Puppet(catalog.Find(id), clips);
        string? mountId = rider.Model.Description.Mount;
        if (mountId == null)
        {
            return [rider];
        }
        var mount = new Puppet(catalog.Find(mountId), clips);
        rider.Ride(mount);
        return [mount, rider];
    }

    public FigureModel Model { get; }

    public ClipPlayer Player { get; }

    public Vector3 Position { get; set; }

    /// <summary>0 looks along +z.</summary>
    public float YawDegrees { get; set; }

    /// <summary>For places where everybody is small, like a whole city. A rider takes it from his mount.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Figures of the right-hand team are mirrored, so that both teams open towards the camera.</summary>
    /// <remarks>A rider is always mirrored together with his mount.</remarks>
    public bool IsMirrored
    {
        get => Mount?.IsMirrored ?? field;
        set;
    }

    /// <summary>Colour and strength of a flash over the whole figure, for the moment of a hit.</summary>
    public Vector4 Flash { get; set; }

    public Puppet? Mount { get; private set; }

    /// <summary>Move the puppet this fast (units a second) while the clip plays, and its feet do not slide.</summary>
    public float GroundSpeed =>
        Player.Clip.GroundSpeed * Model.Skeleton.Plan.StepScale * Model.Description.Size * Scale;

    /// <summary>Bone space to world space.</summary>
    public IReadOnlyList<Matrix4x4> BoneMatrices => worldMatrices;

    public void Ride(Puppet? mount)
    {
        Mount = mount;
        if (mount == null)
        {
            Player.StandUp();
        }
        else
        {
            Player.SitDown();
        }
    }

    /// <summary>Update a mount before its rider.</summary>
    public void Update(float seconds)
    {
        Player.Update(seconds);
        Matrix4x4 world = FigureToWorld();
        solver.Solve(Player.Pose);
        cloth.Update(seconds, Player.Pose, Model.Skeleton, solver.Matrices, world);
        solver.Solve(Player.Pose);
        for (int i = 0; i < worldMatrices.Length; i++)
        {
            worldMatrices[i] = solver.Matrices[i] * world;
        }
    }

    /// <summary>World matrix of an attach point such as <see cref="AttachPoint.Top"/>.</summary>
    public Matrix4x4 Find(string attachPoint)
    {
        AttachPoint point = Model.AttachPoints[attachPoint];
        return Matrix4x4.CreateTranslation(point.Offset) * worldMatrices[(int)point.Bone];
    }

    private Matrix4x4 FigureToWorld()
    {
        float size = Model.Description.Size;
        if (Mount != null)
        {
            // The seat carries the hips, not the feet. The rider keeps his own size.
            float relative = size / Mount.Model.Description.Size;
            return Matrix4x4.CreateTranslation(0, -Model.Skeleton.Plan.HipHeight + 0.10f, 0)
                * Matrix4x4.CreateScale(relative)
                * Mount.Find(AttachPoint.RideOn);
        }
        size *= Scale;
        return Matrix4x4.CreateScale(IsMirrored ? -size : size, size, size)
            * Matrix4x4.CreateRotationY(YawDegrees * Angles.ToRadians)
            * Matrix4x4.CreateTranslation(Position);
    }
}
