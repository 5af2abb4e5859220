using System.Collections;
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>
/// The main camera's picture: sky, ground, scenery, figures, effects, shadows, fog, lights, glow and final pass.
/// Without a graphics card the light on the landscape is kept, and for as long as the camera stands still its picture too.
/// </summary>
public sealed class MainView(WorldShaders shaders, MeshPainter meshes, SpritePainter sprites, int width, int height, int oversampling, bool keepsScenery) : IDisposable
{
    private const float OutlineWidth = 0.013f;

    /// <summary>After so many seconds, 17 hours, all waves of the shaders stand as at first; only clouds leap.</summary>
    private const double WavesPeriod = 20000 * Math.PI;

    /// <summary>So many pictures after the camera has come to rest, the landscape is kept as a picture.</summary>
    private const int Rest = 8;

    /// <summary>From so many figures on, a machine without a graphics card draws them without outlines and shadows.</summary>
    private const int Crowd = 18;

    /// <summary>So many have to leave a crowd before it is none, so that it doesn't flicker.</summary>
    private const int CrowdRest = 4;

    private readonly Canvas _canvas = new(width * oversampling, height * oversampling);
    private readonly SkyPainter _sky = new(ContentFolder.At("shaders", "world", "sky.fs"));
    private readonly FinalPass _finalPass = new(ContentFolder.At("shaders", "world"), width, height, smoothsEdges: !keepsScenery && oversampling == 1, shrink: keepsScenery ? 8 : 4);
    private readonly ShadowMap _stillShadows = new(2048);
    private readonly ShadowMap _shadows = new(keepsScenery ? 1024 : 2048);
    private readonly EffectFrame _effects = new();
    private readonly EffectFrame _shade = new();
    private readonly EffectFrame _overlayEffects = new();
    private readonly List<Model> _figures = [];
    private readonly List<Model> _overlayFigures = [];
    private readonly List<PropRenderer> _props = [];
    private readonly KeptPicture? _kept = keepsScenery ? new(width * oversampling, height * oversampling) : null;
    private readonly DetailLevel _detail = keepsScenery ? DetailLevel.Least : DetailLevel.Full;
    private readonly DetailLevel _shadowDetail = keepsScenery ? DetailLevel.Least : DetailLevel.Low;
    private readonly List<Landscape> _landscapes = [];
    private Landscape? _landscape;
    private IEnumerator? _lighting;
    private ViewFrustum _frustum;
    private Viewpoint _keptCamera;
    private int _rest;
    private bool _isCrowded;
    private bool _isNew;

    public int Width => width;

    public int Height => height;

    public void Draw(Camera from, Scenery scenery, Engine.World world)
    {
        Viewpoint camera = Viewpoint.Of(from);
        // Whoever waited for a scene shall see it fine at once.
        Show(scenery);
        if (_isNew) (_isNew, _keptCamera, _rest) = (false, camera, Rest - 1);
        bool isMoving = !camera.IsNear(_keptCamera);
        if (keepsScenery && !isMoving) camera = _keptCamera;
        EffectView view = EffectView.From(camera.Eye, camera.Target);
        _frustum = new ViewFrustum(from);
        Collect(from, world.Visuals, view);
        _isCrowded = keepsScenery && _figures.Count >= (_isCrowded ? Crowd - CrowdRest : Crowd);

        float time = (float)(world.Clock.UnscaledTime % WavesPeriod);
        shaders.SetLandscape(_landscape!);
        shaders.SetView(camera.Eye, time);
        shaders.SetCamera(camera.MatrixFor(width / (float)height));
        DescribeSun();
        if (keepsScenery) DrawOnKeptPicture(from, camera, isMoving);
        else DrawWhole(time);
        _finalPass.Draw(_canvas, _landscape!.Description.Finish, Canvas.Window); // stretched while the window gets another size
    }

    public void Dispose()
    {
        while (_landscapes.Count > 0) Forget(_landscapes[0]);
        _kept?.Dispose();
        _shadows.Dispose();
        _stillShadows.Dispose();
        _finalPass.Dispose();
        _sky.Dispose();
        _canvas.Dispose();
    }

    /// <summary>A driver that draws on the processor compiles its ways of copying and shrinking when each is first needed: 0.1 s in all.</summary>
    public void Rehearse()
    {
        if (!keepsScenery) return;
        using KeptPicture small = new KeptPicture(4, 4);
        small.Paint(static canvas => canvas.Clear());
        using CardTexture shrunk = new CardTexture(4, 4, new byte[4 * 4 * 4], Smoothness.AtAnySize);
    }

    /// <summary>Does in steps what <see cref="Draw"/> would do at once.</summary>
    public IEnumerator Prepare(SceneModel model)
    {
        if (_landscape is not null) yield break; // somebody was quicker
        Place(new Landscape(model, keepsScenery));
        yield return null;
        if (!keepsScenery) yield break;
        Landscape landscape = _landscape!;
        // Light on edges depends on where one looks from.
        Vector3 eye = model.Description.Objects.FirstOrDefault(static o => o.Name == "camera_pos")?.At ?? default;
        _lighting = KeepLight(landscape, Handedness.Flip(eye));
        while (_landscape == landscape && landscape.Light is null && _lighting.MoveNext()) yield return null;
    }

    /// <summary>In a window of another size only the pictures are new: a landscape stays lit.</summary>
    public void TakeOver(MainView last)
    {
        last.LeaveUnlit();
        _landscapes.AddRange(last._landscapes);
        last._landscapes.Clear();
        Landscape? seen = last._landscape;
        last._landscape = null; // whoever was lighting it there stops: light that is added twice can't be taken away
        if (seen is null || !_landscapes.Contains(seen)) return;
        Place(seen);
        _isNew = false; // the player waits for any picture now; the fine one follows
    }

    /// <summary>Whoever comes home from a battle finds the city uploaded and lit.</summary>
    private void Show(Scenery place)
    {
        for (int i = _landscapes.Count - 1; i >= 0; i--)
            if (_landscapes[i].IsLeft) Forget(_landscapes[i]);
        if (_landscape?.IsOf(place) == true) return;
        LeaveUnlit();
        Place(_landscapes.Find(landscape => landscape.IsOf(place)) ?? new Landscape(place.TakeModel(), keepsScenery));
    }

    /// <summary>Light is added to the colours that are there, so one that was interrupted can't begin again.</summary>
    private void LeaveUnlit()
    {
        if (keepsScenery && _landscape is { Light: null }) Forget(_landscape);
    }

    private void Forget(Landscape landscape)
    {
        _landscapes.Remove(landscape);
        landscape.Dispose();
    }

    private void Place(Landscape landscape)
    {
        if (!_landscapes.Contains(landscape)) _landscapes.Add(landscape);
        (_landscape, _lighting, _isNew) = (landscape, null, true);
        PlaceSun(landscape.Description);
        if (landscape.Light is { } light)
        {
            light.DrawSky(_sky, _canvas.Width, _canvas.Height);
            return; // it has these shadows
        }
        _stillShadows.Begin();
        foreach (Mesh mesh in landscape.Scenery) meshes.Draw(_stillShadows.Picture, MeshPainter.Shade, mesh, shaders.Shadow, Matrix4x4.Identity);
    }

    private void Collect(Camera from, Visuals visuals, in EffectView view)
    {
        WorldRenderer.Collect(from, visuals, _figures);
        WorldRenderer.Collect(from, visuals, _props);
        _effects.Clear();
        _shade.Clear();
        _overlayEffects.Clear();
        GroundMarks.Add(_figures, _effects);
        visuals.DrawEffects(from.CullingMask, view, _effects);
        visuals.DrawEffects(from.CullingMask, view, _shade, DrawOrder.Shade);
        visuals.DrawEffects(from.CullingMask, view, _overlayEffects, DrawOrder.Overlay);
        _overlayFigures.Clear();
        for (int i = _figures.Count - 1; i >= 0; i--)
        {
            if (!_figures[i].IsOverlay) continue;
            _overlayFigures.Add(_figures[i]);
            _figures.RemoveAt(i);
        }
    }

    private void DrawWhole(float time)
    {
        DrawShadows(_stillShadows);
        DrawLandscape(time);
        DrawThings();
    }

    private void DrawOnKeptPicture(Camera from, Viewpoint camera, bool isMoving)
    {
        if (_landscape!.Light is null)
        {
            _lighting ??= KeepLight(_landscape, camera.Eye);
            while (_lighting.MoveNext()) { }
        }
        (_keptCamera, _rest) = (camera, isMoving ? 0 : _rest + 1);
        if (_rest == Rest) _kept!.Paint(DrawKeptLight);
        if (!_isCrowded) DrawShadows(null);
        if (_rest < Rest) DrawKeptLight(_canvas);
        else _kept!.CopyTo(_canvas);
        if (!_isCrowded) DrawCaughtShadows(from);
        DrawThings();
    }

    private IEnumerator KeepLight(Landscape landscape, Vector3 eye)
    {
        KeptLight light = new KeptLight(landscape, meshes, shaders);
        light.DrawSky(_sky, _canvas.Width, _canvas.Height);
        yield return null;
        IEnumerator steps = light.Compute(Light);
        while (steps.MoveNext()) yield return null;
        landscape.Light = light;
        _stillShadows.PutAway(); // the light has them
        shaders.SetLandscape(landscape);

        void Light()
        {
            shaders.SetLandscape(landscape);
            shaders.SetView(eye, 0);
            DescribeSun();
            Bind(_stillShadows);
            shaders.SetLights([], landscape.Description.Lamps, 0);
        }
    }

    private void DrawKeptLight(Canvas canvas)
    {
        canvas.Clear();
        _landscape!.Light!.CopySkyTo(canvas);
        DrawScenery(canvas, shaders.KeptScenery);
        meshes.Draw(canvas, MeshPainter.Solid, _landscape.Ground, shaders.KeptGround, Matrix4x4.Identity);
    }

    private void PlaceSun(SceneDescription scene)
    {
        foreach (ShadowMap map in new[] { _stillShadows, _shadows })
        {
            map.Centre = scene.Marks.GetValueOrDefault("stage");
            map.Extent = new Vector2(scene.Sun.ShadowReach, scene.Sun.ShadowReach * 1.7f);
        }
        DescribeSun();
    }

    /// <summary>Pictures for widgets have a sun of their own.</summary>
    private void DescribeSun()
    {
        Vector3 toSun = Vector3.Normalize(_landscape!.Description.Sun.Direction);
        foreach (Shader shader in shaders.AllLit) _shadows.Describe(shader, toSun);
        _shadows.Describe(shaders.Shadow, toSun);
        _shadows.Describe(shaders.CaughtShadow, toSun);
    }

    private void DrawShadows(ShadowMap? under)
    {
        _shadows.Begin(under);
        meshes.DrawShadows(_shadows.Picture, _figures, shaders.Shadow, _shadowDetail);
        meshes.DrawShadows(_shadows.Picture, _overlayFigures, shaders.Shadow, _shadowDetail);
        meshes.DrawProps(_shadows.Picture, MeshPainter.Shade, _props, shaders.Shadow);
        Bind(_shadows);
        _shadows.Bind(shaders.CaughtShadow);
    }

    private void Bind(ShadowMap map)
    {
        foreach (Shader shader in shaders.AllLit) map.Bind(shader);
    }

    private void DrawLandscape(float time)
    {
        SceneDescription scene = _landscape!.Description;
        _canvas.Clear();
        _sky.Draw(_canvas, scene.Sky, time);
        shaders.SetLights(_effects.Lights, scene.Lamps, time);
        DrawScenery(_canvas, shaders.Scenery);
        meshes.Draw(_canvas, MeshPainter.Solid, _landscape.Ground, shaders.FindGround(scene.Ground), Matrix4x4.Identity);
    }

    private void DrawScenery(Canvas canvas, Shader shader)
    {
        Landscape seen = _landscape!;
        for (int i = 0; i < seen.Scenery.Length; i++)
            if (_frustum.Touches(seen.Boxes[i])) meshes.Draw(canvas, MeshPainter.Solid, seen.Scenery[i], shader, Matrix4x4.Identity);
    }

    private void DrawThings()
    {
        shaders.SetLights(_effects.Lights, _landscape!.Description.Lamps, 0);
        meshes.DrawProps(_canvas, MeshPainter.Solid, _props, shaders.Figure);
        DrawFigures(_figures);
        sprites.Draw(_canvas, _effects.Sprites);
        sprites.Draw(_canvas, _shade.Sprites);
        DrawFigures(_overlayFigures);
        sprites.Draw(_canvas, _overlayEffects.Sprites);
    }

    private void DrawFigures(List<Model> figures)
    {
        if (figures.Count == 0) return;
        meshes.DrawBodies(_canvas, figures, shaders, _detail);
        if (_isCrowded) return;
        shaders.Outline.Set("outlineWidth", OutlineWidth * _landscape!.Description.FigureSize);
        meshes.DrawOutlines(_canvas, figures, shaders.Outline, _detail);
    }

    private void DrawCaughtShadows(Camera from)
    {
        (Vector2 least, Vector2 most) = FindShadows(from);
        Vector2 size = new(_canvas.Width, _canvas.Height);
        (least, most) = (least * size, most * size);
        PictureArea area = new PictureArea((int)least.X, (int)least.Y, (int)(most.X - least.X) + 1, (int)(most.Y - least.Y) + 1);
        shaders.CaughtShadow.Set("strength", 0.52f);
        DrawMode mode = MeshPainter.Solid with { Mixing = Mixing.Cover, Within = area };
        meshes.Draw(_canvas, mode, _landscape!.ShadowCatcher, shaders.CaughtShadow, Matrix4x4.Identity);
    }

    /// <summary>The part of the picture where figures and props can throw shadows, from (0, 0) at the bottom left to (1, 1).</summary>
    private (Vector2 Least, Vector2 Most) FindShadows(Camera from)
    {
        const float reach = 0.3f; // limbs and weapons leave the box of a figure at rest
        Vector3 toSun = Handedness.Flip(_landscape!.Description.Sun.Direction);
        Vector2 least = Vector2.One, most = Vector2.Zero;
        foreach (Renderer thing in _figures.Concat<Renderer>(_overlayFigures).Concat(_props))
        {
            (Vector3 low, Vector3 high) = (thing.Bounds.Min - new Vector3(reach), thing.Bounds.Max + new Vector3(reach));
            Vector3 away = -toSun * (high.Y - low.Y) / toSun.Y;
            for (int i = 0; i < 8; i++)
            {
                Vector3 foot = new Vector3((i & 1) == 0 ? low.X : high.X, low.Y, (i & 2) == 0 ? low.Z : high.Z);
                Vector3 seen = from.WorldToViewport(i < 4 ? foot : foot + away with { Y = 0 });
                if (seen.Z <= 0) return (Vector2.Zero, Vector2.One); // behind the camera
                (least, most) = (Vector2.Min(least, new Vector2(seen.X, seen.Y)), Vector2.Max(most, new Vector2(seen.X, seen.Y)));
            }
        }
        return (Vector2.Clamp(least, Vector2.Zero, Vector2.One), Vector2.Clamp(most, least, Vector2.One));
    }
}
