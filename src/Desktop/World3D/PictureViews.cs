using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Pictures of models for widgets: figures in studio light on nothing, drawn at twice the size for smooth edges.</summary>
public sealed class PictureViews(WorldShaders shaders, MeshPainter meshes, SpritePainter sprites, DetailLevel detail) : IDisposable
{
    private const int Oversampling = 2;
    private const float OutlineWidth = 0.013f;

    /// <summary>Of a picture from this height on one sees the corners of a thinned figure; there is never more than one or two.</summary>
    private const int Large = 280;

    private static readonly SceneDescription s_studio = new()
    {
        Title = "studio",
        Fog = new FogDescription { Most = 0 },
        Sun = new SunDescription { Direction = new Vector3(-0.5f, 0.7f, 0.7f) },
    };

    private readonly Dictionary<Texture, Canvas> _pictures = [];
    private readonly EffectFrame _effects = new();
    private readonly List<Model> _figures = [];

    public void Draw(Camera from, Visuals visuals)
    {
        Texture target = from.Target!;
        if (!_pictures.TryGetValue(target, out Canvas? picture))
        {
            DropReleased(visuals);
            Canvas made = new(target.Width * Oversampling, target.Height * Oversampling);
            _pictures.Add(target, picture = made);
            target.ReadBack = () => made.Read(target.Width, target.Height);
        }
        target.GraphicsId = picture.Texture.Id;
        Camera3D camera = WorldRenderer.Convert(from);
        WorldRenderer.Collect(from, visuals, _figures);
        _effects.Clear();
        GroundMarks.Add(_figures, _effects);
        visuals.DrawEffects(from.CullingMask, EffectView.From(camera.Position, camera.Target), _effects);
        shaders.SetAir(s_studio);
        shaders.SetView(camera.Position, 0);
        shaders.Set("shadowExtent", new Vector2(1e-6f)); // nothing lies inside, so nothing is in the shade
        shaders.Set("toSun", Vector3.Normalize(s_studio.Sun.Direction));
        shaders.SetLights(_effects.Lights, [], 0);

        DetailLevel seen = target.Height >= Large ? DetailLevel.Full : detail;
        picture.Open();
        Raylib.ClearBackground(Color.Blank);
        Raylib.BeginMode3D(camera);
        Rlgl.DisableColorBlend();
        shaders.AlphaIsCover = true;
        meshes.DrawBodies(_figures, shaders, seen);
        shaders.Outline.Set("outlineWidth", OutlineWidth);
        meshes.DrawOutlines(_figures, shaders.Outline, seen);
        shaders.AlphaIsCover = false;
        Rlgl.EnableColorBlend();
        sprites.Draw(_effects.Sprites, writeCover: true);
        Raylib.EndMode3D();
        Canvas.Close();
    }

    public void Dispose()
    {
        foreach (Canvas picture in _pictures.Values) picture.Dispose();
    }

    /// <summary>A picture goes when no camera draws into it any more.</summary>
    private void DropReleased(Visuals visuals)
    {
        foreach ((Texture target, Canvas picture) in _pictures.ToArray())
        {
            if (visuals.Cameras.Any(camera => camera.Target == target)) continue;
            target.GraphicsId = 0;
            target.ReadBack = null;
            picture.Dispose();
            _pictures.Remove(target);
        }
    }
}
