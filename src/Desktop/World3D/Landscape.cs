using Dravo.Desktop.Graphics;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>What a scene's landscape needs on the graphics card beside its meshes.</summary>
public sealed class Landscape(SceneModel model) : IDisposable
{
    public SceneModel Model => model;

    public SceneDescription Description => model.Description;

    private readonly CardTexture _groundPicture = new(model.GroundPicture.Size, model.GroundPicture.Size, model.GroundPicture.Pixels, Smoothness.AtAnySize);

    /// <summary>Null while light is computed anew for each picture. It has a ground of its own, so the unlit one goes.</summary>
    public KeptLight? Light
    {
        get;
        set
        {
            field = value;
            _groundPicture.Dispose();
        }
    }

    public CardTexture GroundPicture => Light?.Ground ?? _groundPicture;

    public IEnumerable<MeshData> Meshes => model.Scenery.Append(model.Ground).Append(model.ShadowCatcher);

    public void Dispose()
    {
        Light?.Dispose();
        _groundPicture.Dispose();
    }
}
