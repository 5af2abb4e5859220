using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>A finished scene as plain numbers: needs no window and no graphics card.</summary>
public sealed record SceneModel(
    SceneDescription Description, Terrain Terrain, MeshData Ground, GroundPicture GroundPicture, IReadOnlyList<MeshData> Scenery)
{
}
