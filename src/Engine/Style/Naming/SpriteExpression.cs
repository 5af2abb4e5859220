/*
 * Turns a colon-separated expression into a recipe whose Paint runs later, when the picture is
 * drawn. Read picks a form by its first word and number of parts; Draw makes a new recipe for
 * emblems, while Change wraps the recipe of a sprite the atlas already has. Sprites.Resolve calls
 * it after the atlas does not know the name, then adds the result under the whole expression.
 */
using System.Globalization;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// Sprites that are made of others:
/// "command:Lock" or "command:CheckBold:8FE388" is a command in cream or in a colour, "orb:Water:2E86E8" one on a round stone,
/// "sign:Sword:F7A04B" one on the ground of a skill, "grey:NAME" has lost its colours, "pair:NAME:SMALL" has a smaller picture in front,
/// "stamp:NAME:SMALL" a little one in the upper corner, "badge:NAME:7" carries a number, "crest:12" is the coat of arms of a rank.
/// </summary>
public static class SpriteExpression
{
    /// <summary>
    /// PaintCrest draws in fixed coordinates around 24, 22 and commands get this number instead of
    /// the box, so both depend on 48.
    /// </summary>
    private const int Size = 48;
    private const int LargeSize = 96;

    /// <returns>Null if the words make no sprite.</returns>
    public static SpriteRecipe? Read(string words, SpriteAtlas atlas)
    {
        // A form whose guard fails ends in null, as does a plain name without a colon. Inner names
        // go straight to the atlas, not through the table of SpriteNames.
        return words.Split(':') switch
        {
            ["command", string kind] when TryFindCommand(kind, out MaterialIconKind command) =>
                Draw(words, (pen, _) => CommandPainter.Paint(pen, command, Size, SymbolStyle.Cream)),
            ["command", string kind, string hue] when TryFindCommand(kind, out MaterialIconKind command) =>
                Draw(words, (pen, _) => CommandPainter.Paint(pen, command, Size, SymbolStyle.Of(ReadHue(hue)))),
            ["orb", string kind, string hue] when TryFindCommand(kind, out MaterialIconKind command) =>
                Draw(words, (pen, box) => Emblems.PaintOrb(pen, box, command, ReadHue(hue))),
            ["sign", string kind, string hue] when TryFindCommand(kind, out MaterialIconKind command) =>
                new SpriteRecipe(words, LargeSize, LargeSize, (pen, box) => Emblems.PaintSign(pen, box, command, ReadHue(hue))),
            ["crest", string rank] when int.TryParse(rank, CultureInfo.InvariantCulture, out int value) =>
                Draw(words, (pen, box) => Emblems.PaintCrest(pen, box, value)),
            ["grey", string name] when atlas.TryFind(name) is { } sprite => Change(words, sprite, PaintGrey),
            ["pair", string name, string small] when atlas.TryFind(name) is { } sprite && atlas.TryFind(small) is { } other =>
                Change(words, sprite, (pen, box, recipe) => PaintPair(pen, box, recipe, other.Recipe, 0.6f, isAbove: false)),
            ["stamp", string name, string small] when atlas.TryFind(name) is { } sprite && atlas.TryFind(small) is { } other =>
                Change(words, sprite, (pen, box, recipe) => PaintPair(pen, box, recipe, other.Recipe, 0.4f, isAbove: true)),
            ["badge", string name, string number] when atlas.TryFind(name) is { } sprite =>
                Change(words, sprite, (pen, box, recipe) => PaintBadge(pen, box, recipe, number)),
            _ => null,
        };
    }

    private static bool TryFindCommand(string name, out MaterialIconKind command) => CommandPainter.TryFind(name, out command);

    /// <summary>
    /// Takes bare hex digits such as 2E86E8, without "0x" or "#". The painting lambdas call it, so
    /// a malformed hue throws while painting and does not make Read return null.
    /// </summary>
    private static SKColor ReadHue(string hue) => Colours.Hex(uint.Parse(hue, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture));

    private static SpriteRecipe Draw(string name, Action<Pen, Box> paint) => new(name, Size, Size, paint) { Margin = 5 };

    private static SpriteRecipe Change(string name, Sprite sprite, Action<Pen, Box, SpriteRecipe> paint)
    {
        // The copy keeps the size and other settings of the sprite. Its Paint must call
        // sprite.Recipe, the unchanged one; calling the copy would recurse without end.
        return sprite.Recipe with { Name = name, Paint = (pen, box) => paint(pen, box, sprite.Recipe) };
    }

    private static void PaintGrey(Pen pen, Box box, SpriteRecipe recipe)
    {
        using SKColorFilter filter = SKColorFilter.CreateColorMatrix(
        [
            0.27f, 0.53f, 0.10f, 0, 0,
            0.28f, 0.55f, 0.10f, 0, 0,
            0.32f, 0.63f, 0.12f, 0, 0,
            0, 0, 0, 1, 0,
        ]);
        using SKPaint paint = new SKPaint { ColorFilter = filter };
        // The layer gathers the whole picture first, and the filter works once at Restore, on the
        // blended result. The rows sum to 0.90, 0.93 and 1.07, so greys turn slightly blue; alpha
        // stays.
        pen.Canvas.SaveLayer(paint);
        recipe.Paint(pen, box);
        pen.Canvas.Restore();
    }

    private static void PaintPair(Pen pen, Box box, SpriteRecipe recipe, SpriteRecipe small, float share, bool isAbove)
    {
        recipe.Paint(pen, box);
        // With a box 48 wide, a share of 0.6 and a small picture 96 wide, the scale is 28.8 / 96 =
        // 0.3 and the left edge lies at 19.2. Width sets both directions, so a square picture
        // meets the corner exactly.
        float scale = box.Width * share / small.Width;
        SKMatrix place = SKMatrix.CreateScaleTranslation(scale, scale, box.Right - box.Width * share, isAbove ? box.Y : box.Bottom - box.Height * share);
        pen.Within(place, () => small.Paint(pen, new Box(0, 0, small.Width, small.Height)));
    }

    private static void PaintBadge(Pen pen, Box box, SpriteRecipe recipe, string number)
    {
        recipe.Paint(pen, box);
        // A box of 48 gives a radius of 9.6. The discs go from largest to smallest, each leaving a
        // rim of the one before; the ink reaches 1.5 past the box.
        float radius = box.Width * 0.2f;
        (float x, float y) = (box.Right - radius, box.Bottom - radius);
        pen.Fill(pen.Circle(x, y, radius + 1.5f), Palette.Ink);
        pen.Brass(pen.Circle(x, y, radius));
        pen.Fill(pen.Circle(x, y, radius - 2), Colours.Hex(0x3A4A86), Colours.Hex(0x18204A));
        // One character gets size 12 at that radius, longer texts 9.6.
        pen.Write(number, x, y, radius * (number.Length > 1 ? 1f : 1.25f), Palette.Cream);
    }
}
