/*
 * Sets the pictures of sprites and buttons by name, with a fallback for pictures that depend on
 * the language.
 */
namespace Dravo.Client;

public static partial class WidgetEx
{
    public static void SetSpriteName(this SpriteWidget sprite, string? name) => sprite.Sprite = name ?? "";

    public static void SetSpriteNameAndAdjust(this SpriteWidget sprite, string name)
    {
        // The name goes first, since the resize follows the sprite that is set.
        sprite.SetSpriteName(name);
        sprite.ResizeToSprite();
    }

    public static void SetButtonSpriteName(this Button button, string name) => button.NormalSprite = name;

    /// <summary>Falls back to the English picture when the player's language has none.</summary>
    public static void SetLangSprite(this SpriteWidget sprite, string name)
    {
        // With language "de" and default "en", a missing "title_de" becomes "title_" and then
        // "title_en"; that name is not checked again.
        if (!XStyleMgr.CheckSpriteName(name)) name = name.Replace(LocalizationMgr.language, "") + LocalizationMgr.DEFAULT_LANGUAGE;
        sprite.SetSpriteName(name);
    }
}
