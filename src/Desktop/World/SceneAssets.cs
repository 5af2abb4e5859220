/*
 * Uploads the meshes and the ground picture of a scene model while it is being constructed, so the
 * graphics window must exist by then, and frees them again in Dispose.
 */
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World;

/// <summary>A scene on the graphics card.</summary>
public sealed class SceneAssets(SceneModel model) : IDisposable
{
    private const float CatcherReach = 9;

    public SceneModel Model => model;

    public SceneDescription Description => model.Description;

    public Mesh Ground { get; } = MeshUploader.Upload(model.Ground);

    /// <summary>Catches the shadows of figures when the scenery is a kept picture.</summary>
    public Mesh ShadowCatcher { get; } = MeshUploader.Upload(GroundMesh.BuildCatcher(model.Terrain, CatcherReach));

    public Texture2D GroundPicture { get; } = TextureUploader.Upload(model.GroundPicture);

    /// <summary>
    /// ToArray uploads each mesh once, now. A lazy Select would upload them anew at each loop, and
    /// Dispose would free the wrong ones.
    /// </summary>
    public IReadOnlyList<Mesh> Scenery { get; } = model.Scenery.Select(MeshUploader.Upload).ToArray();

    public void Dispose()
    {
        foreach (Mesh mesh in Scenery.Append(Ground).Append(ShadowCatcher))
        {
            Raylib.UnloadMesh(mesh);
        }
        Raylib.UnloadTexture(GroundPicture);
    }
}
