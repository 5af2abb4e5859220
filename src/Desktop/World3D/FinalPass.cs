using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>Turns the drawn scene into the finished picture: halo round what shines, shafts of light, colour.</summary>
/// <param name="smoothsEdges">Softens the steps of slanting edges, which costs a few more looks at the picture.</param>
/// <param name="shrink">The halo is soft, so it may be so many times smaller than the picture.</param>
public sealed class FinalPass(string shaderFolder, int width, int height, bool smoothsEdges, int shrink) : IDisposable
{
    /// <summary>Points of the picture between two looks of the blur.</summary>
    private const float BlurStep = 6.4f;

    private readonly Shader _mask = new(null, Path.Combine(shaderFolder, "glow_mask.fs"));
    private readonly Shader _blur = new(null, Path.Combine(shaderFolder, "blur.fs"));
    private readonly Shader _lastBlur = new(null, Path.Combine(shaderFolder, "blur.fs"), "LAST");
    private readonly Shader _final = new(null, Path.Combine(shaderFolder, "final.fs"), smoothsEdges ? ["SMOOTH"] : []);
    private readonly Canvas _halo = new(Math.Max(1, width / shrink), Math.Max(1, height / shrink), CanvasParts.Colour);
    private readonly Canvas _halfBlurred = new(Math.Max(1, width / shrink), Math.Max(1, height / shrink), CanvasParts.Colour);

    public void Draw(Canvas scene, FinishDescription look, Canvas target)
    {
        DrawHalo(scene, look);
        _final.Set("finish", new Vector3(look.Saturation, look.Contrast, look.Vignette));
        if (smoothsEdges) _final.Set("texel", new Vector2(1f / scene.Width, 1f / scene.Height));
        _final.Set("halo", _halo.Texture);
        _final.Set("picture", scene.Texture);
        _final.Fill(target);
    }

    public void Dispose()
    {
        _mask.Dispose();
        _blur.Dispose();
        _lastBlur.Dispose();
        _final.Dispose();
        _halo.Dispose();
        _halfBlurred.Dispose();
    }

    private void DrawHalo(Canvas scene, FinishDescription look)
    {
        _mask.Set("picture", scene.Texture);
        _mask.Fill(_halo);
        _blur.Set("step1", new Vector2(BlurStep / width, 0));
        _blur.Set("picture", _halo.Texture);
        _blur.Fill(_halfBlurred);
        _lastBlur.Set("step1", new Vector2(0, BlurStep / height));
        _lastBlur.Set("glow", look.Glow);
        _lastBlur.Set("shafts", new Vector3(look.ShaftsFrom, look.Shafts));
        _lastBlur.Set("picture", _halfBlurred.Texture);
        _lastBlur.Fill(_halo);
    }
}
