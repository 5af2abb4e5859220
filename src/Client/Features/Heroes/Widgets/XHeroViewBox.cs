/*
 * Draws a hero icon from a table row on parts that are looked up by name at each access. SetHero
 * and SetIcon switch the coloured icon on, so SetIconGray must come after them; it also copies the
 * sprite they set.
 */
namespace Dravo.Client;

/// <summary>A bare hero icon with level and frame.</summary>
public sealed class XHeroViewBox : XUIBehaviour
{
    private ObjectRow? m_hero;

    public SceneObject? icon_gray => xSubObject("icon_gray");

    public SceneObject? icon => xSubObject("Icon");

    public SceneObject? lbl_level => xSubObject("level");

    public SceneObject? border => xSubObject("Border");

    /// <summary>
    /// An unknown id becomes an empty row, so the other overload gets no null from here.
    /// </summary>
    public void SetHero(string heroID) => SetHero(ConfigManager.tables.Row<ObjectRow>(heroID) ?? new());

    public void SetHero(ObjectRow heroProp)
    {
        m_hero = heroProp;
        SetIcon(m_hero.Icon);
        lbl_level!.SetActive(true);
        lbl_level!.GetComponent<Label>()!.Text = WidgetEx.Level(m_hero.Level);
        border!.SetActive(true);
        border!.GetComponent<SpriteWidget>()!.SetSpriteName(XViewBox.GetHeroQualityBorder(MemoryController.GetQualitySN(m_hero.Tree)));
    }

    public void SetIcon(string spriteName)
    {
        icon!.SetActive(true);
        icon!.GetComponent<SpriteWidget>()!.SetSpriteName(spriteName);
    }

    /// <summary>The grey picture is the same sprite, drawn without colour.</summary>
    public void SetIconGray(bool b)
    {
        if (icon_gray is { } gray)
        {
            gray.SetActive(b);
            if (b) gray.GetComponent<SpriteWidget>()!.SetSpriteName(icon!.GetComponent<SpriteWidget>()!.Sprite);
        }
        // A layout without a grey part keeps its coloured icon even when grey is asked for, as
        // otherwise no picture would be left.
        icon!.SetActive(!b || icon_gray is null);
    }

    public void Clear()
    {
        foreach (SceneObject? part in (SceneObject?[])[lbl_level, border, icon, icon_gray]) part?.SetActive(false);
    }
}
