using System.Numerics;
using Dravo.Engine;

namespace Dravo.Desktop.Graphics;

/// <summary>Lays a picture over the whole of another one.</summary>
public sealed class PicturePass : IDisposable
{
    private readonly Shader _shader = new(null, ContentFolder.At("shaders", "picture.fs"));

    /// <param name="part">The part of it that is shown: a corner and the way to the opposite one, as shares of the picture.</param>
    /// <param name="strength">Below 1 the other one shows through.</param>
    public void Draw(Canvas target, CardTexture picture, Vector4 part, float strength = 1)
    {
        _shader.Set("picture", picture);
        _shader.Set("part", part);
        _shader.Set("strength", strength);
        _shader.Fill(target, strength < 1 ? Mixing.CoverColours : Mixing.None);
    }

    public void Dispose() => _shader.Dispose();
}
