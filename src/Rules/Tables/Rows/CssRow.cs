/*
 * Reads a style from its row. Two sorts of columns share the table: string columns named after
 * widgets, and the properties of a style, such as width, padding, font size and colour. Each
 * property asks Tree at the moment it is read, so the key strings are the only link to the data.
 */
namespace Dravo.Rules;

/// <summary>A style of widgets: size, distances, letters.</summary>
[Table("css")]
public sealed class CssRow : TableRow
{
    public string LblStyle => Tree.GetString("lbl_style");
    public string LblDes => Tree.GetString("lbl_des");
    public string LblActorNameFixed => Tree.GetString("lbl_actor_name_fixed");
    public string LblCountdown => Tree.GetString("lbl_countdown");
    public string BtnStyle => Tree.GetString("btn_style");
    public string ViewboxHero => Tree.GetString("viewbox_hero");
    public string ViewboxListStyle => Tree.GetString("viewbox_list_style");
    public string ViewboxList100 => Tree.GetString("viewbox_list_100");
    /// <summary>
    /// A property like the others in spite of its verb; its key "get_viewbox_list_style" differs
    /// from "viewbox_list_style" above.
    /// </summary>
    public string GetViewboxListStyle => Tree.GetString("get_viewbox_list_style");
    public string ItemNeedStyle => Tree.GetString("item_need_style");
    public string MoneyCount => Tree.GetString("money_count");
    public string DiamondCount => Tree.GetString("diamond_count");
    /// <summary>
    /// The key is spelled as here, so both change together or the column is no longer found.
    /// </summary>
    public string ResouceCount => Tree.GetString("resouce_count");
    public string ItemCount => Tree.GetString("item_count");
    /// <summary>
    /// This key begins with a capital letter, unlike the rest.
    /// </summary>
    public string IconValue => Tree.GetString("Icon_value");
    public string ResourceList => Tree.GetString("resource_list");
    public string SacrificePanel => Tree.GetString("sacrifice_panel");
    public int MinWidth => Tree.GetInt("min_width");
    public int MinHeight => Tree.GetInt("min_height");
    /// <summary>
    /// Styles that don't say otherwise are aligned left.
    /// </summary>
    public string Align => Tree.GetString("align", "left");
    public int FontSize => Tree.GetInt("font_size");
    public string Overflow => Tree.GetString("overflow");
    /// <summary>
    /// On unless a row turns it off, whereas AdjustWidget below passes no such fallback.
    /// </summary>
    public bool AutoAdjustSize => Tree.GetBool("auto_adjust_size", true);
    public bool AdjustWidget => Tree.GetBool("adjust_widget");
    public int Padding => Tree.GetInt("padding");
    public int Margin => Tree.GetInt("margin");
    public string TextColor => Tree.GetString("text_color");
    public int MaxWidth => Tree.GetInt("max_width");
    public string Pivot => Tree.GetString("pivot");
}
