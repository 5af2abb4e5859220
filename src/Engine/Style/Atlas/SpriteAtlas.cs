namespace Dravo.Engine.Style;

/// <summary>
/// The baked sprites of several recipe books, one page for each book. What is drawn together belongs into one book,
/// because each change between pages costs a draw call.
/// </summary>
public sealed class SpriteAtlas : IDisposable
{
    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly List<Page> _pages = [];

    /// <param name="scale">Pixels for one design pixel. Bake again when the window changes its size.</param>
    public SpriteAtlas(float scale)
    {
        Scale = scale;
    }

    public float Scale { get; }

    public IReadOnlyList<Page> Pages => _pages;

    public int SpriteCount => _sprites.Count;

    /// <param name="freeRows">Rows that stay free for letters.</param>
    public Page Bake(RecipeBook book, int freeRows = 0)
    {
        Page page = Baker.Bake(book.Recipes, _pages.Count, Scale, freeRows, _sprites);
        _pages.Add(page);
        return page;
    }

    public Sprite Find(string name)
    {
        return _sprites.TryGetValue(name, out Sprite? sprite)
            ? sprite
            : throw new InvalidDataException($"There is no sprite '{name}'.");
    }

    public void Dispose()
    {
        foreach (Page page in _pages)
        {
            page.Dispose();
        }
    }
}
