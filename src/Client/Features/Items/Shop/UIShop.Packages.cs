/*
 * Draws the VIP packages of the shop screen and sells them. UpdateVIPShop reads the player's
 * "vip_shop.package" tree and fills one card per package through FillPackage. A purchase goes to
 * the castle controller, and its reply shows the rewards and calls UpdateVIPShop again, so times
 * and buttons are read afresh.
 */
namespace Dravo.Client;

/// <summary>Packages for diamonds, one for each of the first VIP ranks.</summary>
public sealed partial class UIShop
{
    private const int Pictures = 6;

    private void UpdateVIPShop()
    {
        ShowHours(ConfigManager.misc.VipShopRefreshTime);
        JsonTree packages = Player.GetSubJsonTree("vip_shop.package") ?? JsonTree.Empty;
        // Packages are keyed "1", "2", "3" and so on; counting up keeps that order whatever the
        // order of the tree, and a number without a package is dropped.
        List<JsonTree> shown = [.. Enumerable.Range(1, packages.Count).Select(number => packages.GetSubJsonTree($"{number}")).OfType<JsonTree>()];
        xWidget<XList>("vipList")!.Fill(shown, FillPackage);
    }

    private void FillPackage(Widget card, JsonTree package)
    {
        int price = package.GetInt("need_diamond"), rank = package.GetInt("need_vip_level");
        int left = package.GetInt("max_times") - package.GetInt("times");
        int reduced = Prices.Discounted(price, package.GetFloat("discount"));
        Label before = card.GetWidget<Label>("OldPrice")!;
        before.Text = Localization.Get("s_chat_portable", Localization.Get("s_original_price"), WidgetEx.Digits(price));
        // The old price appears only when the discount really lowers it.
        before.Object.SetActive(reduced < price);
        card.GetWidget<Label>("NewPrice")!.SetPrice("diamond", reduced, Localization.Get("s_chat_portable", Localization.Get("s_cur_price"), WidgetEx.Digits(reduced)));
        card.GetWidget<Label>("VipTip")!.Text = $"{Localization.Get(package.GetString("name"))}    {Localization.Get("s_vip_privilege_gift")}";
        card.GetWidget<Label>("buyCondition")!.Text = Localization.Get("s_vip_buy", rank);
        card.GetWidget<Label>("buyTimes")!.Text = $"{Localization.Get("s_buy_times")}{left}/{package.GetInt("max_times")}";
        // Types 1 to 6 choose gift_1 to gift_6; with another type the card keeps the picture it
        // has.
        if (package.GetInt("type") is >= 1 and <= Pictures and var picture) card.GetWidget<SpriteWidget>("icon")!.SetSpriteName($"gift_{picture}");
        List<ID_Count> items = JsonTree.ToID_CountArray(package.GetStringList("items"));
        card.GetWidget<XList>("RewardList")!.Fill(items, static (cell, item) => cell.Object.GetComponent<XViewBox>()!.SetItem(item.id, item.count));
        Button buy = card.GetWidget<Button>("buyBtn")!;
        // With max_times 3 and times 3, left is 0 and the button is dead at any rank.
        buy.IsInteractable = left > 0 && Player.GetInt("vip_level") >= rank;
        buy.SetListener(() => GlobalManager.main_actor!.GetCastleController()!.VipStore(package.GetString("id"), _ =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, items, "flow_item_2", null);
            // The reply may come after the screen is closed or hidden, when there are no cards to
            // redraw.
            if (this.IsAlive() && IsActive()) UpdateVIPShop();
        }));
    }
}
