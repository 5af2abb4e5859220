using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Material.Icons;

namespace Dravo.Engine.Ui;

/// <summary>
/// Draws sprites by the names that templates and code use: a picture ("coin", "Button_Battle"), or a command in one
/// colour by the name of its icon ("cog", "arrow-left").
/// </summary>
internal static class SpritePainter
{
    private static readonly Vector2 s_usualSize = new(64, 64);

    private static readonly Dictionary<string, MaterialIconKind?> s_commands = [];

    public static void Draw(StyleKit kit, string name, Box box, SpriteFill fill)
    {
        if (FindCommand(name) is { } command && !kit.Sprites.Exists(name))
        {
            kit.Symbols.Draw(command, box.MidX, box.MidY, MathF.Min(box.Width, box.Height));
            return;
        }
        if (kit.Sprites.Find(name) is not { } sprite) return;
        // Pictures keep their shape; pieces that can stretch fill the box.
        Box place = sprite.IsStretchable ? box : Fit(sprite.Width, sprite.Height, box);
        if (fill.Amount < 1) kit.Canvas.Draw(sprite, place, fill);
        else if (sprite.IsStretchable) kit.Canvas.Stretch(sprite, place);
        else kit.Canvas.Draw(sprite, place);
    }

    /// <summary>The size at which a sprite was drawn; without a drawing board a usual one.</summary>
    public static Vector2 SizeOf(string name) =>
        UiRoot.Current?.Board?.Sprites.Find(name) is { } sprite ? new Vector2(sprite.Width, sprite.Height) : s_usualSize;

    private static MaterialIconKind? FindCommand(string name)
    {
        if (s_commands.TryGetValue(name, out MaterialIconKind? known)) return known;
        // Icons have several names, so the text of a kind may be another one than its list has.
        bool isCommand = CommandPainter.TryFind(name.Replace("-", ""), out MaterialIconKind kind) && CommandPainter.All.Contains(kind);
        return s_commands[name] = isCommand ? kind : null;
    }

    private static Box Fit(float width, float height, Box box)
    {
        float scale = MathF.Min(box.Width / width, box.Height / height);
        return Box.Around(box.MidX, box.MidY, width * scale, height * scale);
    }
}
