using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The ways to more of the chosen resource.</summary>
public sealed partial class UIBuyResource
{
    private const int PurchaseQuality = 7;

    /// <summary>Leads to the purchase for diamonds, or for real money.</summary>
    public static void GetNameShowUI(string name)
    {
        if (name == "diamond") Roads.Open("RechargeShopUI");
        else if (name == "stamina") UIBuyEnergyOrStamina.ShowBuyEnergyOrStaminaUI(name);
        else UIBuyMoney.Show(Array.IndexOf(MainActorController.c_resource, name), false);
    }

    public void UpdateResourceList(string type)
    {
        List<JsonTree?> ways = [.. PackagesOf(type).Where(static id => Items.GetItemCount(id) > 0).Select(static id => ConfigManager.GetConfig("item", id))];
        // The last way is always open.
        ways.Add(null);
        xWidget<XList>("item_list")!.Fill(ways, (row, package) =>
        {
            foreach (string button in (ReadOnlySpan<string>)["allBtn", "useBtn"]) row.Object.FindSubObjectRecursive(button)!.SetActive(package is not null);
            row.Object.FindSubObjectRecursive("buyBtn")!.SetActive(package is null);
            if (package is null) ShowPurchase(row, type);
            else ShowPackage(row, package, type);
        });
    }

    private void ShowPackage(Widget row, JsonTree package, string type)
    {
        string id = package.GetString("id");
        row.GetWidget<XViewBox>("vb")!.SetItem(package);
        row.GetWidget<Label>("name")!.SetTextKey(package.GetString("name"));
        row.GetWidget<Label>("desc")!.SetTextKey(package.GetString("desc"));
        ShowCount(row, id);
        row.GetWidget<Button>("useBtn")!.SetListener(() => Items.SaleItem(id, 1, () =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create(type, package.GetInt("sale_get_" + type)), "flow_item", 1.5f, null);
            FollowUse(row, id);
        }));
        row.GetWidget<Button>("allBtn")!.SetListener(() => UISaleItem.ShowSaleItemUI(package, () => FollowUse(row, id)));
    }

    private void FollowUse(Widget row, string id)
    {
        if (!this.IsAlive() || !IsActive()) return;
        if (Items.GetItemCount(id) == 0 || !row.IsAlive()) UpdateResourceList(m_curType);
        else ShowCount(row, id);
    }

    private static void ShowCount(Widget row, string id) =>
        row.GetWidget<Label>("count")!.Text = $"{Localization.Get("s_rune_have")} {WidgetEx.Digits(Items.GetItemCount(id))}";

    private static void ShowPurchase(Widget row, string type)
    {
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.Clear();
        box.SetIcon(type switch { "money" => "icon_money_4", "stamina" => "i-311", "diamond" => "i-304", _ => "icon_" + type });
        box.SetBorder(XViewBox.GetItemQualityBorder(PurchaseQuality));
        row.GetWidget<Label>("name")!.SetTextKey("s_buy_" + type);
        row.GetWidget<Label>("desc")!.SetTextKey($"s_buy_{type}_desc");
        row.GetWidget<Label>("count")!.Text = "";
        row.GetWidget<Button>("buyBtn")!.SetListener(() => GetNameShowUI(type));
    }
}
