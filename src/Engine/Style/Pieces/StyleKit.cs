using Dravo.Engine.Drawing;

namespace Dravo.Engine.Style;

/// <summary>All pieces of the interface, ready to draw. Begin here.</summary>
public sealed class StyleKit
{
    public StyleKit(Canvas canvas, Sprites sprites)
    {
        Canvas = canvas;
        Sprites = sprites;
        Symbols = new Symbols(canvas);
        Windows = new Windows(canvas);
        Ribbons = new Ribbons(canvas);
        Panels = new Panels(canvas);
        Buttons = new Buttons(canvas, Symbols);
        Badges = new Badges(canvas, Symbols);
        Tabs = new Tabs(canvas, Badges);
        Bars = new Bars(canvas);
        Items = new ItemBoxes(canvas, Symbols, Badges);
        Controls = new Controls(canvas, Symbols, Bars);
        Messages = new Messages(canvas, Symbols);
        Medals = new Medals(canvas, Symbols, Panels);
        Heroes = new HeroCards(canvas, Panels, Badges);
        Overlays = new Overlays(canvas);
        Balloons = new Balloons(canvas);
        Backdrops = new Backdrops(canvas);
    }

    public Canvas Canvas { get; }

    /// <summary>Sprites by the names that tables and templates use.</summary>
    public Sprites Sprites { get; }

    public Symbols Symbols { get; }

    public Windows Windows { get; }

    public Ribbons Ribbons { get; }

    public Panels Panels { get; }

    public Buttons Buttons { get; }

    public Badges Badges { get; }

    public Tabs Tabs { get; }

    public Bars Bars { get; }

    public ItemBoxes Items { get; }

    public Controls Controls { get; }

    public Messages Messages { get; }

    public Medals Medals { get; }

    public HeroCards Heroes { get; }

    public Overlays Overlays { get; }

    public Balloons Balloons { get; }

    public Backdrops Backdrops { get; }

    /// <summary>Adds the sprites of every piece to a book.</summary>
    public static void Bake(RecipeBook book)
    {
        Patterns.Bake(book);
        Windows.Bake(book);
        Ribbons.Bake(book);
        Panels.Bake(book);
        Buttons.Bake(book);
        Badges.Bake(book);
        Tabs.Bake(book);
        Bars.Bake(book);
        ItemBoxes.Bake(book);
        Controls.Bake(book);
        Messages.Bake(book);
        Medals.Bake(book);
        HeroCards.Bake(book);
        Overlays.Bake(book);
        Balloons.Bake(book);
        CommandPainter.Bake(book);
    }
}
