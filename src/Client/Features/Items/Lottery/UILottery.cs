/*
 * Draws the page with the three kinds of invitation and sends the player's clicks to
 * LotteryController.StartLottery. OnShow gets the controllers and calls UpdateUI, which redraws
 * the three panels; a change of diamonds, a reply to a draw or the end of a countdown redraws them
 * again, wholly or in part. Each panel goes through Describe first, which sets the texts and the
 * paid clicks, and the stamp and diamond panels then go through ShowFree, which replaces the
 * single draw's click while it is free.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>The page of invitations: by post for stamps, express for diamonds, and one for the guest of the week.</summary>
[Screen("LotteryUI")]
public sealed class UILottery : XUI
{
    private LotteryController? m_lotteryCtrl;
    private ItemController m_itemCtrl = null!;
    private MainActorController m_actorCtrl = null!;

    public UILottery()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Without an actor the controllers stay unset, so nothing may be drawn.
        if (GlobalManager.main_actor is not { } actor) return;
        m_lotteryCtrl = actor.GetLotteryController()!;
        m_itemCtrl = actor.GetItemController()!;
        m_actorCtrl = actor.GetMainActorController()!;
        UpdateUI();
        actor.GetPropController()!.SetPropertyChangeEventListener("diamond", this, _ =>
        {
            if (IsActive()) UpdateUI();
        });
    }

    /// <summary>
    /// LotteryController calls this by name after each reply to a draw, also when the guest has
    /// changed and nothing was drawn. It needs the controllers from OnShow.
    /// </summary>
    [Message]
    public void UpdateUI()
    {
        SceneObject page = xSubObject("page_god")!;
        UpdateMoneyLottery(page);
        UpdateDiamondLottery(page);
        UpdateShenshiLottery(LotteryController.Special);
    }

    private void UpdateMoneyLottery(SceneObject page)
    {
        SceneObject panel = page.Find("lottery_money")!;
        LotteryRow row = Describe(panel, LotteryController.Common);
        int stamps = m_itemCtrl.GetItemCount(row.NeedItem);
        xLabel("stamp_count")!.SetInt(stamps);
        ShowTickets(panel.GetWidget<Label>("lbl_money_count_once")!, stamps, LotteryController.PriceOf(row, false));
        ShowTickets(panel.GetWidget<Label>("lbl_money_count_ten")!, stamps, LotteryController.PriceOf(row, true));
        bool isFree = m_lotteryCtrl!.IsCommonFree;
        // A free draw overwrites the stamp price just set: a need of 0 is written as a plain 0 in
        // white.
        if (isFree) ShowTickets(panel.GetWidget<Label>("lbl_money_count_once")!, 0, 0);
        // A countdown is only worth showing while free draws are left today or later; with none
        // left, the area shows the count of 0 instead.
        ShowFree(panel, LotteryController.Common, isFree, m_lotteryCtrl.commonLotteryFreeTimes > 0, () => UpdateMoneyLottery(page));
        panel.GetWidget<Label>("no_cd")!.Text = Localization.Get("s_lottery_free_left", m_lotteryCtrl.commonLotteryFreeTimes);
    }

    private void UpdateDiamondLottery(SceneObject page)
    {
        SceneObject panel = page.Find("lottery_diamond")!;
        LotteryRow row = Describe(panel, LotteryController.Diamond);
        float discount = GlobalManager.main_actor!.GetPropController()!.GetFloat(Invitations.DiscountPath, 1);
        bool isFree = !m_lotteryCtrl!.IsDiamondLotteryInCD();
        ShowPrice(panel, "once", isFree ? 0 : row.NeedCurrency, false);
        // The discount applies to ten in a row only, so the single price is never marked as
        // reduced.
        ShowPrice(panel, "ten", LotteryController.PriceOf(row, true), discount < 1);
        SceneObject tip = panel.FindSubObjectRecursive("lottery_tip")!;
        tip.SetActive(true);
        // A discount takes the place of the hint about the sure draw. That number runs from the
        // base value down to 1: with a base of 10, 9 draws made leave 1, so the next is sure, and
        // after the tenth it is 10 again.
        tip.GetComponent<Label>()!.Text = discount < 1
            ? Localization.Get("s_diamond_lottery_discount_tip", LocalizationMgr.Habits.Percent(discount, "0.00"))
            : m_lotteryCtrl.diamondSLotteryCanGetNum == 1 ? Localization.Get("s_lottery_sure_next")
            : Localization.Get("s_lottery_sure_in", m_lotteryCtrl.diamondSLotteryCanGetNum);
        ShowFree(panel, LotteryController.Diamond, isFree, true, () => UpdateDiamondLottery(page));
    }

    /// <summary>The guest has a panel of his own; he changes every week.</summary>
    public void UpdateShenshiLottery(string id)
    {
        SceneObject panel = xSubObject("page_god")!.Find("lottery_shenshi")!;
        LotteryRow row = ConfigManager.tables.Row<LotteryRow>(id) ?? new();
        // Two levels count here: below ShowVipLevel the panel is hidden, and below VipLevel it is
        // seen but its buttons are locked.
        panel.SetActive(m_actorCtrl.vip_level >= row.ShowVipLevel);
        if (!panel.ActiveSelf) return;
        string guest = m_lotteryCtrl!.specilLotteryHeroID;
        // The guest's id is kept in both click handlers and sent with the draw, so the server can
        // refuse if someone else has taken his place since the panel was drawn.
        Describe(panel, id, guest);
        ObjectRow hero = ConfigManager.tables.Row<ObjectRow>(guest) ?? new();
        string model = hero.ResPath;
        panel.FindSubObjectRecursive("model")!.SetActive(model.Length > 0);
        if (model.Length > 0) panel.GetWidget<XModelPreviewer>("model")!.PreviewModel(model, 0.8f, "");
        panel.GetWidget<XStarLevel>("StarList")!.SetStarLevel(hero.Star);
        panel.GetWidget<Label>("heroName")!.SetTextKey(hero.Name2);
        ShowPrice(panel, "once", row.NeedCurrency, false);
        ShowPrice(panel, "ten", LotteryController.PriceOf(row, true), false);
        ShowWhetherOpen(panel, row.VipLevel);
    }

    private void ShowWhetherOpen(SceneObject panel, int rank)
    {
        string slogan = GlobalManager.main_actor!.GetPropController()!.GetString("slogan.d_lottery_get_sc");
        bool isOpen = m_actorCtrl.vip_level >= rank;
        SceneObject tip = panel.FindSubObjectRecursive("tip")!;
        tip.SetActive(isOpen && slogan.Length > 0);
        tip.SetTipListener(static isShown =>
        {
            if (isShown) UITip.ShowTextTip(Localization.Get("s_act_tip"));
            else UITip.Close();
        });
        // While locked, the line names the level needed. Once open it shows the slogan, and
        // without a slogan it is hidden along with the tip.
        panel.FindSubObjectRecursive("open_tip")!.SetActive(!isOpen || slogan.Length > 0);
        panel.GetWidget<Label>("open_tip")!.Text = isOpen ? Localization.Get(slogan) : Localization.Get("s_shenshi_lottery_open_tip", rank);
        foreach (string button in (ReadOnlySpan<string>)["buy", "buy_ten"]) panel.GetWidget<Button>(button)!.IsInteractable = isOpen;
    }

    private LotteryRow Describe(SceneObject panel, string id, string? guest = null)
    {
        LotteryRow row = ConfigManager.tables.Row<LotteryRow>(id) ?? new();
        panel.GetWidget<Label>("lottery_name")!.SetTextKey(row.Name);
        panel.GetWidget<Label>("lottery_desc")!.SetTextKey(row.Desc);
        Button once = panel.GetWidget<Button>("buy")!;
        once.SetTextKey("s_buy_once");
        // Set anew on each redraw, which also takes a button that was free back to its paid text
        // and click.
        once.SetListener(() => m_lotteryCtrl!.StartLottery(id, false, guest: guest));
        panel.GetWidget<Button>("buy_ten")!.SetListener(() => m_lotteryCtrl!.StartLottery(id, true, guest: guest));
        panel.GetWidget<Button>("lottery_pond")!.SetListener(() => UILotteryPond.Show(id, UILotteryPond.LOTTERY_TYPE.COMMON));
        return row;
    }

    private void ShowFree(SceneObject panel, string id, bool isFree, bool willBeFree, Action refresh)
    {
        // The countdown is shown only while a free draw is still to come; both a draw that is free
        // now and one that won't be free show the other child.
        UIMgr.MutualActivate(panel.FindSubObjectRecursive("free_area")!, isFree || !willBeFree ? "no_cd" : "in_cd");
        if (isFree)
        {
            Button once = panel.GetWidget<Button>("buy")!;
            once.SetTextKey("s_free");
            // Passing true for free skips the check of the price and tells the server to use the
            // free draw.
            once.SetListener(() => m_lotteryCtrl!.StartLottery(id, false, true));
        }
        else if (willBeFree)
        {
            // Rounded up, so 61.2 seconds count down from 62 and the refresh doesn't come before
            // the draw is free.
            panel.GetWidget<XCountdown>("times_cd")!.StartCountdown((int)Math.Ceiling(m_lotteryCtrl!.RemainingOf(id)), XCountdown.MODE.H_M_S, () =>
            {
                if (IsActive()) refresh();
            });
        }
    }

    /// <summary>In red while the player has fewer diamonds, as on every other button with a price.</summary>
    private static void ShowPrice(SceneObject panel, string draws, int price, bool isReduced)
    {
        Label label = panel.GetWidget<Label>("lbl_money_count_" + draws)!;
        label.Text = WidgetEx.Digits(price);
        // Too few diamonds go before a discount, so a reduced price that the player can't pay is
        // still red.
        label.TextColour = Goods.Owned("diamond") < price ? Palette.Bad : isReduced ? Palette.Good : null;
    }

    private static void ShowTickets(Label label, int have, int need)
    {
        label.Text = need == 0 ? "0" : WidgetEx.Share(have, need);
        label.TextColour = XColorTable.NameToColor(have < need ? "red" : "white");
    }
}
