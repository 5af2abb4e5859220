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

    private readonly Canvas _ground = new(GroundPoints, GroundPoints);
    private readonly Canvas _sky;

    /// <summary>Light, shadows and everything else of the scene have to be set in the shaders.</summary>
    public KeptLight(Landscape landscape, MeshPainter meshes, WorldShaders shaders, SkyPainter sky, int width, int height)
    {
        _sky = new Canvas(width, height);
        _sky.Open();
        Rlgl.DisableColorBlend(); // alpha is the glow mask, not transparency
        sky.Draw(landscape.Description.Sky, 0, width, height);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        Canvas.Close();

        using Canvas sheet = new Canvas((int)s_sheet.X, (int)s_sheet.Y);
        ShaderProgram ground = shaders.FindGround(landscape.Description.Ground);
        shaders.Set("fog", Vector4.Zero); // it depends on the camera
        Draw(_ground, landscape.Model.Ground, ground, Vector2.Zero);
        Rlgl.EnablePointMode();
        Keep(landscape.Model.Ground, ground);
        foreach (MeshData mesh in landscape.Model.Scenery) Keep(mesh, shaders.Scenery);
        Rlgl.DisableWireMode(); // points too

        Texture2D picture = _ground.Texture;
        Raylib.GenTextureMipmaps(ref picture);
        Raylib.SetTextureFilter(picture, TextureFilter.Bilinear);
        Ground = picture;

        void Keep(MeshData mesh, ShaderProgram shader)
        {
            Draw(sheet, mesh, shader, s_sheet);
            meshes.Repaint(mesh, sheet);
        }

        void Draw(Canvas target, MeshData mesh, ShaderProgram shader, Vector2 size)
        {
            target.Open();
            Rlgl.DisableColorBlend();
            Rlgl.DisableBackfaceCulling();
            shader.Set("sheet", size);
            if (size == Vector2.Zero) meshes.Draw(mesh, shader, Matrix4x4.Identity);
            else meshes.DrawCorners(mesh, shader);
            Rlgl.EnableBackfaceCulling();
            Rlgl.EnableColorBlend();
            Canvas.Close();
        }
    }

    public Texture2D Ground { get; }

    /// <summary>Call while the target is open for drawing.</summary>
    public void CopySkyTo(Canvas target) =>
        Framebuffers.Scale(_sky.Framebuffer, target.Framebuffer, (_sky.Width, _sky.Height), (target.Width, target.Height), Framebuffers.Colour);

    public void Dispose()
    {
        _ground.Dispose();
        _sky.Dispose();
    }
}
