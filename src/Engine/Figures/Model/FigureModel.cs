namespace Dravo.Engine.Figures;

/// <summary>A figure ready to be drawn and moved. Built once, shared by all puppets of the same figure.</summary>
public sealed class FigureModel
{
    private readonly IReadOnlyDictionary<DetailLevel, MeshData> meshes;

    public FigureModel(
        FigureDescription description,
        Skeleton skeleton,
        WeaponStyle weaponStyle,
        IReadOnlyDictionary<DetailLevel, MeshData> meshes)
    {
        Description = description;
        Skeleton = skeleton;
        WeaponStyle = weaponStyle;
        this.meshes = meshes;
        AttachPoints = new AttachPointFinder(skeleton, meshes[DetailLevel.Full]).FindAll(description);
    }

    public FigureDescription Description { get; }

    public Skeleton Skeleton { get; }

    public WeaponStyle WeaponStyle { get; }

    public IReadOnlyDictionary<string, AttachPoint> AttachPoints { get; }

    public MeshData Mesh(DetailLevel detail) => meshes[detail];
}
