/*
 * Paints each thing from its layers in three passes: a faded shadow of the outline, the dark
 * outline itself, then the layers with their materials from back to front. Bake only registers the
 * recipes; paths are parsed and materials looked up when a recipe's paint action runs.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Paints items and currencies: layers of material inside one dark outline that all layers share.</summary>
public sealed class ThingPainter(IReadOnlyDictionary<string, ThingLayer[]> things)
{
    /// <summary>The grid of the paths, and the largest size in which things are shown.</summary>
    public const int Grid = 64;

    /// <summary>
    /// A line lies half inside its shape, where the material covers it: 5.2 shows as 2.6 around the
    /// thing, 2.4 as 1.2 between layers.
    /// </summary>
    private const float OuterLine = 5.2f;
    private const float InnerLine = 2.4f;

    private static readonly SKColor s_outline = Colours.Hex(0x1C1024);

    public IEnumerable<string> Names => things.Keys;

    public void Bake(RecipeBook book)
    {
        foreach ((string name, ThingLayer[] layers) in things)
        {
            book.Add(name, Grid, Grid, 4, (pen, _) => Paint(pen, name, layers));
        }
    }

    private static void Paint(Pen pen, string name, ThingLayer[] layers)
    {
        // Mistakes in a path or material show up only during painting, long after the files were
        // read, so the file is named here.
        try
        {
            Paint(pen, layers);
        }
        catch (Exception mistake)
        {
            throw JsonFile.Locate(mistake, ContentFolder.At("icons", $"{name}.json"));
        }
    }

    private static void Paint(Pen pen, ThingLayer[] layers)
    {
        (ThingLayer Layer, SKPath Path)[] shapes = Array.ConvertAll(layers, layer => (layer, pen.Svg(layer.Path)));
        pen.Within(SKMatrix.CreateTranslation(0, 2.2f), () => PaintOutline(pen, shapes, Palette.Shadow.Fade(120)));
        // All outlines must be down before the first material. Drawn layer by layer, the thick
        // line of an upper layer would cut into those below.
        PaintOutline(pen, shapes, s_outline);
        foreach ((ThingLayer layer, SKPath path) in shapes)
        {
            if (!layer.Flat)
            {
                // A layer that is itself a line needs its width added: width 6 gives a stroke of
                // 8.4, which leaves 1.2 on either side.
                pen.Stroke(path, s_outline, InnerLine + layer.Width);
            }
            pen.Paint(path, Materials.Find(layer.Paint), layer.Width);
        }
    }

    private static void PaintOutline(Pen pen, (ThingLayer Layer, SKPath Path)[] shapes, SKColor colour)
    {
        foreach ((ThingLayer layer, SKPath path) in shapes)
        {
            if (!layer.Flat)
            {
                pen.Stroke(path, colour, OuterLine + layer.Width);
            }
        }
    }
}
