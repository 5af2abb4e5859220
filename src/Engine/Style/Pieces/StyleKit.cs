/*
 * Builds the pieces of the interface around one shared canvas and keeps them, so that callers
 * reach each through the kit. Work has two stages: the static Bake collects recipes in a book
 * under fixed names, and the constructors of pieces such as Tabs and Windows ask the canvas for
 * sprites by those names. A name changed in one stage must therefore change in the other.
 */
using Dravo.Engine.Drawing;

namespace Dravo.Engine.Style;

/// <summary>All pieces of the interface, ready to draw. Begin here.</summary>
public sealed class StyleKit
{
    public StyleKit(Canvas canvas, Sprites sprites)
    {
        Canvas = canvas;
        Sprites = sprites;
        // Made before Buttons and Controls, which take this same instance; Bars likewise has to
        // exist before Controls.
        Symbols = new Symbols(canvas);
        Windows = new Windows(canvas);
        Ribbons = new Ribbons(canvas);
        Panels = new Panels(canvas);
        Buttons = new Buttons(canvas, Symbols);
        Badges = new Badges(canvas);
        Tabs = new Tabs(canvas);
        Bars = new Bars(canvas);
        Controls = new Controls(canvas, Symbols, Bars);
        Messages = new Messages(canvas);
        Medals = new Medals(canvas);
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

    public Controls Controls { get; }

    public Messages Messages { get; }

    public Medals Medals { get; }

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
        Controls.Bake(book);
        Messages.Bake(book);
        Medals.Bake(book);
        HeroPictures.Bake(book);
        CommandPainter.Bake(book);
    }
}
