using Dravo.Engine.Drawing;
using Dravo.Engine.Text;

namespace Dravo.Engine.Style;

/// <summary>
/// Everything that is needed to draw an interface: fonts, sprites, a canvas and the style kit on it.
/// It needs no window; a picture ends up in <see cref="List"/>, its pixels in <see cref="Pages"/>.
/// </summary>
public sealed class DrawingBoard : IDisposable
{
    /// <summary>Enough for about 2,000 letters; see <see cref="GlyphAtlas.IsFull"/>.</summary>
    private const int LetterRows = 260;

    private static readonly TimeSpan s_hurry = TimeSpan.FromMilliseconds(4);

    private readonly FontBook _fonts = new();
    private readonly SpriteAtlas _atlas;
    private readonly GlyphAtlas _glyphs;
    private readonly TextPainter _text;
    private readonly Sprite[] _pieces;
    private bool _isNew;

    /// <param name="scale">Pixels for one design pixel.</param>
    public DrawingBoard(float scale)
    {
        _atlas = new SpriteAtlas(scale, LetterRows);
        _glyphs = new GlyphAtlas(_atlas.Pages[0]);
        _text = new TextPainter(new TextShaper(_fonts), _glyphs, () => Canvas!.Solid) { Scale = scale };
        RecipeBook pieces = new RecipeBook();
        StyleKit.Bake(pieces);
        _atlas.Add(pieces);
        _atlas.Add(CollectPictures());
        _pieces = [.. pieces.Recipes.Select(recipe => _atlas.Find(recipe.Name))];
        _atlas.Prepare(_pieces);
        Canvas = new Canvas(List, _atlas, _text);
        Sprites = new Sprites(_atlas);
        Kit = new StyleKit(Canvas, Sprites);
    }

    public DrawList List { get; } = new();

    public Canvas Canvas { get; }

    public StyleKit Kit { get; }

    /// <summary>Sprites by the names that tables and templates use.</summary>
    public Sprites Sprites { get; }

    public IReadOnlyList<Page> Pages => _atlas.Pages;

    public IReadOnlyCollection<string> SpriteNames => [.. _atlas.Names];

    /// <summary>Pictures that others bring along.</summary>
    public void Add(RecipeBook book) => _atlas.Add(book);

    /// <summary>
    /// Collects the rectangles of a picture. When letters or sprites have no room left, everything old is forgotten
    /// and the picture is drawn again.
    /// </summary>
    public void Arrange(Action draw)
    {
        ArrangeOnce(draw);
        if (MakeRoom()) ArrangeOnce(draw);
        PaintSprites();
    }

    /// <summary>When letters or sprites had no room, forgets all old ones. Everything must then be drawn again.</summary>
    public bool MakeRoom()
    {
        // One large screen can fill both at once, and there is only one second try.
        (bool sprites, bool letters) = (_atlas.IsFull, _glyphs.IsFull);
        if (sprites) _atlas.Forget();
        if (letters) _text.Forget();
        return sprites || letters;
    }

    /// <summary>Call it when <see cref="List"/> holds all that the window shows: pages that nothing of it comes from may go.</summary>
    public void TellShown()
    {
        bool needsMore = false;
        for (int i = 0; i < List.Runs.Count; i++) needsMore |= List.Runs[i].Page > 0;
        _atlas.NeedsMore(needsMore);
    }

    /// <summary>Rather shows a picture without some new sprites than late. They come with the next ones.</summary>
    public bool IsHurried { private get; set; }

    /// <summary>Some sprites of the last picture have yet to be painted.</summary>
    public bool IsUnfinished => _atlas.IsUnfinished;

    /// <summary>
    /// Paints the sprites that were drawn for the first time. Call it before the picture is shown. The first picture at a scale takes
    /// the time to be whole: the window shows the last one meanwhile, and nothing of it may vanish.
    /// </summary>
    public void PaintSprites()
    {
        _atlas.PaintWaiting(IsHurried && !_isNew ? s_hurry : null);
        _isNew = false;
    }

    /// <summary>Paints all again for another size of the window, so that lines fall on whole pixels.</summary>
    public void Rescale(float scale)
    {
        _isNew = true;
        _atlas.Reset(scale);
        _glyphs.MoveTo(_atlas.Pages[0]);
        _text.Scale = scale;
        _atlas.Prepare(_pieces);
    }

    public void Dispose()
    {
        _atlas.Dispose();
        _fonts.Dispose();
    }

    private void ArrangeOnce(Action draw)
    {
        List.Clear();
        draw();
    }

    /// <summary>Icons and people, painted when they are first shown.</summary>
    private static RecipeBook CollectPictures()
    {
        RecipeBook book = new RecipeBook();
        ContentFrames.Bake(book);
        Backdrops.Bake(book);
        BattlePieces.Bake(book);
        new ThingPainter(ThingDescription.ReadAll(ContentFolder.At("icons"), Log.Error)).Bake(book);
        PortraitPainter.Bake(book);
        return book;
    }
}
