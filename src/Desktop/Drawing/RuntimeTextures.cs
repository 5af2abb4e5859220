using Dravo.Desktop.Graphics;
using Texture = Dravo.Engine.Drawing.Texture;

namespace Dravo.Desktop.Drawing;

/// <summary>Brings pictures that were made at run time to the graphics card when they are drawn, and takes them away when they aren't any more.</summary>
internal sealed class RuntimeTextures : IDisposable
{
    /// <summary>So many pictures of the window later: whoever leaves a page often comes back soon.</summary>
    private const int Patience = 600;

    private readonly Dictionary<Texture, Kept> _kept = [];
    private int _picture;

    /// <summary>Call it before each picture of the window.</summary>
    public void Begin()
    {
        _picture++;
        foreach ((Texture texture, Kept kept) in _kept)
        {
            if (_picture - kept.LastSeen < Patience) continue;
            kept.OnCard.Dispose();
            _kept.Remove(texture);
        }
    }

    /// <returns>None if nobody has painted the texture yet.</returns>
    public CardTexture? Find(Texture texture)
    {
        if (texture.Pixels is not { } pixels) return (CardTexture?)texture.OnCard;
        int edition = texture.Edition;
        if (!_kept.TryGetValue(texture, out Kept? kept)) _kept.Add(texture, kept = new Kept(new CardTexture(texture.Width, texture.Height, pixels, Smoothness.Even)) { Edition = edition });
        else if (kept.Edition != edition) kept.OnCard.Update(0, texture.Height, pixels);
        kept.Edition = edition;
        kept.LastSeen = _picture;
        return kept.OnCard;
    }

    public void Dispose()
    {
        foreach (Kept kept in _kept.Values) kept.OnCard.Dispose();
    }

    private sealed class Kept(CardTexture onCard)
    {
        public CardTexture OnCard => onCard;

        public int LastSeen { get; set; }

        public int Edition { get; set; }
    }
}
