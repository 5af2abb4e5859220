using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>A scene's landscape on the graphics card. It needs nothing of its model any more, and stays for as long as its place does.</summary>
public sealed class Landscape : IDisposable
{
    private readonly CardTexture _groundPicture;
    private readonly Terrain _terrain;
    private Scenery? _place;

    /// <param name="isLitOnce">Then each point of its ground is looked at once, from above.</param>
    public Landscape(SceneModel model, bool isLitOnce)
    {
        (_terrain, Description, Boxes) = (model.Terrain, model.Description, model.Boxes);
        (Ground, ShadowCatcher, Scenery) = (new Mesh(model.Ground), new Mesh(model.ShadowCatcher), [.. model.Scenery.Select(static mesh => new Mesh(mesh))]);
        _groundPicture = new CardTexture(model.GroundPicture.Size, model.GroundPicture.Size, model.GroundPicture.Pixels.Bytes, isLitOnce ? Smoothness.Even : Smoothness.AtAnySize);
        model.GroundPicture.Pixels.Dispose();
    }

    public SceneDescription Description { get; }

    public Mesh Ground { get; }

    public Mesh[] Scenery { get; }

    /// <summary>What each mesh of the scenery covers.</summary>
    public BoxOfPoints[] Boxes { get; }

    public Mesh ShadowCatcher { get; }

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

    /// <summary>Nobody can come back to it: its place was left and has gone since.</summary>
    public bool IsLeft => _place is not null && !_place.IsAlive();

    /// <summary>It may have been prepared before its place was there.</summary>
    public bool IsOf(Scenery place)
    {
        if (_place is null && _terrain == place.Terrain && Description == place.Description)
        {
            _place = place;
            place.ForgetModel();
        }
        return _place == place;
    }

    public void Dispose()
    {
        Light?.Dispose();
        _groundPicture.Dispose();
        Ground.Dispose();
        ShadowCatcher.Dispose();
        foreach (Mesh mesh in Scenery) mesh.Dispose();
    }
}
