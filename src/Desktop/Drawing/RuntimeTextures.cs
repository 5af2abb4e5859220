using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Texture = Dravo.Engine.Drawing.Texture;

namespace Dravo.Desktop.Drawing;

/// <summary>Brings pictures from files and those that were made at run time to the graphics card when they are drawn.</summary>
internal sealed class RuntimeTextures : IDisposable
{
    private readonly Dictionary<Texture, int> _lastSeen = [];
    private int _picture;

    /// <summary>Call it before each picture of the window.</summary>
    public void Begin()
    {
        _picture++;
        foreach ((Texture texture, int last) in _lastSeen)
        {
            if (texture.OnCard is null) _lastSeen.Remove(texture);
            else if (last == _picture - 2) Leftovers.Shared.Add(texture);
        }
    }

    /// <returns>None if nobody has painted the texture yet, or while its file is being read.</returns>
    public CardTexture? Find(Texture texture)
    {
        if (texture.IsBottomUp) return (CardTexture?)texture.OnCard;
        if (texture.OnCard is null) texture.Upload(pixels => new CardTexture(texture.Width, texture.Height, pixels, Smoothness.Even), PictureLoader.Waits);
        if (texture.OnCard is null) return null;
        if (_lastSeen.GetValueOrDefault(texture) < _picture - 1) Leftovers.Shared.Take(texture);
        _lastSeen[texture] = _picture;
        return (CardTexture)texture.OnCard;
    }

    public void Dispose()
    {
        foreach (Texture texture in _lastSeen.Keys) texture.Drop();
    }
}
