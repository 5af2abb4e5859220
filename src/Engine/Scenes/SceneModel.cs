using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>A finished scene as plain numbers: needs no window and no graphics card.</summary>
public sealed record SceneModel(
    SceneDescription Description, Terrain Terrain, MeshData Ground, GroundPicture GroundPicture, IReadOnlyList<MeshData> Scenery)
{
    private const float CatcherReach = 18;

    /// <summary>The graphics card has it, and not all is here any more.</summary>
    public bool IsTaken => GroundPicture.Pixels.IsGone;

    public long Bytes { get; } = GroundPicture.Pixels.Bytes.Length + Scenery.Append(Ground).Sum(static mesh => mesh.Bytes);

    /// <summary>What each mesh of the scenery covers, in its order.</summary>
    public BoxOfPoints[] Boxes { get; } = [.. Scenery.Select(BoxOfPoints.Of)];

    /// <summary>Catches the shadows of figures where the scenery is a kept picture.</summary>
    public MeshData ShadowCatcher { get; } = GroundMesh.BuildCatcher(Terrain, CatcherReach);
}
