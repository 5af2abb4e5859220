/*
 * Copies a sky description into the settings of one shader and fills the canvas with it; nothing
 * is remembered between calls, so each Draw sends all settings again.
 */
using Dravo.Desktop.Graphics;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>Fills the picture with sky before anything else is drawn.</summary>
public sealed class SkyPainter(string shaderFile) : IDisposable
{
    /// <summary>
    /// Without a vertex file there is no mesh to place: Fill runs it over the whole target.
    /// </summary>
    private readonly Shader _shader = new(null, shaderFile);

    public void Draw(Canvas target, SkyDescription sky, float time)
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
        // Comes last, as it draws with the settings the shader holds now.
        _shader.Fill(target);
    }

    public void Dispose() => _shader.Dispose();
}
