/*
 * Shows the player's "res_exchange" offers as cards and lets him buy or lock them. UpdateInfo is
 * the one way to redraw: OnShow, a change of the property and the handlers made by Then all call
 * it. It restarts the countdown, whose end asks for a sync, and fills the cards through FillOffer.
 * Buying and locking first ask for consent, then go to the castle controller with the offer's id.
 */
namespace Dravo.Client;

/// <summary>The Spare Shelf: packages for coins or building materials, each to be had once, renewed four times a day.</summary>
[Screen("MaterialShopUI")]
public sealed class UIMaterialShop : XUI
{
    private const string Offers = "res_exchange";

    public UIMaterialShop()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    private static CastleController Castle => GlobalManager.main_actor!.GetCastleController()!;

    public static void Show() => UIMgr.instance.ShowUI("MaterialShopUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("detailBtn").SetListener(UIMaterialRule.Show);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is null) return;
        // Bound before the first drawing, so a sync asked for below redraws the cards when it
        // changes the offers.
        Player.SetPropertyChangeEventListener(Offers, this, _ => UpdateInfo());
        UpdateInfo();
        // A count that is over before it begins calls nobody.
        if (xWidget<XCountdown>("countdown")!.remainingSeconds <= 0) GlobalManager.main_actor.GetSyncController()?.Sync();
    }

    public void UpdateInfo()
    {
        // The property can change while the screen is hidden; OnShow draws again at the next
        // opening.
        if (!IsActive()) return;
        // Without offers the list is empty and the countdown gets DateTime.MinValue, a time long
        // past, so OnShow asks for a sync.
        JsonTree offers = Player.GetSubJsonTree(Offers) ?? JsonTree.Empty;
        // The look-in brings the new offers.
        xWidget<XCountdown>("countdown")!.StartCountdown(offers.GetTime("next_refresh_time", DateTime.MinValue), () => GlobalManager.main_actor?.GetSyncController()?.Sync());
        JsonTree packages = offers.GetSubJsonTree("package") ?? JsonTree.Empty;
        // Offers are keyed by place from "1"; a place without an offer is left out.
        List<JsonTree> shown = [.. Enumerable.Range(1, packages.Count).Select(place => packages.GetSubJsonTree($"{place}")).OfType<JsonTree>()];
        xWidget<XList>("list")!.Fill(shown, FillOffer);
    }

    private void FillOffer(Widget card, JsonTree offer)
    {
        List<ID_Count> items = JsonTree.ToID_CountArray(offer.GetStringList("items"));
        // The first item alone gives the card its name, picture and count, so an offer must hold
        // at least one. The whole list is used when the rewards are shown.
        ItemRow row = ConfigManager.tables.Row<ItemRow>(items[0].id) ?? new();
        (string resource, int price) = (offer.GetString("need_res.res"), offer.GetInt("need_res.count"));
        (bool isSold, bool isLocked) = (offer.GetBool("buy"), offer.GetBool("lock"));
        card.GetWidget<Label>("name")!.SetItemName(row);
        card.GetWidget<XViewBox>("item")!.SetItem(items[0].id);
        card.GetWidget<Label>("itemCount")!.Text = WidgetEx.Times(items[0].count);
        // Coins have a picture name of their own; any other resource follows the pattern, as
        // "wood" would give "icon_wood".
        card.GetWidget<SpriteWidget>("icon")!.SetSpriteName(resource == "money" ? "Icon_coin" : "icon_" + resource);
        Label value = card.GetWidget<Label>("value")!;
        value.Text = WidgetEx.Times(price);
        // Exactly enough is still white. The colour only informs: the button below depends on
        // whether the offer is sold.
        value.TextColour = XColorTable.NameToColor(Player.GetInt(resource) < price ? "red" : "white");
        card.Object.FindSubObjectRecursive("sold_out")!.SetActive(isSold);
        card.GetWidget<SpriteWidget>("lock_icon")!.SetSpriteName(isLocked ? "icon_lock_3" : "icon_open_lock_3");
        Button lockButton = card.GetWidget<Button>("lock")!, buy = card.GetWidget<Button>("btn")!;
        lockButton.IsInteractable = buy.IsInteractable = !isSold;
        string id = offer.GetString("id");
        lockButton.SetListener(() => AskToLock(id, isLocked));
        // Built with the card from the same values, so the question names the price that the
        // player sees.
        string question = Localization.Get("s_onestore_purchase_tip",
            WidgetEx.Digits(items[0].count), Localization.Get(row.Name), WidgetEx.Digits(price), Goods.NameOf(resource));
        // The request leaves after OK, and the rewards fly when the reply comes, not at the click.
        buy.SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(question, () => Castle.MaterialShopBusinessman(id, Then(() =>
            UIFlowTip.FlowGetRewards(Vector3.Zero, items, "flow_item", null))), null));
    }

    /// <summary>
    /// isLocked is the state when the card was filled, so it picks the question, the opposite
    /// request and the message together. The redraw after the reply binds the new state.
    /// </summary>
    private void AskToLock(string id, bool isLocked) => UIMgr.instance.ShowOKCancelMessageBox(
        isLocked ? "s_cancel_lock_material_sure" : "s_lock_material_sure",
        () =>
        {
            Action<JsonTree> done = Then(() => UIMgr.instance.ShowMessage(isLocked ? "s_unlock_material_goods" : "s_lock_material_goods"));
            if (isLocked) Castle.MaterialShopCancelLock(id, done);
            else Castle.MaterialShopLock(id, done);
        }, null);

    /// <summary>
    /// Wraps a step into a reply handler. The step runs even if the screen is gone by then, since
    /// the purchase or lock has been answered; the redraw needs a living screen.
    /// </summary>
    private Action<JsonTree> Then(Action done) => _ =>
    {
        done();
        if (this.IsAlive()) UpdateInfo();
    };
}
