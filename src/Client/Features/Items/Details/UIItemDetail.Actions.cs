/*
 * Sets up the buttons of the detail screen for the item shown and runs what they start.
 * update_btns decides between an ordinary sale and a chest of choice, which share one button and
 * one price panel, then offers a use and the way to the item's sources. For a chest, Choose keeps
 * the picked reward in m_choice, AskToOpen checks it and settles the price, and Open sends it to
 * the server.
 */
namespace Dravo.Client;

/// <summary>The buttons of an item.</summary>
public sealed partial class UIItemDetail
{
    /// <summary>
    /// Null while nothing is picked. It outlives a refill of the rewards, where OpenChest marks the
    /// same id again, and Open clears it after success.
    /// </summary>
    private ID_Count? m_choice;

    private string SubType => m_item.SubType;

    private void update_btns()
    {
        Button sell = xButton("SaleBtn")!;
        SceneObject price = xSubObject("Price")!;
        // Being sellable goes first: a special_box that can be sold gets the ordinary sale and no
        // choice.
        bool canSell = m_item.CanSale, isChoice = !canSell && SubType == ItemSubtype.special_box;
        sell.Object.SetActive(canSell || isChoice);
        price.SetActive(canSell || isChoice);
        sell.IsInteractable = m_count > 0;
        if (canSell) OfferSale(sell, price);
        else if (isChoice) update_special_box(sell, price);
        OfferUse(xButton("FuncBtn")!);
        xButton("source").SetListener(() => UIItemOutput.ShowItemOutputUI(m_item));
    }

    private void OfferSale(Button sell, SceneObject price)
    {
        // The arms differ in wording only; each leads to UISaleItem. rand_box is tested before the
        // type, since a consumable box would otherwise get the title of a plain consumable.
        price.GetComponent<XItemPricePanel>()!.SetPrice(m_item);
        (string action, string title) = m_type switch
        {
            _ when SubType == ItemSubtype.rand_box => ("s_use", "s_use_single_random_can_get"),
            ITEM_TYPE.EQUIP when m_item.SaleGetItem.Count > 0 => ("s_btn_decompose", "s_decompose_can_get"),
            ITEM_TYPE.CONSUMABLE when SubType != ItemSubtype.exp => ("s_use", "s_use_single_can_get"),
            _ => ("s_sale", "s_selling_price"),
        };
        sell.SetTextKey(action);
        Text("SinglePriceTitle").SetTextKey(title);
        sell.SetListener(() => UISaleItem.ShowSaleItemUI(m_item));
    }

    private void OfferUse(Button use)
    {
        // Shown first because an earlier item may have hidden it; only the last branch hides it
        // again.
        use.Object.SetActive(true);
        use.IsInteractable = m_count > 0;
        if (m_type == ITEM_TYPE.EQUIP && ItemController.IsCanCompoundByOthers(m_item))
        {
            // Overrides the check of the count above: the way to compounding stays open even when
            // none is held.
            use.IsInteractable = true;
            use.SetTextKey("s_compound");
            use.SetListener(() => Roads.Open("EquipCompoundUI", JsonTree.Create("item", m_item)));
        }
        else if (SubType == ItemSubtype.exp)
        {
            use.SetTextKey("s_use");
            use.SetListener(() => Roads.Open("AddHeroExpUI", JsonTree.Create("item", m_item)));
        }
        else if (SubType == ItemSubtype.exp_card)
        {
            use.SetTextKey("s_use");
            use.SetListener(() => GlobalManager.main_actor!.GetItemController()!.UseActorExpMultiItem(m_item.Id,
                static _ => UIMgr.instance.ShowMessage("s_successful_operation")));
        }
        else
        {
            use.Object.SetActive(false);
        }
    }

    /// <summary>A chest from which one thing of choice can be taken.</summary>
    private void update_special_box(Button open, SceneObject panel)
    {
        // A price of 0 hides the panel, and AskToOpen then opens the chest without a question.
        int price = m_item.SpecialBoxDiamond;
        xSubObject("Chest")!.SetActive(true);
        panel.SetActive(price > 0);
        panel.GetComponent<XItemPricePanel>()!.SetPrice(JsonTree.Create("sale_get_diamond", price));
        Text("SinglePriceTitle").SetTextKey("s_open_chest_consume");
        // Has to follow the title set above: if a choice is kept, Choose writes the name of the
        // reward into that same label.
        OpenChest();
        open.SetTextKey("s_open_reward_box");
        open.SetListener(() => AskToOpen(price));
    }

    private void OpenChest() => Object.GetWidget<XList>("rewards")!.Fill(JsonTree.ToID_CountArray(m_item.SpecialBoxItem), (cell, reward) =>
    {
        XViewBox box = cell.Object.GetComponent<XViewBox>()!;
        box.SetItem(reward.id, reward.count);
        box.SetSelected(false);
        box.SetListener(null, _ => Choose(box, reward));
        if (m_choice?.id == reward.id) Choose(box, reward);
    });

    private void Choose(XViewBox box, ID_Count reward)
    {
        // Clears all cells first, so that just one reward is marked.
        foreach (Widget cell in Object.GetWidget<XList>("rewards")!) cell.Object.GetComponent<XViewBox>()!.SetSelected(false);
        box.SetSelected(true);
        m_choice = reward;
        ItemRow row = ConfigManager.tables.Row<ItemRow>(reward.id)!;
        Text("SinglePriceTitle").SetTextKey(row.Name);
        // The description of the chest makes room for that of the choice.
        Text("Desc").Text = $"{XColorTable.ItemQualityToIBBCode(row.Quality)}{Localization.Get(row.Name)}[-]  {Localization.Get(row.Desc)}"
            + (row.LimitLevel > 1 ? $"  {Localization.Get("s_equip_from_level", row.LimitLevel)}" : "");
    }

    private void AskToOpen(int price)
    {
        // The pattern copies the choice into a local, so the question and the opening concern the
        // same reward even if m_choice changes meanwhile.
        if (m_choice is not { } choice) UIMgr.instance.ShowMessage("s_select_reward");
        else if (price == 0) Open(choice);
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_make_sure_use_diamond_open_chest", price), () =>
        {
            // Checked when the player agrees, not when he is asked, so it counts what he owns at
            // that moment: with 30 diamonds and a price of 50 he gets the message.
            if (Goods.Owned("diamond") < price) UIMgr.instance.ShowMessage("s_no_enough_diamond");
            else Open(choice);
        }, null);
    }

    private void Open(ID_Count choice) =>
        Server.Ask("item/openRewardBox", JsonTree.Create("item_id", m_item.Id, "select_id", choice.id), () =>
        {
            // The next chest has a choice of its own, also for whoever clicks twice.
            m_choice = null;
            // The answer can come after the screen was closed. Then only the refresh is left out;
            // the reward still flies.
            if (this.IsAlive() && IsActive()) UpdateUI();
            // Cloned because the count is written into it next, which would otherwise change the
            // shared table row.
            JsonTree won = ConfigManager.tables.Row<ItemRow>(choice.id)!.Tree.Clone();
            won.SetInt("count", choice.count);
            UIFlowTip.FlowItem(Vector3.Zero, won, "flow_item", "");
        });
}
