using System.Collections;
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.Window;
using Dravo.Engine;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.World3D;

/// <summary>
/// Draws a world as its cameras see it: first the pictures for widgets, then the main camera's view over the whole window.
/// The interface is drawn on top by others.
/// </summary>
public sealed class WorldRenderer : IDisposable
{
    private readonly Engine.World _world;
    private readonly WorldShaders _shaders;
    private readonly MeshPainter _meshes = new();
    private readonly SpritePainter _sprites;
    private readonly PictureViews _pictures;
    private readonly bool _isSimple;
    private MainView? _main;

    /// <param name="isSimple">For machines without a graphics card; on these it is the default. Figures have fewer corners and no shade on them.</param>
    public WorldRenderer(Engine.World world, bool? isSimple = null)
    {
        _isSimple = isSimple ?? GraphicsCard.IsMissing;
        _shaders = new WorldShaders(ContentFolder.At("shaders", "world"), _isSimple);
        _sprites = new SpritePainter(_shaders.Sprite);
        _world = world;
        world.Visuals.AreDrawn = true;
        _pictures = new PictureViews(_shaders, _meshes, _sprites, _isSimple ? DetailLevel.Low : DetailLevel.Full);
    }

    /// <summary>Draws larger and shrinks: 2 for pictures that are kept.</summary>
    public int Oversampling { get; init; } = 1;

    /// <summary>Mesh draws and triangles of the last picture, shadows and outlines included.</summary>
    public (int DrawCalls, int Triangles) Cost => (_meshes.DrawCalls + _sprites.DrawCalls, _meshes.Triangles);

    /// <summary>Makes the large pictures that the first scene needs: while others are still at work, the time costs nobody.</summary>
    public void Prepare() => FindMain().Rehearse();

    /// <summary>Brings a landscape onto the graphics card in steps of some 30 ms, before a camera sees it.</summary>
    public IEnumerator Prepare(Engine.Scenes.SceneModel model) => FindMain().Prepare(model);

    /// <summary>Call it when the player goes to another place.</summary>
    public void ForgetOld() => _meshes.ForgetOld();

    /// <summary>Call once a frame; the window holds the world afterwards.</summary>
    /// <returns>Whether there is a landscape to see.</returns>
    public bool Draw()
    {
        _meshes.DrawCalls = _meshes.Triangles = _sprites.DrawCalls = 0;
        _world.Visuals.Advance(_world.Clock.DeltaTime);
        Camera? main = null;
        foreach (Camera camera in _world.Visuals.Cameras)
        {
            if (camera.Target is not null) _pictures.Draw(camera, _world.Visuals);
            else if (camera.Object.Tag == "MainCamera") main = camera;
        }
        if (main is not null && _world.Visuals.Scenery is { IsSeen: true } scenery)
        {
            FindMain().Draw(main, scenery, _world);
            return true;
        }
        Canvas.Window.Clear();
        return false;
    }

    public void Dispose()
    {
        _main?.Dispose();
        _pictures.Dispose();
        _sprites.Dispose();
        _meshes.Dispose();
        _shaders.Dispose();
    }

    private MainView FindMain()
    {
        (int width, int height) = GameWindow.PixelSize;
        if (_main is not null && ((_main.Width == width && _main.Height == height) || !GameWindow.IsCalm)) return _main;
        MainView? last = _main;
        _main = new MainView(_shaders, _meshes, _sprites, width, height, Oversampling, _isSimple);
        if (last is null) return _main;
        _main.TakeOver(last);
        last.Dispose();
        return _main;
    }

    /// <summary>The figures or props that a camera sees.</summary>
    internal static void Collect<T>(Camera camera, Visuals visuals, List<T> seen) where T : Renderer
    {
        seen.Clear();
        for (int i = 0; i < visuals.Renderers.Count; i++)
            if (visuals.Renderers[i] is T thing && Visuals.Sees(camera, thing)) seen.Add(thing);
    }
}
