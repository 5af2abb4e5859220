namespace Dravo.Engine.Style;

/// <summary>The pages before the atlas made room, for as long as sprites that are still to be seen move out of them.</summary>
internal sealed class FormerPages
{
    private readonly List<Page> _pages = [];
    private readonly Dictionary<Sprite, SpritePlace> _places = [];

    /// <summary>The first page stays in use, so it is copied; the others are taken over.</summary>
    public void Take(IReadOnlyList<Page> pages)
    {
        Clear();
        Page first = pages[0];
        Page copy = new Page(first.Width, first.Height, first.FreeTop);
        copy.Copy(first, 0, 0, 0, 0, first.Width, first.FreeTop);
        _pages.Add(copy);
        _pages.AddRange(pages.Skip(1));
    }

    public void Remember(Sprite sprite, SpritePlace place) => _places.Add(sprite, place);

    /// <summary>Brings the pixels of a sprite to its new place; false if it had none.</summary>
    public bool TryMove(Sprite sprite, Page to, int x, int y, int width, int height)
    {
        if (!_places.TryGetValue(sprite, out SpritePlace? place)) return false;
        Page from = _pages[place.Page];
        to.Copy(from, (int)MathF.Round(place.U * from.Width), (int)MathF.Round(place.V * from.Height), x, y, width, height);
        return true;
    }

    public void Clear()
    {
        foreach (Page page in _pages)
        {
            page.Dispose();
        }
        _pages.Clear();
        _places.Clear();
    }
}
