/*
 * Adds hero, item and skill boxes and whole item lists to a layout. Single boxes go through
 * AddBox, which creates the widget and hands it to a fill action; item lists with columns go
 * through the private AddItemList, after string lists have been turned into ID_Count. The methods
 * return the same layout, so calls can be chained.
 */
namespace Dravo.Client;

/// <summary>Icon boxes and lists of them.</summary>
public static partial class XLayoutEx
{
    private const string BoxStyle = "viewbox_hero";

    public static XLayout AddHero(this XLayout l, HeroRecord hero) => l.AddBox(box => box.SetHero(hero));

    /// <summary>
    /// The box gets only the id here, no count; showCount is set before the item is.
    /// </summary>
    public static XLayout AddItem(this XLayout l, string itemID, bool showCount) => l.AddBox(box =>
    {
        box.showCount = showCount;
        box.SetItem(itemID);
    });

    public static XLayout AddHeroIcon(this XLayout l, string heroID) => l.AddBox(box => box.SetHeroIcon(heroID));

    public static XLayout AddSkill(this XLayout l, SkillRecord skill) => l.AddBox(box => box.SetSkill(skill));

    public static XLayout AddSkillIcon(this XLayout l, string skillID) => l.AddBox(box => box.SetSkillIcon(skillID));

    /// <summary>
    /// The list comes back unfilled for the caller to fill, and is null if the style yields no such
    /// widget.
    /// </summary>
    public static XLayout AddViewboxList(this XLayout l, string widget_style, out XViewboxList? list)
    {
        list = l.AddStyled<XViewboxList>(widget_style);
        return l;
    }

    public static XLayout AddGetViewboxList(this XLayout l, string widget_style, out XGetViewBoxList? list)
    {
        list = l.AddStyled<XGetViewBoxList>(widget_style);
        return l;
    }

    public static XLayout AddItemList(this XLayout l, List<ID_Count> item_list, int columns) => l.AddItemList(item_list, "viewbox_list_style", columns);

    /// <summary>
    /// The strings alternate id and count, as ToID_CountArray expects.
    /// </summary>
    public static XLayout AddItemList(this XLayout l, List<string> item_list, int columns) => l.AddItemList(JsonTree.ToID_CountArray(item_list), columns);

    public static XLayout AddItemList(this XLayout l, List<string> item_list, string widget_style, int columns) =>
        l.AddItemList(JsonTree.ToID_CountArray(item_list), widget_style, columns);

    public static XLayout AddEnchantList(this XLayout l, List<ID_Count> item_list, int columns) => l.AddItemList(item_list, "viewbox_list_100", columns);

    public static XLayout AddGetItemList(this XLayout l, List<ID_Count> item_list)
    {
        l.AddStyled<XGetViewBoxList>("get_viewbox_list_style")?.SetItemList(item_list);
        return l;
    }

    /// <summary>
    /// Resizes the list to the items, so no cleared elements are left over. A style that yields no
    /// widget adds nothing and raises no error.
    /// </summary>
    private static XLayout AddItemList(this XLayout l, List<ID_Count> item_list, string widget_style, int columns)
    {
        l.AddStyled<XViewboxList>(widget_style)?.SetItemList(item_list, true, columns);
        return l;
    }

    /// <summary>
    /// The fill action runs only if the widget was made, so callers needn't check for null.
    /// </summary>
    private static XLayout AddBox(this XLayout l, Action<XViewBox> fill)
    {
        if (l.AddStyled<XViewBox>(BoxStyle) is { } box) fill(box);
        return l;
    }
}
