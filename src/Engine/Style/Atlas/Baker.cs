/*
 * Turns recipes into one page of pixels and adds a sprite for each to the dictionary of the
 * caller. Bake first finds a place for every recipe, because the height of the page follows from
 * the packing. Only then does it allocate the page, paint in parallel and register the sprites.
 * PixelSize serves the choice of width, the packing and the painting, so all three agree on the
 * size.
 */
using System.Runtime.ExceptionServices;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Packs recipes into a page and paints them on all processor cores.</summary>
public static class Baker
{
    /// <summary>Empty pixels between sprites, so that the first two mipmaps do not mix neighbours.</summary>
    private const int Padding = 4;

    /// <param name="freeRows">Rows below the sprites that stay free, for letters.</param>
    public static Page Bake(
        IReadOnlyCollection<SpriteRecipe> recipes, int pageNumber, float scale, int freeRows, Dictionary<string, Sprite> sprites)
    {
        // A row is as high as its tallest box, so neighbours of similar height waste little.
        SpriteRecipe[] order = recipes.OrderByDescending(recipe => recipe.Height + recipe.Margin * 2).ToArray();
        int width = ChooseWidth(order, scale);
        var packer = new ShelfPacker(width, int.MaxValue);
        (SpriteRecipe Recipe, int X, int Y)[] places = Array.ConvertAll(order, recipe =>
        {
            (int Width, int Height) size = PixelSize(recipe, scale);
            // The result can be ignored: the page is at least as wide as the widest padded box,
            // and the height is practically unlimited.
            packer.TryPlace(size.Width + Padding, size.Height + Padding, out int x, out int y);
            return (recipe, x, y);
        });

        var page = new Page(width, packer.UsedHeight + freeRows, packer.UsedHeight);
        PaintAll(page, places, scale);
        // Runs after the painting, so a recipe that throws leaves the dictionary as it was.
        foreach ((SpriteRecipe recipe, int x, int y) in places)
        {
            (float, float) perPixel = (scale / page.Width, scale / page.Height);
            sprites.Add(recipe.Name, new Sprite(pageNumber, x / (float)page.Width, y / (float)page.Height, perPixel, recipe));
        }
        return page;
    }

    private static void Paint(Page page, SpriteRecipe recipe, int x, int y, float scale)
    {
        (int width, int height) = PixelSize(recipe, scale);
        using SKSurface surface = page.OpenPart(x, y, width, height);
        surface.Canvas.Scale(scale);
        // Comes after Scale and therefore counts in design pixels; the recipe paints from 0, 0 and
        // may reach into the margin.
        surface.Canvas.Translate(recipe.Margin, recipe.Margin);
        using var pen = new Pen(surface.Canvas);
        recipe.Paint(pen, new Box(0, 0, recipe.Width, recipe.Height));
    }

    /// <summary>A mistake in one recipe arrives as itself and not wrapped by the thread that met it.</summary>
    private static void PaintAll(Page page, (SpriteRecipe Recipe, int X, int Y)[] places, float scale)
    {
        try
        {
            // Threads can share the page because the places do not overlap and each surface cuts
            // off what lies outside its own.
            Parallel.ForEach(places, place => Paint(page, place.Recipe, place.X, place.Y, scale));
        }
        catch (AggregateException failures)
        {
            // Keeps the stack trace of the recipe, which a plain throw would replace; further
            // failures are dropped.
            ExceptionDispatchInfo.Throw(failures.InnerExceptions[0]);
        }
    }

    private static (int Width, int Height) PixelSize(SpriteRecipe recipe, float scale)
    {
        float margins = recipe.Margin * 2;
        // Rounds up so that no started pixel is lost: 10 wide with margin 1 at scale 1.2 gives
        // 14.4, thus 15.
        return ((int)MathF.Ceiling((recipe.Width + margins) * scale), (int)MathF.Ceiling((recipe.Height + margins) * scale));
    }

    /// <summary>Makes the page about square.</summary>
    private static int ChooseWidth(SpriteRecipe[] recipes, float scale)
    {
        const int step = 64;
        double area = 0;
        int widest = 0;
        foreach (SpriteRecipe recipe in recipes)
        {
            (int width, int height) = PixelSize(recipe, scale);
            area += (width + Padding) * (double)(height + Padding);
            widest = Math.Max(widest, width + Padding);
        }
        int side = Math.Max(widest, (int)Math.Sqrt(area));
        // Rounds up to a multiple of 64: 1000 becomes 1024, and 1024 stays.
        return (side + step - 1) / step * step;
    }
}
