using System.Numerics;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>Turns the drawn scene into the finished picture: halo round what shines, shafts of light, colour.</summary>
public sealed class FinalPass(string shaderFolder, int width, int height) : IDisposable
{
    /// <summary>The halo is soft, so a quarter of the size is enough.</summary>
    private const int Shrink = 4;

    private const float BlurStep = 1.6f;

    private readonly ShaderProgram _mask = new(null, Path.Combine(shaderFolder, "glow_mask.fs"));
    private readonly ShaderProgram _blur = new(null, Path.Combine(shaderFolder, "blur.fs"));
    private readonly ShaderProgram _final = new(null, Path.Combine(shaderFolder, "final.fs"));
    private readonly Canvas _halo = new(Math.Max(1, width / Shrink), Math.Max(1, height / Shrink));
    private readonly Canvas _halfBlurred = new(Math.Max(1, width / Shrink), Math.Max(1, height / Shrink));

    /// <summary>Call before the target of <see cref="Draw"/> is opened: it draws into pictures of its own.</summary>
    public void PrepareHalo(Canvas scene)
    {
        scene.CopyTo(_halo, _mask);
        _blur.Set("step1", new Vector2(BlurStep / _halo.Width, 0));
        _halo.CopyTo(_halfBlurred, _blur);
        _blur.Set("step1", new Vector2(0, BlurStep / _halo.Height));
        _halfBlurred.CopyTo(_halo, _blur);
    }

    /// <param name="smoothsEdges">Softens the steps of slanting edges, which costs a few more looks at the picture.</param>
    public void Draw(Canvas scene, FinishDescription look, int targetWidth, int targetHeight, bool smoothsEdges)
    {
        _final.Set("finish", new Vector4(look.Glow, look.Saturation, look.Contrast, look.Vignette));
        _final.Set("shafts", new Vector3(look.ShaftsFrom, look.Shafts));
        _final.Set("texel", smoothsEdges ? new Vector2(1f / scene.Width, 1f / scene.Height) : Vector2.Zero);
        _final.Begin();
        _final.Set("halo", _halo.Texture);
        scene.CopyTo(targetWidth, targetHeight);
        ShaderProgram.End();
    }

    public void Dispose()
    {
        _mask.Dispose();
        _blur.Dispose();
        _final.Dispose();
        _halo.Dispose();
        _halfBlurred.Dispose();
    }
}
