using System.Numerics;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World;

/// <summary>Turns the drawn scene into the finished picture: halo round what shines, shafts of light, colour.</summary>
public sealed class FinalPass(string shaderFolder, int width, int height) : IDisposable
{
    /// <summary>The halo is soft, so a quarter of the size is enough.</summary>
    private const int Shrink = 4;

    private const float BlurStep = 1.6f;

    private readonly ShaderProgram mask = new(null, Path.Combine(shaderFolder, "glow_mask.fs"));
    private readonly ShaderProgram blur = new(null, Path.Combine(shaderFolder, "blur.fs"));
    private readonly ShaderProgram final = new(null, Path.Combine(shaderFolder, "final.fs"));
    private readonly Canvas halo = new(width / Shrink, height / Shrink);
    private readonly Canvas halfBlurred = new(width / Shrink, height / Shrink);

    /// <summary>Call before the target of <see cref="Draw"/> is opened: it draws into pictures of its own.</summary>
    public void PrepareHalo(Canvas scene)
    {
        Copy(scene, halo, mask);
        blur.Set("step1", new Vector2(BlurStep / halo.Width, 0));
        Copy(halo, halfBlurred, blur);
        blur.Set("step1", new Vector2(0, BlurStep / halo.Height));
        Copy(halfBlurred, halo, blur);
    }

    public void Draw(Canvas scene, FinishDescription look, int targetWidth, int targetHeight)
    {
        final.Set("finish", new Vector4(look.Glow, look.Saturation, look.Contrast, look.Vignette));
        final.Set("shafts", new Vector3(look.ShaftsFrom, look.Shafts));
        final.Use(() =>
        {
            final.Set("halo", halo.Texture);
            scene.CopyTo(0, 0, targetWidth, targetHeight);
        });
    }

    public void Dispose()
    {
        mask.Dispose();
        blur.Dispose();
        final.Dispose();
        halo.Dispose();
        halfBlurred.Dispose();
    }

    private static void Copy(Canvas from, Canvas to, ShaderProgram shader)
    {
        to.Draw(() => shader.Use(() => from.CopyTo(0, 0, to.Width, to.Height)));
    }
}
