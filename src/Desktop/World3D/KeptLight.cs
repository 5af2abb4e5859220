using System.Collections;
using System.Diagnostics;
using System.Numerics;
using Dravo.Desktop.Graphics;

namespace Dravo.Desktop.World3D;

/// <summary>
/// The light on a landscape and the sky above it, for machines without a graphics card: computed once and kept in the colours
/// of its meshes and in pictures of its ground and sky, so that nothing has to be lit again when the camera moves.
/// </summary>
public sealed class KeptLight(Landscape landscape, MeshPainter meshes, WorldShaders shaders) : IDisposable
{
    private const int GroundPoints = 2048;

    /// <summary>Has a point for each corner of the largest mesh.</summary>
    private static readonly (int Width, int Height) s_sheet = (1024, 64);

    private static readonly TimeSpan s_step = TimeSpan.FromMilliseconds(25);

    private readonly Canvas _ground = new(GroundPoints, GroundPoints, CanvasParts.Colour);
    private Canvas? _sky;

    public CardTexture? Ground { get; private set; }

    /// <summary>For pictures of this size, which the light doesn't depend on.</summary>
    public void DrawSky(SkyPainter sky, int width, int height)
    {
        if (_sky is not null && (_sky.Width, _sky.Height) == (width, height)) return;
        _sky?.Dispose();
        _sky = new Canvas(width, height, CanvasParts.Colour);
        sky.Draw(_sky, landscape.Description.Sky, 0);
    }

    /// <summary>In steps of some 30 ms. Between them others may draw.</summary>
    /// <param name="light">Sets light, shadows and everything else of the scene in the shaders.</param>
    public IEnumerator Compute(Action light)
    {
        Shader ground = shaders.FindGround(landscape.Description.Ground);
        SetLight();
        meshes.Draw(_ground, default, landscape.Ground, ground, Matrix4x4.Identity);
        yield return null;

        using Canvas sheet = new Canvas(s_sheet.Width, s_sheet.Height, CanvasParts.Colour);
        long began = Stopwatch.GetTimestamp();
        SetLight();
        landscape.Ground.Paint(sheet, shaders.FindGroundCorners(landscape.Description.Ground));
        foreach (Mesh mesh in landscape.Scenery)
        {
            if (Stopwatch.GetElapsedTime(began) > s_step)
            {
                yield return null;
                began = Stopwatch.GetTimestamp();
                SetLight();
            }
            mesh.Paint(sheet, shaders.Scenery);
        }
        yield return null;

        _ground.Texture.Shrink();
        Ground = _ground.Texture;

        void SetLight()
        {
            light();
            shaders.Set("fog", Vector4.Zero); // it depends on the camera
        }
    }

    public void CopySkyTo(Canvas target) => _sky!.CopyTo(target);

    public void Dispose()
    {
        _ground.Dispose();
        _sky?.Dispose();
    }
}
