using System.Diagnostics;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// Knows all sprites and paints those that are drawn. What is drawn together should share a page,
/// because each change between pages costs a draw call; the first page therefore holds a whole interface.
/// </summary>
public sealed class SpriteAtlas : IDisposable, ILeftover
{
    /// <summary>Every card that can draw the game takes this much.</summary>
    public const int LargestPage = 8192;

    private const int PageAtScaleOne = 2048;

    /// <summary>From here on one sees that a picture was blown up.</summary>
    private const float MostStretch = 1.2f;

    /// <summary>For a single picture that needs more than the first.</summary>
    private const int MostPages = 9;

    /// <summary>Further pages are so many times lower: mostly a picture needs a few sprites more.</summary>
    private const int Lower = 4;

    /// <summary>Empty pixels between sprites. All start at multiples of it, so the first two mipmaps do not mix neighbours.</summary>
    private const int Padding = 4;

    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly List<Page> _pages = [];
    private readonly List<(Sprite Sprite, Page Page, int X, int Y)> _waiting = [];
    private readonly HashSet<Sprite> _kept = [];
    private readonly FormerPages _former = new();
    private ShelfPacker _packer = new(0, 0);
    private ShelfPacker _packerOfKept = new(0, 0);
    private bool _mayGrow;
    private bool _needsMore;

    /// <param name="letterRows">Rows of the first page that stay free for letters, in design pixels.</param>
    public SpriteAtlas(float scale, int letterRows)
    {
        LetterRows = letterRows;
        Reset(scale);
    }

    /// <summary>Pixels for one design pixel.</summary>
    public float Scale { get; private set; }

    public IReadOnlyList<Page> Pages => _pages;

    /// <summary>There was no room for a sprite. Call <see cref="Forget"/> and draw everything again.</summary>
    public bool IsFull { get; private set; }

    public bool IsUnfinished => _waiting.Count > 0;

    public IReadOnlyCollection<string> Names => _sprites.Keys;

    private int LetterRows { get; }

    private int Side => Math.Clamp((int)(PageAtScaleOne * Scale), PageAtScaleOne, LargestPage);

    public void Add(RecipeBook book)
    {
        foreach (SpriteRecipe recipe in book.Recipes)
        {
            if (!_sprites.TryAdd(recipe.Name, new Sprite(recipe)))
            {
                throw new ContentException($"There are two sprites called '{recipe.Name}'.");
            }
        }
    }

    public Sprite Add(SpriteRecipe recipe)
    {
        Sprite sprite = new Sprite(recipe);
        _sprites.Add(recipe.Name, sprite);
        return sprite;
    }

    public Sprite Find(string name)
    {
        return TryFind(name) ?? throw new ContentException($"There is no sprite '{name}'.");
    }

    public Sprite? TryFind(string name) => _sprites.GetValueOrDefault(name);

    /// <summary>A picture that is shown much larger than it was painted is painted once more, in the larger size.</summary>
    internal Sprite SharpFor(Sprite sprite, float width)
    {
        if (width <= sprite.Width * MostStretch || sprite.IsStretchable) return sprite;
        if (sprite.Larger is null)
        {
            sprite.Larger = Add(sprite.Recipe.Doubled());
            sprite.Larger.Larger = sprite.Larger; // large enough for anything
        }
        return sprite.Larger;
    }

    /// <summary>Throws all pixels away. Sprites come back when they are drawn again.</summary>
    public void Reset(float scale)
    {
        Scale = scale;
        IsFull = false;
        _mayGrow = false;
        NeedsMore(false);
        _waiting.Clear();
        _kept.Clear();
        _former.Clear();
        foreach (Page page in _pages)
        {
            page.Dispose();
        }
        _pages.Clear();
        foreach (Sprite sprite in _sprites.Values)
        {
            sprite.Place = null;
        }
        OpenPage(Side, (int)(LetterRows * scale));
        _packerOfKept = _packer.Copy();
    }

    /// <summary>
    /// Sprites of screens that were left make room; those that were prepared stay. What is still to be seen moves to its new place
    /// with the next <see cref="PaintWaiting"/>, without being painted again.
    /// </summary>
    public void Forget()
    {
        IsFull = false;
        _mayGrow = true;
        HashSet<Sprite> unpainted = [.. _waiting.Select(static waiting => waiting.Sprite)];
        _waiting.Clear(); // those that stay have been painted
        _former.Take(_pages, _packerOfKept.FullRows);
        foreach (Sprite sprite in _sprites.Values)
        {
            if (_kept.Contains(sprite)) continue;
            if (sprite.Place is { } place && !unpainted.Contains(sprite)) _former.Remember(sprite, place);
            sprite.Place = null;
        }
        _pages.RemoveRange(1, _pages.Count - 1);
        _packer = _packerOfKept.Copy();
    }

    /// <summary>Tells whether the picture that is shown has something of the further pages. They were opened for a single page of the game.</summary>
    public void NeedsMore(bool value)
    {
        if (_needsMore == value) return;
        _needsMore = value;
        if (value) Leftovers.Shared.Take(this);
        else Leftovers.Shared.Add(this);
    }

    /// <summary>Of the further pages, here and on the graphics card.</summary>
    long ILeftover.Bytes => _pages.Skip(1).Sum(static page => 2L * page.Width * page.Height * 4);

    void ILeftover.Drop()
    {
        foreach (Sprite sprite in _sprites.Values)
            if (sprite.Place is { Page: > 0 }) sprite.Place = null;
        _waiting.RemoveAll(waiting => waiting.Page != _pages[0]);
        foreach (Page page in _pages.Skip(1)) page.Dispose();
        _pages.RemoveRange(1, _pages.Count - 1);
        _packer = new ShelfPacker(0, 0); // the first page was full
        IsFull = true; // the picture that is being drawn may have had something from there
    }

    /// <summary>Finds room for a sprite. Its pixels follow with <see cref="PaintWaiting"/>.</summary>
    internal SpritePlace Place(Sprite sprite)
    {
        (int width, int height) = PixelSize(sprite);
        (int roomX, int roomY) = (RoomFor(width), RoomFor(height));
        if (!_packer.TryPlace(roomX, roomY, out int x, out int y))
        {
            SpritePlace nowhere = new SpritePlace(0, 0, 0, 0, 0);
            if (Math.Max(roomX, roomY) > _pages[0].Width)
            {
                Log.Error($"sprite '{sprite.Name}' is larger than a page: {width}x{height}");
                return sprite.Place = nowhere;
            }
            if (!_mayGrow || _pages.Count == MostPages)
            {
                IsFull = true;
                return nowhere;
            }
            OpenPage(Math.Max(_pages[0].Height / Lower / Padding * Padding, roomY), 0); // its first two mipmaps have whole pixels, too
            _packer.TryPlace(roomX, roomY, out x, out y);
        }
        Page page = _pages[^1];
        _waiting.Add((sprite, page, x, y));
        (float u, float v) = (x / (float)page.Width, y / (float)page.Height);
        return sprite.Place = new SpritePlace(_pages.Count - 1, u, v, Scale / page.Width, Scale / page.Height);
    }

    /// <summary>Paints what every screen needs, all of it at once. The tallest come first, which packs them tightly.</summary>
    public void Prepare(IEnumerable<Sprite> sprites)
    {
        foreach (Sprite sprite in sprites.OrderByDescending(sprite => PixelSize(sprite).Height))
        {
            Place(sprite);
            _kept.Add(sprite);
        }
        _packerOfKept = _packer.Copy();
        PaintWaiting();
    }

    /// <summary>Paints on all cores what was drawn for the first time.</summary>
    /// <param name="patience">What would begin later than that is empty until the next picture; none paints everything.</param>
    public void PaintWaiting(TimeSpan? patience = null)
    {
        _mayGrow = _needsMore;
        if (_waiting.Count > 0) PaintAllWaiting(patience is { } time ? Stopwatch.GetTimestamp() + (long)(time.TotalSeconds * Stopwatch.Frequency) : long.MaxValue);
        _former.Clear();
    }

    /// <summary>By itself, because its closures make garbage as soon as it is called.</summary>
    private void PaintAllWaiting(long latestStart)
    {
        bool[] isPainted = new bool[_waiting.Count];
        Parallel.For(0, _waiting.Count, i => isPainted[i] = Paint(_waiting[i].Sprite, _waiting[i].Page, _waiting[i].X, _waiting[i].Y, latestStart));
        foreach (var (sprite, page, _, y) in _waiting)
        {
            page.MarkChanged(Math.Max(0, y - Padding), Math.Min(page.Height, y + PixelSize(sprite).Height + Padding), needsMipmaps: true);
        }
        for (int i = isPainted.Length - 1; i >= 0; i--)
        {
            if (isPainted[i]) _waiting.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        _former.Dispose();
        foreach (Page page in _pages)
        {
            page.Dispose();
        }
    }

    private bool Paint(Sprite sprite, Page page, int x, int y, long latestStart)
    {
        (int width, int height) = PixelSize(sprite);
        (int left, int top) = (Math.Min(x, Padding), Math.Min(y, Padding));
        using SKSurface surface = page.OpenPart(
            x - left, y - top, Math.Min(left + width + Padding, page.Width - x + left), Math.Min(top + height + Padding, page.Height - y + top));
        surface.Canvas.Clear(); // older sprites may have stood here, and their last rows would shine through at the edges
        if (_former.TryMove(sprite, page, x, y, width, height))
        {
            return true;
        }
        if (Stopwatch.GetTimestamp() > latestStart)
        {
            return false;
        }
        surface.Canvas.Translate(left, top);
        surface.Canvas.ClipRect(new SKRect(0, 0, width, height));
        surface.Canvas.Scale(Scale);
        surface.Canvas.Translate(sprite.Margin, sprite.Margin);
        using Pen pen = new Pen(surface.Canvas);
        Box box = new Box(0, 0, sprite.Width, sprite.Height);
        try
        {
            sprite.Recipe.Paint(pen, box);
        }
        catch (Exception mistake) // a slip in a file must not stop the game
        {
            Log.Error($"sprite '{sprite.Name}': {mistake.Message}");
            StandIn.Paint(pen, box, sprite.Name);
        }
        return true;
    }

    private void OpenPage(int height, int letterRows)
    {
        _pages.Add(new Page(Side, height, height - letterRows));
        _packer = new ShelfPacker(Side, height - letterRows);
    }

    private static int RoomFor(int pixels) => (pixels + Padding * 2 - 1) / Padding * Padding;

    private (int Width, int Height) PixelSize(Sprite sprite)
    {
        float margins = sprite.Margin * 2;
        return ((int)MathF.Ceiling((sprite.Width + margins) * Scale), (int)MathF.Ceiling((sprite.Height + margins) * Scale));
    }
}
