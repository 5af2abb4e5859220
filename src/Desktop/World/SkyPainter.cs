/*
 * Sends the description of a sky to a shader and stretches a small white texture over the whole
 * target, so that the shader runs for each of its pixels. The caller decides about blending and
 * has the target open before Draw.
 */
using System.Numerics;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World;

/// <summary>Fills the picture with sky before anything else is drawn.</summary>
public sealed class SkyPainter(string shaderFile) : IDisposable
{
    private readonly ShaderProgram shader = new(null, shaderFile);
    private readonly Texture2D white = LoadWhite();

    public void Draw(SkyDescription sky, float time, int width, int height)
    {
        // Uniforms stay with the shader program, so they can be set before it is in use.
        shader.Set("top", sky.Top);
        shader.Set("middle", sky.Middle);
        shader.Set("horizon", sky.Horizon);
        shader.Set("horizonHeight", sky.HorizonHeight);
        shader.Set("sunPlace", sky.SunPlace);
        shader.Set("sunGlow", sky.SunGlow);
        shader.Set("moon", sky.Moon);
        shader.Set("clouds", sky.Clouds);
        shader.Set("cloudLight", sky.CloudLight);
        shader.Set("cloudShade", sky.CloudShade);
        shader.Set("stars", sky.Stars);
        shader.Set("time", time);
        var source = new Rectangle(0, 0, white.Width, white.Height);
        // The source is the whole texture, so coordinates run from 0 to 1 across the target
        // whatever its size.
        shader.Use(() => Raylib.DrawTexturePro(white, source, new Rectangle(0, 0, width, height), Vector2.Zero, 0, Color.White));
    }

    public void Dispose()
    {
        shader.Dispose();
        Raylib.UnloadTexture(white);
    }

    /// <summary>Raylib's own white texture covers one point only, so its coordinates are of no use to a shader.</summary>
    private static Texture2D LoadWhite()
    {
        Image image = Raylib.GenImageColor(8, 8, Color.White);
        Texture2D texture = Raylib.LoadTextureFromImage(image);
        // The pixels are on the graphics card by now; the copy in main memory is no longer needed.
        Raylib.UnloadImage(image);
        return texture;
    }
}
