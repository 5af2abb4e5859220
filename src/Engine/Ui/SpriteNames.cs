using System.Numerics;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Material.Icons;

namespace Dravo.Engine.Ui;

/// <summary>
/// Draws sprites by the names that templates and code use: a picture of the atlas ("coin", "torvald"),
/// or a command in one colour ("cog", "arrow-left").
/// </summary>
public static class SpriteNames
{
    private const float SizeOfUnknown = 64;

    private static readonly Dictionary<string, MaterialIconKind> s_commands =
        CommandPainter.All.ToDictionary(kind => kind.ToString(), StringComparer.OrdinalIgnoreCase);

    public static void Draw(StyleKit kit, string name, Box box, SpriteFill fill)
    {
        if (kit.Canvas.TryFind(name) is { } sprite)
        {
            // Pictures keep their shape; pieces that can stretch fill the box.
            Box place = sprite.IsStretchable ? box : Fit(sprite.Width, sprite.Height, box);
            if (fill.Amount < 1) kit.Canvas.Draw(sprite, place, fill);
            else if (sprite.IsStretchable) kit.Canvas.Stretch(sprite, place);
            else kit.Canvas.Draw(sprite, place);
        }
        else if (FindCommand(name) is { } command)
        {
            kit.Symbols.Draw(command, box.MidX, box.MidY, MathF.Min(box.Width, box.Height));
        }
        else
        {
            kit.Canvas.Fill(box, Palette.Crimson.Fade(120));
            kit.Canvas.Write(name, box.MidX, box.MidY + 4, TextRole.Badge, 0.5f, box.Width);
        }
    }

    public static MaterialIconKind? FindCommand(string name) =>
        s_commands.TryGetValue(name, out MaterialIconKind kind)
        || (name.Contains('-') && s_commands.TryGetValue(name.Replace("-", ""), out kind)) ? kind : null;

    public static Vector2 SizeOf(string name) => new(SizeOfUnknown, SizeOfUnknown);

    private static Box Fit(float width, float height, Box box)
    {
        float scale = MathF.Min(box.Width / width, box.Height / height);
        return Box.Around(box.MidX, box.MidY, width * scale, height * scale);
    }
}
