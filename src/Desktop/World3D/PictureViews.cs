/*
 * Draws each camera that has a target texture into a canvas of its own and hands that canvas to
 * the target as its picture on the card. Draw finds or makes the canvas, collects what the camera
 * sees, sets the shaders to a fixed studio scene and then paints props, bodies, outlines and
 * sprites. Shaders and painters are borrowed from the caller; only the canvases are disposed of
 * here. What Draw sets in the shaders stays there, so another view has to set its own values
 * before it draws.
 */
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using SkiaSharp;
using Texture = Dravo.Engine.Drawing.Texture;

namespace Dravo.Desktop.World3D;

/// <summary>Pictures of models for widgets: figures in studio light on nothing, drawn at twice the size for smooth edges.</summary>
public sealed class PictureViews(WorldShaders shaders, MeshPainter meshes, SpritePainter sprites, DetailLevel detail) : IDisposable
{
    /// <summary>
    /// A target of 200 by 100 gets a canvas of 400 by 200.
    /// </summary>
    private const int Oversampling = 2;
    private const float OutlineWidth = 0.013f;

    /// <summary>Of a picture from this height on one sees the corners of a thinned figure; there is never more than one or two.</summary>
    private const int Large = 280;

    /// <summary>
    /// SetAir passes on its light and fog but not the sun's direction, which Draw sends as "toSun"
    /// itself.
    /// </summary>
    private static readonly SceneDescription s_studio = new()
    {
        Title = "studio",
        Fog = new FogDescription { Most = 0 },
        Sun = new SunDescription { Direction = new Vector3(-0.5f, 0.7f, 0.7f) },
    };

    private readonly Dictionary<Texture, Canvas> _pictures = [];
    private readonly EffectFrame _effects = new();
    private readonly List<Model> _figures = [];
    private readonly List<PropRenderer> _props = [];

    public void Draw(Camera from, Visuals visuals)
    {
        Texture target = from.Target!;
        if (!_pictures.TryGetValue(target, out Canvas? picture))
        {
            // Old canvases are looked for only when a new target turns up, so an unused one stays
            // until then.
            DropReleased(visuals);
            Canvas made = new(target.Width * Oversampling, target.Height * Oversampling);
            _pictures.Add(target, picture = made);
            target.ReadBack = () => Read(made, target);
        }
        target.OnCard = picture.Texture;
        Viewpoint camera = Viewpoint.Of(from);
        WorldRenderer.Collect(from, visuals, _figures);
        WorldRenderer.Collect(from, visuals, _props);
        _effects.Clear();
        GroundMarks.Add(_figures, _effects);
        visuals.DrawEffects(from.CullingMask, EffectView.From(camera.Eye, camera.Target), _effects);
        shaders.SetAir(s_studio);
        shaders.SetView(camera.Eye, 0);
        shaders.SetCamera(camera.MatrixFor(from.Aspect));
        shaders.Set("shadowExtent", new Vector2(1e-6f)); // nothing lies inside, so nothing is in the shade
        shaders.Set("toSun", Vector3.Normalize(s_studio.Sun.Direction));
        shaders.SetLights(_effects.Lights, [], 0);

        // The target's own height counts, not the doubled one: 300 gives full detail, 128 the
        // detail from the constructor.
        DetailLevel seen = target.Height >= Large ? DetailLevel.Full : detail;
        picture.Clear(alpha: 0);
        shaders.AlphaIsCover = true;
        meshes.DrawProps(picture, MeshPainter.Solid, _props, shaders.Figure);
        meshes.DrawBodies(picture, _figures, shaders, seen);
        shaders.Outline.Set("outlineWidth", OutlineWidth);
        meshes.DrawOutlines(picture, _figures, shaders.Outline, seen);
        // Other views draw with the same shaders and need alpha for the glow again. Sprites don't
        // know this switch; they get writeCover instead.
        shaders.AlphaIsCover = false;
        sprites.Draw(picture, _effects.Sprites, writeCover: true);
    }

    public void Dispose()
    {
        foreach (Canvas picture in _pictures.Values) picture.Dispose();
    }

    /// <summary>
    /// Runs only when someone asks the target for its pixels. The result is a copy, because both
    /// bitmaps are gone on return.
    /// </summary>
    private static byte[] Read(Canvas picture, Texture target)
    {
        using SKBitmap large = picture.Read();
        using SKBitmap small = large.Resize(large.Info.WithSize(target.Width, target.Height), new SKSamplingOptions(SKFilterMode.Linear));
        return small.GetPixelSpan().ToArray();
    }

    /// <summary>A picture goes when no camera draws into it any more.</summary>
    private void DropReleased(Visuals visuals)
    {
        foreach ((Texture target, Canvas picture) in _pictures.ToArray())
        {
            if (visuals.Cameras.Any(camera => camera.Target == target)) continue;
            // Both ties are cut before the canvas is disposed of, so the target can't show or read
            // a dead one.
            target.OnCard = null;
            target.ReadBack = null;
            picture.Dispose();
            _pictures.Remove(target);
        }
    }
}
