using System.Numerics;
using Dravo.Desktop.Graphics;

namespace Dravo.Desktop.World3D;

/// <summary>A depth picture from the sun's point of view.</summary>
public sealed class ShadowMap(int size) : IDisposable
{
    private Canvas? _picture = new(size, size, CanvasParts.Depth);

    /// <summary>What is drawn into it throws shadows.</summary>
    public Canvas Picture => _picture ??= new Canvas(size, size, CanvasParts.Depth);

    /// <summary>Middle of the area that has shadows.</summary>
    public Vector3 Centre { get; set; }

    /// <summary>Half the width and half the depth of that area.</summary>
    public Vector2 Extent { get; set; } = new(3, 6);

    /// <param name="under">Shadows that are there already.</param>
    public void Begin(ShadowMap? under = null)
    {
        if (under is null) Picture.Clear();
        else under.Picture.CopyTo(Picture, CanvasParts.Depth);
    }

    public void Describe(Shader shader, Vector3 toSun)
    {
        Vector3 right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, toSun));
        shader.Set("toSun", toSun);
        shader.Set("shadowCentre", Centre);
        shader.Set("shadowRight", right);
        shader.Set("shadowUp", Vector3.Cross(toSun, right));
        shader.Set("shadowExtent", Extent);
    }

    public void Bind(Shader shader)
    {
        shader.Set("shadowMap", Picture.Texture);
        shader.Set("shadowMapSize", (float)size);
    }

    /// <summary>It takes no memory until something is drawn into it again.</summary>
    public void PutAway()
    {
        _picture?.Dispose();
        _picture = null;
    }

    public void Dispose() => PutAway();
}
