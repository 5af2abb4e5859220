/*
 * Adds icon boxes and lists of them to a layout; the calls return the layout itself, so they can
 * be chained. Single boxes go through AddBox, which gets a box of one shared style from AddStyled
 * and then runs the caller's fill on it. Item lists end in the private AddItemList overload, apart
 * from AddGetItemList, which fills another widget type. Where AddStyled returns null, filling is
 * skipped and the chain goes on.
 */
namespace Dravo.Client;

/// <summary>Icon boxes and lists of them.</summary>
public sealed partial class XLayout
{
    private const string BoxStyle = "viewbox_hero";

    public XLayout AddHero(JsonTree hero) => AddBox(box => box.SetHero(hero));

    public XLayout AddItem(string itemID, bool showCount) => AddBox(box =>
    {
        box.showCount = showCount;
        box.SetItem(itemID);
    });

    public XLayout AddHeroIcon(string heroID) => AddBox(box => box.SetHeroIcon(heroID));

    public XLayout AddSkill(JsonTree skill) => AddBox(box => box.SetSkill(skill));

    public XLayout AddSkillIcon(string skillID) => AddBox(box => box.SetSkillIcon(skillID));

    /// <summary>
    /// The list goes out unfilled, for the caller to fill, and is null if AddStyled returned none.
    /// </summary>
    public XLayout AddViewboxList(string widget_style, out XViewboxList? list)
    {
        list = AddStyled<XViewboxList>(widget_style);
        return this;
    }

    public XLayout AddGetViewboxList(string widget_style, out XGetViewBoxList? list)
    {
        list = AddStyled<XGetViewBoxList>(widget_style);
        return this;
    }

    public XLayout AddItemList(List<ID_Count> item_list, int columns) => AddItemList(item_list, "viewbox_list_style", columns);

    /// <summary>
    /// Bare ids become pairs of id and count first, so both kinds of list share one path.
    /// </summary>
    public XLayout AddItemList(List<string> item_list, int columns) => AddItemList(JsonTree.ToID_CountArray(item_list), columns);

    public XLayout AddItemList(List<string> item_list, string widget_style, int columns) =>
        AddItemList(JsonTree.ToID_CountArray(item_list), widget_style, columns);

    public XLayout AddEnchantList(List<ID_Count> item_list, int columns) => AddItemList(item_list, "viewbox_list_100", columns);

    public XLayout AddGetItemList(List<ID_Count> item_list)
    {
        AddStyled<XGetViewBoxList>("get_viewbox_list_style")?.SetItemList(item_list);
        return this;
    }

    private XLayout AddItemList(List<ID_Count> item_list, string widget_style, int columns)
    {
        AddStyled<XViewboxList>(widget_style)?.SetItemList(item_list, true, columns);
        return this;
    }

    private XLayout AddBox(Action<XViewBox> fill)
    {
        if (AddStyled<XViewBox>(BoxStyle) is { } box) fill(box);
        return this;
    }
}
