namespace Dravo.Engine.Style;

/// <summary>The pages before the atlas made room, for as long as sprites that are still to be seen move out of them.</summary>
internal sealed class FormerPages : IDisposable
{
    private readonly List<Page> _pages = [];
    private readonly Dictionary<Sprite, SpritePlace> _places = [];

    /// <summary>Stays for the next time, since new memory costs thirty times as much as the copying.</summary>
    private Page? _copy;

    /// <summary>The first page stays in use, so what may move is copied; the others are taken over.</summary>
    /// <param name="keptRows">So many rows at the top of the first page stay as they are.</param>
    public void Take(IReadOnlyList<Page> pages, int keptRows)
    {
        Clear();
        Page first = pages[0];
        if (_copy?.Width != first.Width)
        {
            _copy?.Dispose();
            _copy = new Page(first.Width, first.Height, first.FreeTop);
        }
        Parallel.For(keptRows, first.FreeTop, row => _copy.Copy(first, 0, row, 0, row, first.Width, 1));
        _pages.Add(_copy);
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
        for (int i = 1; i < _pages.Count; i++)
        {
            _pages[i].Dispose();
        }
        _pages.Clear();
        _places.Clear();
    }

    public void Dispose()
    {
        Clear();
        _copy?.Dispose();
    }
}
