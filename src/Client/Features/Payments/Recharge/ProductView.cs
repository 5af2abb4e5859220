/*
 * Fills a product's view from its table row: picture, title, gift text, price and marks. Fill does
 * the whole, with NameOf and GiftOf choosing the wording; both can work the names of the contained
 * items into a text through ItemsOf. IsFirst reads the purchase history and is shared with the
 * details page, so both judge a first purchase alike.
 */
namespace Dravo.Client;

/// <summary>How a product for money is shown, in the shop and wherever one pays for it.</summary>
public static class ProductView
{
    private const string AskedItems = "1";

    /// <param name="isDoubled">The gift of the first purchase is given once more just now.</param>
    public static void Fill(SceneObject view, RechargeRow row, bool isDoubled = false)
    {
        view.GetWidget<SpriteWidget>("item_icon")!.SetSpriteName(row.Icon);
        SceneObject title = view.FindAnywhere("title_switch")!;
        // A product without a name is titled by its number of diamonds.
        if (row.Name.Length == 0) title.MutualActivate("money_count")!.GetWidget<Label>("value")!.Text = " X " + WidgetEx.Digits(row.Diamond);
        else title.MutualActivate("name")!.GetComponentInChildren<Label>(includeInactive: true)!.Text = NameOf(row);
        Mark(view, "extra_info", row.Recommend ? "s_btn_recommend" : "");
        view.FindAnywhere("extra_area")!.MutualActivate("gift_money_area")!.GetWidget<Label>("gift_desc")!.Text = GiftOf(row, isDoubled);
        view.FindAnywhere("recharge_value")!.GetWidget<Label>("value")!.Text = RechargeTable.PriceOf(row);
        Mark(view, "gift_plan", row.Mcard != 0 && row.Name.Length > 0 ? "s_recharge_month" : "");
        view.FindAnywhere("bought")!.SetActive(false);
    }

    /// <summary>Writes on one of the marks at the picture, or takes it away.</summary>
    public static void Mark(SceneObject view, string mark, string text)
    {
        SceneObject part = view.FindAnywhere(mark)!;
        part.SetActive(text.Length > 0);
        // The part may just have been switched off, so the label has to be looked for among
        // inactive objects too.
        part.GetComponentInChildren<Label>(includeInactive: true)!.SetTextKey(text);
    }

    /// <summary>The first purchase of a product brings something more.</summary>
    public static bool IsFirst(RechargeRow row) => GlobalManager.main_actor!.GetPropController()!.GetInt($"pay.history.{row.Id}.times") == 0;

    private static string NameOf(RechargeRow row)
    {
        string name = Localization.Get(row.Name);
        return NamesItems(row) ? Localization.Fill(name, LocalizationMgr.Habits.List(ItemsOf(row).Select(static one => Localization.Get(one.Item.Name)))) : name;
    }

    private static string GiftOf(RechargeRow row, bool isDoubled)
    {
        int gift = row.GiftDiamond;
        // Comes before the check of the amount and the history. Otherwise a gift of 60 is named on
        // the first purchase or while doubled, and later the row's own text appears.
        if (row.AlwaysGive == 1) return Localization.Get("s_always_give_as_gift", WidgetEx.Digits(gift));
        if (gift >= 1 && (isDoubled || IsFirst(row))) return Localization.Get("s_give_as_gift", WidgetEx.Digits(gift));
        string text = row.Text.Length > 0 ? Localization.Get(row.Text) : "";
        return NamesItems(row) ? Localization.Fill(text, LocalizationMgr.Habits.List(ItemsOf(row).Select(static one => Describe(one.Item, one.Count)))) : text;
    }

    private static string Describe(ItemRow item, int count)
    {
        string name = Localization.Get(item.Name);
        return (ITEM_TYPE)item.Type is ITEM_TYPE.HERO_MEMORY or ITEM_TYPE.FRAGMENT
            ? $"{Localization.Get("s_hero_fragments", name)} X {count}" : $"[00ff00]{name}[-] X {count}";
    }

    /// <summary>
    /// Both are needed: with another DescType or an empty list the text is shown as it stands.
    /// </summary>
    private static bool NamesItems(RechargeRow row) => row.DescType == AskedItems && row.ItemList.Count > 0;

    /// <summary>
    /// An unknown item is logged and left out while the rest still show. The sequence is read anew
    /// by each caller, so one Fill can log the same item twice.
    /// </summary>
    private static IEnumerable<(ItemRow Item, int Count)> ItemsOf(RechargeRow row)
    {
        foreach (ID_Count one in JsonTree.ToID_CountArray(row.ItemList))
        {
            if (ConfigManager.tables.Row<ItemRow>(one.id) is { } item) yield return (item, one.count);
            else Log.Error("recharge shop config error,id:" + row.Id);
        }
    }
}
