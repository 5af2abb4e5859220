using System.Numerics;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Fills the picture with sky before anything else is drawn.</summary>
public sealed class SkyPainter(string shaderFile) : IDisposable
{
    private readonly ShaderProgram _shader = new(null, shaderFile);
    private readonly Texture2D _white = LoadWhite();

    public void Draw(SkyDescription sky, float time, int width, int height)
    {
        _shader.Set("top", sky.Top);
        _shader.Set("middle", sky.Middle);
        _shader.Set("horizon", sky.Horizon);
        _shader.Set("horizonHeight", sky.HorizonHeight);
        _shader.Set("sunPlace", sky.SunPlace);
        _shader.Set("sunGlow", sky.SunGlow);
        _shader.Set("moon", sky.Moon);
        _shader.Set("clouds", sky.Clouds);
        _shader.Set("cloudLight", sky.CloudLight);
        _shader.Set("cloudShade", sky.CloudShade);
        _shader.Set("stars", sky.Stars);
        _shader.Set("time", time);
        Rectangle source = new Rectangle(0, 0, _white.Width, _white.Height);
        _shader.Begin();
        Raylib.DrawTexturePro(_white, source, new Rectangle(0, 0, width, height), Vector2.Zero, 0, Color.White);
        ShaderProgram.End();
    }

    public void Dispose()
    {
        _shader.Dispose();
        Raylib.UnloadTexture(_white);
    }

    /// <summary>Raylib's own white texture covers one point only, so its coordinates are of no use to a shader.</summary>
    private static Texture2D LoadWhite()
    {
        Image image = Raylib.GenImageColor(8, 8, Color.White);
        Texture2D texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        return texture;
    }
}
