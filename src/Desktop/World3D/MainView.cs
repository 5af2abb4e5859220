using System.Collections;
using System.Numerics;
using Dravo.Desktop.Window;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>
/// The main camera's picture: sky, ground, scenery, figures, effects, shadows, fog, lights, glow and final pass.
/// Without a graphics card the light on the landscape is kept, and for as long as the camera stands still its picture too.
/// </summary>
public sealed class MainView(WorldShaders shaders, MeshPainter meshes, SpritePainter sprites, int width, int height, int oversampling, bool keepsScenery) : IDisposable
{
    private const float OutlineWidth = 0.013f;

    /// <summary>The camera settles on its place ever more slowly; nobody sees the last thousandth of the way.</summary>
    private const float StillEnough = 0.015f;

    /// <summary>So many pictures after the camera has come to rest, the landscape is kept as a picture.</summary>
    private const int Rest = 8;

    /// <summary>From so many figures on, a machine without a graphics card draws them without outlines and shadows.</summary>
    private const int Crowd = 18;

    /// <summary>As many as the scenes whose meshes are kept: whoever comes home from a battle finds the city uploaded and lit.</summary>
    private const int KeptLandscapes = SceneLibrary.KeptModels;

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
    private readonly KeptPicture _kept = new(width * oversampling, height * oversampling);
    private readonly DetailLevel _detail = keepsScenery ? DetailLevel.Least : DetailLevel.Full;
    private readonly DetailLevel _shadowDetail = keepsScenery ? DetailLevel.Least : DetailLevel.Low;
    private readonly List<Landscape> _landscapes = []; // the one that is seen is the last
    private Landscape? _landscape;
    private IEnumerator? _lighting;
    private ViewFrustum _frustum;
    private Camera3D _keptCamera;
    private int _rest;
    private float _lensShift;
    private bool _isCrowded;
    private bool _isNew;

    public int Width => width;

    public int Height => height;

    public void Draw(Camera from, Scenery scenery, Engine.World world)
    {
        Camera3D camera = WorldRenderer.Convert(from);
        // Whoever waited for a scene shall see it fine at once.
        Show(scenery.Model!);
        if (_isNew) (_isNew, _keptCamera, _rest, _lensShift) = (false, camera, Rest - 1, from.LensShift);
        bool isMoving = !IsNear(camera, _keptCamera) || MathF.Abs(_lensShift - from.LensShift) > 0.001f;
        _lensShift = from.LensShift;
        if (keepsScenery && !isMoving) camera = _keptCamera;
        EffectView view = EffectView.From(camera.Position, camera.Target);
        _frustum = new ViewFrustum(from);
        Collect(from, world.Visuals, view);
        _isCrowded = keepsScenery && _figures.Count >= (_isCrowded ? Crowd - CrowdRest : Crowd);

        float time = world.Clock.UnscaledTime;
        shaders.SetLandscape(_landscape!);
        shaders.SetView(camera.Position, time);
        DescribeSun();
        if (keepsScenery) DrawOnKeptPicture(from, camera, isMoving);
        else DrawWhole(camera, time);
        _finalPass.PrepareHalo(_canvas, _landscape!.Description.Finish);
        (int windowWidth, int windowHeight) = GameWindow.PixelSize;
        _finalPass.Draw(_canvas, _landscape!.Description.Finish, windowWidth, windowHeight); // stretched while the window gets another size
        foreach (Model figure in _figures)
            if (figure.IsStandIn) WriteName(figure, from);
    }

    public void Dispose()
    {
        while (_landscapes.Count > 0) Forget(_landscapes[0]);
        _kept.Dispose();
        _shadows.Dispose();
        _stillShadows.Dispose();
        _finalPass.Dispose();
        _sky.Dispose();
        _canvas.Dispose();
    }

    /// <summary>Does in steps what <see cref="Draw"/> would do at once.</summary>
    public IEnumerator Prepare(SceneModel model)
    {
        if (_landscape is not null) yield break; // somebody was quicker
        Show(model);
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
        if (last._landscape is not { } seen || !_landscapes.Contains(seen)) return;
        Place(seen);
        _isNew = false; // the player waits for any picture now; the fine one follows
    }

    private void Show(SceneModel model)
    {
        if (_landscape?.Model == model) return;
        LeaveUnlit();
        Landscape? known = _landscapes.Find(landscape => landscape.Model == model);
        if (known is null) MakeRoomFor(model);
        Place(known ?? new Landscape(model));
    }

    /// <summary>The same place at another hour has the same meshes, and their colours hold its light.</summary>
    private void MakeRoomFor(SceneModel model)
    {
        Landscape? left = _landscapes.Find(landscape => ReferenceEquals(landscape.Model.Ground, model.Ground));
        if (left is null && _landscapes.Count == KeptLandscapes) left = _landscapes[0];
        if (left is not null) Forget(left);
    }

    /// <summary>Light is added to the colours that are there, so one that was interrupted can't begin again.</summary>
    private void LeaveUnlit()
    {
        if (keepsScenery && _landscape is { Light: null }) Forget(_landscape);
    }

    private void Forget(Landscape landscape)
    {
        _landscapes.Remove(landscape);
        meshes.Forget(landscape.Meshes);
        landscape.Dispose();
    }

    private void Place(Landscape landscape)
    {
        _landscapes.Remove(landscape);
        _landscapes.Add(landscape);
        (_landscape, _lighting, _isNew) = (landscape, null, true);
        PlaceSun(landscape.Description);
        if (landscape.Light is { } light)
        {
            light.DrawSky(_sky, _canvas.Width, _canvas.Height);
            return; // it has these shadows
        }
        _stillShadows.Open();
        foreach (MeshData mesh in landscape.Model.Scenery) meshes.Draw(mesh, shaders.Shadow, Matrix4x4.Identity);
        ShadowMap.Close();
    }

    /// <summary>Whoever meets a stand-in shall know what is missing.</summary>
    private void WriteName(Model figure, Camera from)
    {
        Vector3 at = from.WorldToScreen(figure.Object.Position);
        Raylib.DrawText(figure.Figure, (int)at.X - Raylib.MeasureText(figure.Figure, 20) / 2, height - (int)at.Y, 20, Color.Magenta);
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

    private void DrawWhole(Camera3D camera, float time)
    {
        DrawShadows(_stillShadows);
        _canvas.Open();
        DrawLandscape(camera, time, _canvas.Width, _canvas.Height, _effects.Lights);
        Open(camera);
        DrawThings();
        Raylib.EndMode3D();
        Canvas.Close();
    }

    private void DrawOnKeptPicture(Camera from, Camera3D camera, bool isMoving)
    {
        if (_landscape!.Light is null)
        {
            _lighting ??= KeepLight(_landscape, camera.Position);
            while (_lighting.MoveNext()) { }
        }
        (_keptCamera, _rest) = (camera, isMoving ? 0 : _rest + 1);
        if (_rest == Rest) _kept.Paint(large => DrawKeptLight(large, camera));
        if (!_isCrowded) DrawShadows(null);
        _canvas.Open();
        if (_rest < Rest) DrawKeptLight(_canvas, camera);
        else _kept.CopyTo(_canvas);
        Open(camera);
        if (!_isCrowded) DrawCaughtShadows(from);
        DrawThings();
        Raylib.EndMode3D();
        Canvas.Close();
    }

    private IEnumerator KeepLight(Landscape landscape, Vector3 eye)
    {
        KeptLight light = new KeptLight(landscape, meshes, shaders);
        light.DrawSky(_sky, _canvas.Width, _canvas.Height);
        yield return null;
        IEnumerator steps = light.Compute(Light);
        while (steps.MoveNext()) yield return null;
        landscape.Light = light;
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

    private void DrawKeptLight(Canvas canvas, Camera3D camera)
    {
        Raylib.ClearBackground(Color.Black);
        _landscape!.Light!.CopySkyTo(canvas);
        Open(camera);
        Rlgl.DisableColorBlend();
        for (int i = 0; i < _landscape.Model.Boxes.Length; i++)
            if (_frustum.Touches(_landscape.Model.Boxes[i])) meshes.Draw(_landscape.Model.Scenery[i], shaders.KeptScenery, Matrix4x4.Identity);
        meshes.Draw(_landscape.Model.Ground, shaders.KeptGround, Matrix4x4.Identity);
        Rlgl.EnableColorBlend();
        Raylib.EndMode3D();
    }

    private void Open(Camera3D camera)
    {
        Raylib.BeginMode3D(camera);
        Matrix4x4 projection = Rlgl.GetMatrixProjection();
        projection.M23 += _lensShift * 2;
        Rlgl.SetMatrixProjection(projection);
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
        foreach (ShaderProgram shader in shaders.AllLit) _shadows.Describe(shader, toSun);
        _shadows.Describe(shaders.Shadow, toSun);
        _shadows.Describe(shaders.CaughtShadow, toSun);
    }

    private void DrawShadows(ShadowMap? under)
    {
        _shadows.Open(under);
        meshes.DrawShadows(_figures, shaders.Shadow, _shadowDetail);
        meshes.DrawShadows(_overlayFigures, shaders.Shadow, _shadowDetail);
        foreach (PropRenderer prop in _props)
            foreach (MeshData mesh in prop.Shape.Meshes) meshes.Draw(mesh, shaders.Shadow, Handedness.Flip(prop.Object.ToWorld));
        ShadowMap.Close();
        Bind(_shadows);
        _shadows.Bind(shaders.CaughtShadow);
    }

    private void Bind(ShadowMap map)
    {
        foreach (ShaderProgram shader in shaders.AllLit) map.Bind(shader);
    }

    private void DrawLandscape(Camera3D camera, float time, int pictureWidth, int pictureHeight, IReadOnlyList<PointLight> lights)
    {
        SceneModel model = _landscape!.Model;
        Raylib.ClearBackground(Color.Black);
        Rlgl.DisableColorBlend(); // alpha is the glow mask, not transparency
        _sky.Draw(model.Description.Sky, time, pictureWidth, pictureHeight);
        Rlgl.DrawRenderBatchActive();
        Open(camera);
        Rlgl.DisableColorBlend();
        shaders.SetLights(lights, model.Description.Lamps, time);
        for (int i = 0; i < model.Scenery.Count; i++)
            if (_frustum.Touches(_landscape.Model.Boxes[i])) meshes.Draw(model.Scenery[i], shaders.Scenery, Matrix4x4.Identity);
        meshes.Draw(model.Ground, shaders.FindGround(model.Description.Ground), Matrix4x4.Identity);
        Rlgl.EnableColorBlend();
        Raylib.EndMode3D();
    }

    private void DrawThings()
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        shaders.SetLights(_effects.Lights, _landscape!.Description.Lamps, 0);
        foreach (PropRenderer prop in _props)
            foreach (MeshData mesh in prop.Shape.Meshes) meshes.Draw(mesh, shaders.Figure, Handedness.Flip(prop.Object.ToWorld));
        DrawFigures(_figures);
        sprites.Draw(_effects.Sprites);
        sprites.Draw(_shade.Sprites);
        DrawFigures(_overlayFigures);
        sprites.Draw(_overlayEffects.Sprites);
    }

    private void DrawFigures(List<Model> figures)
    {
        if (figures.Count == 0) return;
        Rlgl.DisableColorBlend();
        meshes.DrawBodies(figures, shaders, _detail);
        if (!_isCrowded)
        {
            shaders.Outline.Set("outlineWidth", OutlineWidth * _landscape!.Description.FigureSize);
            meshes.DrawOutlines(figures, shaders.Outline, _detail);
        }
        Rlgl.EnableColorBlend();
    }

    private void DrawCaughtShadows(Camera from)
    {
        Rlgl.DrawRenderBatchActive();
        (Vector2 least, Vector2 most) = FindShadows(from);
        Vector2 size = new(_canvas.Width, _canvas.Height);
        (least, most) = (least * size, most * size);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)least.X, (int)least.Y, (int)(most.X - least.X) + 1, (int)(most.Y - least.Y) + 1);
        shaders.CaughtShadow.Set("strength", 0.52f);
        meshes.Draw(_landscape!.Model.ShadowCatcher, shaders.CaughtShadow, Matrix4x4.Identity);
        Rlgl.DisableScissorTest();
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

    private static bool IsNear(Camera3D a, Camera3D b) =>
        Vector3.Distance(a.Position, b.Position) < StillEnough && Vector3.Distance(a.Target, b.Target) < StillEnough
        && Vector3.Distance(a.Up, b.Up) < StillEnough && MathF.Abs(a.FovY - b.FovY) < StillEnough;
}
