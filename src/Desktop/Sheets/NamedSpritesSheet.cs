/*
 * Checks sprite names by drawing them: a top row of boxes built from ground, icon and border, then
 * a captioned grid of names. Take collects the names and derives the height from them, and the
 * callback hands the same array to Draw. Both parts look their sprites up through kit.Sprites.
 */
using Dravo.Engine;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;

namespace Dravo.Desktop.Sheets;

/// <summary>Every name of content/style/sprites.json with what it stands for, and icon boxes put together from them.</summary>
public static class NamedSpritesSheet
{
    private const int Columns = 15;
    private const int CellWidth = 84;
    private const int CellHeight = 84;

    /// <summary>
    /// Drawn in the order ground, icon, border, so the border covers the icon's edges. The last row
    /// asks for no_such_icon, to show what the lookup gives for that name. At 100 pixels apart, 12
    /// boxes fit the width of 1280.
    /// </summary>
    private static readonly (string Ground, string Icon, FrameShape Shape, string Border)[] s_boxes =
    [
        ("item_bg1", "sword", FrameShape.Item, "item_frame_white"),
        ("item_bg3", "potion_blue", FrameShape.Item, "item_frame_blue_uncommon"),
        ("item_bg4", "armour", FrameShape.Item, "item_frame_purple"),
        ("fragment_bg", "knight_m", FrameShape.Fragment, "fragment_frame_orange"),
        ("hero_quality_white_1", "shield_maiden_f", FrameShape.Hero, "hero_quality_orange_4"),
        ("hero_quality_white_1", "wizard_m", FrameShape.Hero, "hero_quality_blue_2"),
        ("hero_circle_vb_bg", "elf_archer_f", FrameShape.Circle, "hero_circle_quality_purple_2"),
        ("skill_vb_bg", "rune_fire", FrameShape.Skill, "skill_quality_red"),
        ("sequip_bg", "wand", FrameShape.Soul, "sequip_quality_purple"),
        ("item_bg", "no_such_icon", FrameShape.Item, "item_frame_gray"),
    ];

    [Shot("sprites")]
    public static Sheet Take()
    {
        // The 32 nobility names are generated and follow those read from the file. Concat keeps
        // duplicates, so a name in both would appear twice.
        string[] names = [.. SpriteNames.Read(ContentFolder.At("style", "sprites.json")).All.Concat(Enumerable.Range(0, 32).Select(i => $"nobility_{i}"))];
        int rows = (names.Length + Columns - 1) / Columns;
        return new Sheet(Columns * CellWidth + 20, 130 + rows * CellHeight, kit => Draw(kit, names));
    }

    private static void Draw(StyleKit kit, string[] names)
    {
        for (int i = 0; i < s_boxes.Length; i++)
        {
            Box box = new Box(16 + i * 100, 16, 84, 84);
            kit.Canvas.Draw(kit.Sprites.Find(s_boxes[i].Ground)!, box);
            kit.Canvas.Draw(kit.Sprites.Find(s_boxes[i].Icon, s_boxes[i].Shape)!, box);
            kit.Canvas.Draw(kit.Sprites.Find(s_boxes[i].Border)!, box);
        }
        for (int i = 0; i < names.Length; i++)
        {
            float x = 10 + (i % Columns + 0.5f) * CellWidth;
            float y = 160 + i / Columns * CellHeight;
            Sprite sprite = kit.Sprites.Find(names[i])!;
            if (sprite.IsStretchable)
            {
                // Stretched to 66 wide but at most 44 high, and never above the sprite's own
                // height.
                kit.Canvas.Stretch(sprite, Box.Around(x, y, 66, MathF.Min(44, sprite.Height)));
            }
            else
            {
                // The width is fixed and the height follows the proportions: a 96 by 64 sprite
                // becomes 48 by 32.
                kit.Canvas.Draw(sprite, Box.Around(x, y, 48, 48 * sprite.Height / sprite.Width));
            }
            kit.Canvas.Write(names[i], x, y + 40, TextRole.Small with { Size = 11, Colour = Palette.Muted }, 0.5f, CellWidth - 4);
        }
    }
}
