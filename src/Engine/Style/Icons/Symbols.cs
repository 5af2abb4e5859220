/*
 * Draws a symbol centred on a point, either as a thing in its own colours or as a command tinted
 * by a style. The command sprites are looked up once, on construction, so Draw only picks a pair
 * of them by size.
 */
using Dravo.Engine.Drawing;
using Material.Icons;

namespace Dravo.Engine.Style;

/// <summary>Draws commands and things at any size.</summary>
public sealed class Symbols(Canvas canvas)
{
    /// <summary>Up to this size the small drawing is used; its outline is thicker.</summary>
    private const float LargestSmall = 24;

    /// <summary>
    /// Draw relies on this order: ink before fill, the small pair at 0 and 1, the large pair at 2
    /// and 3.
    /// </summary>
    private readonly Dictionary<MaterialIconKind, Sprite[]> _commands = CommandPainter.All.ToDictionary(
        kind => kind,
        kind => new[]
        {
            canvas.Find($"command.{kind}.{CommandPainter.Small}.ink"),
            canvas.Find($"command.{kind}.{CommandPainter.Small}"),
            canvas.Find($"command.{kind}.{CommandPainter.Large}.ink"),
            canvas.Find($"command.{kind}.{CommandPainter.Large}"),
        });

    public void Draw(Symbol symbol, float x, float y, float size) => Draw(symbol, x, y, size, SymbolStyle.Cream);

    /// <param name="x">The middle.</param>
    public void Draw(Symbol symbol, float x, float y, float size, SymbolStyle style)
    {
        Box box = Box.Around(x, y, size, size);
        // A thing wins over the command, which is then only the default value; the style is not
        // used.
        if (symbol.Thing != null)
        {
            canvas.Draw(canvas.Find(symbol.Thing), box);
            return;
        }
        if (!_commands.TryGetValue(symbol.Command, out Sprite[]? sprites))
        {
            throw new ContentException($"{symbol.Command} is not baked: add it to CommandPainter.All.");
        }
        // Size 24 still takes the small pair, stretched from 20; anything above takes the large
        // one.
        int first = size <= LargestSmall ? 0 : 2;
        // Ink goes first, so that the fill covers the part of the outline that reaches inside the
        // shape.
        canvas.Draw(sprites[first], box, style.Ink);
        canvas.Draw(sprites[first + 1], box, new Tint(style.High, style.Low));
    }
}
