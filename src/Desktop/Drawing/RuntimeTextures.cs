using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Texture = Dravo.Engine.Drawing.Texture;

namespace Dravo.Desktop.Drawing;

/// <summary>Brings pictures from files and those that were made at run time to the graphics card when they are drawn.</summary>
internal sealed class RuntimeTextures : IDisposable
{
    private readonly Dictionary<Texture, Shown> _shown = [];
    private int _picture;

    /// <summary>Call it before each picture of the window.</summary>
    public void Begin()
    {
        _picture++;
        foreach ((Texture texture, Shown last) in _shown)
        {
            if (texture.OnCard is null) _shown.Remove(texture);
            else if (last.Picture == _picture - 2) Leftovers.Shared.Add(texture);
        }
    }

    /// <returns>None if nobody has painted the texture yet, or while its file is being read.</returns>
    public CardTexture? Find(Texture texture)
    {
        if (texture.IsBottomUp) return (CardTexture?)texture.OnCard;
        Shown now = new Shown(_picture, texture.Edition);
        Shown last = _shown.GetValueOrDefault(texture, now);
        if (texture.OnCard is null) Upload(texture);
        else if (last.Edition != now.Edition) ((CardTexture)texture.OnCard).Update(0, texture.Height, texture.Pixels);
        if (texture.OnCard is null) return null;
        if (last.Picture < _picture - 1 || last == now) Leftovers.Shared.Take(texture);
        _shown[texture] = now;
        return (CardTexture)texture.OnCard;
    }

    public void Dispose()
    {
        foreach (Texture texture in _shown.Keys) texture.Drop();
    }

    /// <summary>By itself, because its closure makes garbage as soon as it is called.</summary>
    private static void Upload(Texture texture) =>
        texture.Upload(pixels => new CardTexture(texture.Width, texture.Height, pixels, Smoothness.Even), PictureLoader.Waits);

    /// <param name="Picture">Of the window, in which it was to be seen last.</param>
    private readonly record struct Shown(int Picture, int Edition);
}
