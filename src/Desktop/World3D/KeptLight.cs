using System.Collections;
using System.Diagnostics;
using System.Numerics;
using Dravo.Engine.Figures;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>
/// The light on a landscape and the sky above it, for machines without a graphics card: computed once and kept in the colours
/// of its meshes and in pictures of its ground and sky, so that nothing has to be lit again when the camera moves.
/// </summary>
public sealed class KeptLight : IDisposable
{
    private const int GroundPoints = 2048;

    /// <summary>Has a point for each corner of the largest mesh.</summary>
    private static readonly Vector2 s_sheet = new(1024, 64);

    private static readonly TimeSpan s_step = TimeSpan.FromMilliseconds(25);

    private readonly Canvas _ground = new(GroundPoints, GroundPoints);
    private Canvas? _sky;

    private readonly Landscape _landscape;
    private readonly MeshPainter _meshes;
    private readonly WorldShaders _shaders;

    public KeptLight(Landscape landscape, MeshPainter meshes, WorldShaders shaders) => (_landscape, _meshes, _shaders) = (landscape, meshes, shaders);

    /// <summary>For pictures of this size, which the light doesn't depend on.</summary>
    public void DrawSky(SkyPainter sky, int width, int height)
    {
        if (_sky is not null && (_sky.Width, _sky.Height) == (width, height)) return;
        _sky?.Dispose();
        _sky = new Canvas(width, height);
        _sky.Open();
        Rlgl.DisableColorBlend(); // alpha is the glow mask, not transparency
        sky.Draw(_landscape.Description.Sky, 0, width, height);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        Canvas.Close();
    }

    /// <summary>In steps of some 30 ms. Between them others may draw.</summary>
    /// <param name="light">Sets light, shadows and everything else of the scene in the shaders.</param>
    public IEnumerator Compute(Action light)
    {
        ShaderProgram ground = _shaders.FindGround(_landscape.Description.Ground);
        SetLight();
        Draw(_ground, _landscape.Model.Ground, ground, Vector2.Zero);
        yield return null;

        using Canvas sheet = new Canvas((int)s_sheet.X, (int)s_sheet.Y);
        long began = Stopwatch.GetTimestamp();
        SetLight();
        Keep(_landscape.Model.Ground, ground);
        foreach (MeshData mesh in _landscape.Model.Scenery)
        {
            if (Stopwatch.GetElapsedTime(began) > s_step)
            {
                yield return null;
                began = Stopwatch.GetTimestamp();
                SetLight();
            }
            Keep(mesh, _shaders.Scenery);
        }
        yield return null;

        Texture2D picture = _ground.Texture;
        Raylib.GenTextureMipmaps(ref picture);
        Raylib.SetTextureFilter(picture, TextureFilter.Bilinear);
        Ground = picture;

        void SetLight()
        {
            light();
            _shaders.Set("fog", Vector4.Zero); // it depends on the camera
        }

        void Keep(MeshData mesh, ShaderProgram shader)
        {
            Rlgl.EnablePointMode();
            Draw(sheet, mesh, shader, s_sheet);
            Rlgl.DisableWireMode(); // points too
            _meshes.Repaint(mesh, sheet);
        }
    }

    private void Draw(Canvas target, MeshData mesh, ShaderProgram shader, Vector2 size)
    {
        target.Open();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        shader.Set("sheet", size);
        if (size == Vector2.Zero) _meshes.Draw(mesh, shader, Matrix4x4.Identity);
        else _meshes.DrawCorners(mesh, shader);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Canvas.Close();
    }

    public Texture2D Ground { get; private set; }

    /// <summary>Call while the target is open for drawing.</summary>
    public void CopySkyTo(Canvas target) =>
        Framebuffers.Scale(_sky!.Framebuffer, target.Framebuffer, (_sky.Width, _sky.Height), (target.Width, target.Height), Framebuffers.Colour);

    public void Dispose()
    {
        _ground.Dispose();
        _sky?.Dispose();
    }
}
