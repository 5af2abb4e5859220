using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>One finished prop or building, standing at the origin.</summary>
/// <param name="Sway">How far wind moves it for each unit of height.</param>
public sealed record PropModel(IReadOnlyList<MeshData> Meshes, float Sway)
{
}
