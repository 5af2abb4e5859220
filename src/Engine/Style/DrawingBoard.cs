using Dravo.Engine.Drawing;
using Dravo.Engine.Text;

namespace Dravo.Engine.Style;

/// <summary>
/// Everything that is needed to draw an interface: fonts, baked sprites, a canvas and the style kit on it.
/// It needs no window; what is drawn ends up in <see cref="List"/>, whose pages are <see cref="Pages"/>.
/// </summary>
public sealed class DrawingBoard : IDisposable
{
    /// <summary>Enough for about 1,500 letters; see <see cref="GlyphAtlas.IsFull"/>.</summary>
    private const int LetterRows = 200;

    private readonly FontBook _fonts = new();
    private readonly SpriteAtlas _atlas;

    /// <param name="scale">Pixels for one design pixel.</param>
    public DrawingBoard(float scale)
    {
        _atlas = new SpriteAtlas(scale);
        Page page = _atlas.Bake(CollectSprites(), freeRows: (int)(LetterRows * scale));
        var text = new TextPainter(new TextShaper(_fonts), new GlyphAtlas(page), scale);
        Canvas = new Canvas(List, _atlas, text);
        Kit = new StyleKit(Canvas);
    }

    public DrawList List { get; } = new();

    public Canvas Canvas { get; }

    public StyleKit Kit { get; }

    public IReadOnlyList<Page> Pages => _atlas.Pages;

    public void Dispose()
    {
        _atlas.Dispose();
        _fonts.Dispose();
    }

    private static RecipeBook CollectSprites()
    {
        var book = new RecipeBook();
        StyleKit.Bake(book);
        new ThingPainter(ThingDescription.ReadAll(ContentFolder.At("icons"))).Bake(book);
        var painter = new PersonPainter(PeopleFiles.ReadParts(ContentFolder.At("people", "parts")));
        painter.Bake(book, PeopleFiles.ReadPeople(ContentFolder.At("people")), []);
        return book;
    }
}
