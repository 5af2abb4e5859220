/*
 * Fills the list of UIBuyResource with the ways to get the selected resource: the packages the
 * player owns, then a film for diamonds if one can be watched, then the purchase.
 * UpdateResourceList builds the entries, with null standing for film and purchase, and hands each
 * row to ShowPackage, ShowFilm or ShowPurchase. Using a package or watching a film ends in a
 * refresh of the row or of the whole list, for the resource selected at that time.
 */
namespace Dravo.Client;

/// <summary>The ways to more of the chosen resource.</summary>
public sealed partial class UIBuyResource
{
    private const int PurchaseQuality = 7;

    /// <summary>Leads to the purchase for diamonds, or for real money.</summary>
    public static void GetNameShowUI(string name)
    {
        // Diamonds and stamina have screens of their own. The others are passed on as their index
        // in c_resource; a name that is not in it becomes -1, which UIBuyMoney.Show ignores.
        if (name == "diamond") Roads.Open("RechargeShopUI");
        else if (name == "stamina") UIBuyEnergyOrStamina.ShowBuyEnergyOrStaminaUI(name);
        else UIBuyMoney.Show(Array.IndexOf(MainActorController.c_resource, name), false);
    }

    public void UpdateResourceList(string type)
    {
        List<JsonTree?> ways = [.. PackagesOf(type).Where(static id => Items.GetItemCount(id) > 0).Select(static id => ConfigManager.tables.Row<ItemRow>(id))];
        bool hasFilm = HasFilm(type);
        // The last way is always open.
        if (hasFilm) ways.Add(null);
        ways.Add(null);
        // The film stands just before the last entry: two packages, film and purchase make four
        // entries, so film is 2. Without a film, -1 matches no row. The counter at tells the two
        // nulls apart, so Fill has to visit the rows in list order.
        int film = hasFilm ? ways.Count - 2 : -1, at = 0;
        xWidget<XList>("item_list")!.Fill(ways, (row, package) =>
        {
            // A row carries the buttons of all three kinds, so those of the other kinds have to be
            // switched off.
            foreach (string button in (ReadOnlySpan<string>)["allBtn", "useBtn"]) row.Object.FindSubObjectRecursive(button)!.SetActive(package is not null);
            bool isFilm = at++ == film;
            row.Object.FindSubObjectRecursive("buyBtn")!.SetActive(package is null && !isFilm);
            row.Object.FindSubObjectRecursive("watch_video")!.SetActive(isFilm);
            if (isFilm) ShowFilm(row);
            else if (package is null) ShowPurchase(row, type);
            else ShowPackage(row, package, type);
        });
    }

    /// <summary>
    /// Only diamonds have a film; a missing ad controller counts as none to watch.
    /// </summary>
    private static bool HasFilm(string resource) => resource == "diamond" && GlobalManager.main_actor!.GetAdController() is { CanWatch: true };

    private void ShowPackage(Widget row, JsonTree package, string type)
    {
        string id = package.GetString("id");
        row.GetWidget<XViewBox>("vb")!.SetItem(package);
        row.GetWidget<Label>("name")!.SetTextKey(package.GetString("name"));
        row.GetWidget<Label>("desc")!.SetTextKey(package.GetString("desc"));
        ShowCount(row, id);
        row.GetWidget<Button>("useBtn")!.SetListener(() => Items.SaleItem(id, 1, () =>
        {
            // The gain comes from the package's column for this resource: for "wood" it is
            // sale_get_wood.
            UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create(type, package.GetInt("sale_get_" + type)), "flow_item", 1.5f, null);
            FollowUse(row, id);
        }));
        row.GetWidget<Button>("allBtn")!.SetListener(() => UISaleItem.ShowSaleItemUI(package, () => FollowUse(row, id)));
    }

    /// <summary>
    /// Runs after an answer, when the screen may be closed or the row gone. Using the last package
    /// of a kind rebuilds the list so that its row disappears; going from 3 to 2 only rewrites the
    /// count.
    /// </summary>
    private void FollowUse(Widget row, string id)
    {
        if (!this.IsAlive() || !IsActive()) return;
        if (Items.GetItemCount(id) == 0 || !row.IsAlive()) UpdateResourceList(m_curType);
        else ShowCount(row, id);
    }

    private static void ShowCount(Widget row, string id) =>
        row.GetWidget<Label>("count")!.Text = $"{Localization.Get("s_rune_have")} {WidgetEx.Digits(Items.GetItemCount(id))}";

    private void ShowFilm(Widget row)
    {
        AdController films = GlobalManager.main_actor!.GetAdController()!;
        ShowIcon(row, "i-304");
        row.GetWidget<Label>("name")!.SetTextKey("s_watch_video");
        row.GetWidget<Label>("desc")!.SetTextKey("s_watch_video_desc");
        row.GetWidget<Label>("count")!.Text = WidgetEx.Share(films.WatchTimes, films.MaxWatchTimes);
        row.GetWidget<Button>("watch_video")!.SetListener(() => films.PlayPointAd(_ =>
        {
            // The screen may have closed while the film played, and another tab may have been
            // chosen, so the list is rebuilt for m_curType.
            if (!this.IsAlive() || !IsActive()) return;
            UpdateMyResource();
            UpdateResourceList(m_curType);
        }));
    }

    private static void ShowIcon(Widget row, string icon)
    {
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.Clear();
        box.SetIcon(icon);
        box.SetBorder(XViewBox.GetItemQualityBorder(PurchaseQuality));
    }

    private static void ShowPurchase(Widget row, string type)
    {
        ShowIcon(row, type switch { "money" => "icon_money_4", "stamina" => "i-311", "diamond" => "i-304", _ => "icon_" + type });
        row.GetWidget<Label>("name")!.SetTextKey("s_buy_" + type);
        row.GetWidget<Label>("desc")!.SetTextKey($"s_buy_{type}_desc");
        row.GetWidget<Label>("count")!.Text = "";
        row.GetWidget<Button>("buyBtn")!.SetListener(() => GetNameShowUI(type));
    }
}
