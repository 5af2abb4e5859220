/*
 * Sets up the closing buttons of UIBoxReward: OK, and for lottery, culture and explore another
 * round of the same. UpdateFuncBtns reads m_type and m_userdata and hands the button to the method
 * for that kind, which writes title and price and says what a press does. These actions pass
 * through OnAgain, and each closes this screen before it starts the next round.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>The buttons at the end: enough, or the same once more.</summary>
public sealed partial class UIBoxReward
{
    private readonly MeantPress m_again = new();

    /// <summary>
    /// "lottery" has "lottery_id", "consec_ten" and "gifts"; "culture" has "culture_type", "consec_ten", "getExp", "needPrice",
    /// "freeCount" and as "again" what repeats it; "explore" has "need_energy".
    /// </summary>
    private void UpdateFuncBtns()
    {
        // Hidden first because only ShowScore turns it on, and an earlier reward may have left it
        // showing.
        xSubObject("act_score")!.SetActive(false);
        Button again = xButton("TryAgain")!;
        again.Object.SetActive(m_type is "lottery" or "culture" or "explore");
        xButton("OK").SetListener(CloseUI);
        bool isTen = m_userdata.GetBool("consec_ten");
        again.SetTextKey(m_type == "explore" ? "s_retry_explore" : isTen ? "s_retry_buy_ten" : "s_retry_buy_once");
        switch (m_type)
        {
            case "lottery": OfferDraw(again, m_userdata.GetString("lottery_id"), isTen); break;
            case "culture": OfferCulture(again, isTen); break;
            case "explore": OfferExploring(again); break;
        }
    }

    private void OfferDraw(Button again, string lottery, bool isTen)
    {
        LotteryRow row = ConfigManager.tables.Row<LotteryRow>(lottery) ?? new();
        xLabel("Title")!.SetTextKey(row.Name);
        // Currency 3 is paid with an item, one for a single draw and ten for ten: with 7 tickets,
        // a draw of ten shows 7 against 10 as short. Otherwise 1 means money and the rest
        // diamonds.
        if (row.Currency == 3)
        {
            string ticket = row.NeedItem;
            ShowPrice(Goods.IconOf(ticket), WidgetEx.Share(Goods.Owned(ticket), isTen ? 10 : 1), Goods.Owned(ticket) < (isTen ? 10 : 1));
        }
        else
        {
            int price = LotteryController.PriceOf(row, isTen);
            ShowPrice(row.Currency == 1 ? "Icon_coin" : "Icon_diamond", WidgetEx.Digits(price), Goods.Owned(row.Currency == 1 ? "money" : "diamond") < price);
            // A price of 0 makes ShowScore return without showing points.
            ShowScore(row.Currency == 2 ? price : 0);
        }
        OnAgain(again, () =>
        {
            // Checked at the press, since what the player owns may have changed after the price
            // was drawn.
            if (!LotteryController.CanPay(lottery, isTen)) return;
            CloseUI();
            GlobalManager.main_actor!.GetLotteryController()!.StartLottery(lottery, isTen, guest: m_userdata.GetObject("guest") as string);
        });
    }

    /// <summary>While a festival runs, diamonds bring points as well.</summary>
    private void ShowScore(int price)
    {
        int each = ConfigManager.misc.ScoreActivityDiamondExBase;
        bool isFestival = GlobalManager.main_actor!.GetPropController()!.GetString("slogan.d_lottery_get_sc").Length > 0;
        // The test for each below 1 also keeps the division from a zero. If each is 10, a price of
        // 95 gives 9 points and a price of 9 shows nothing.
        if (!isFestival || each < 1 || price < each) return;
        xSubObject("act_score")!.SetActive(true);
        xLabel("act_score")!.Text = Localization.Get("s_act_score", price / each);
    }

    private void OfferCulture(Button again, bool isTen)
    {
        bool isHigh = m_userdata.GetInt("culture_type") == 2;
        // A free turn counts only for a single one: with needPrice 100, one costs 100, or 0 while
        // freeCount is above 0, and ten cost 1000 either way.
        int price = !isTen && m_userdata.GetInt("freeCount") > 0 ? 0 : m_userdata.GetInt("needPrice") * (isTen ? 10 : 1);
        xLabel("Title")!.SetTextKey(isHigh ? "s_high_culture" : "s_common_culture");
        ShowPrice(isHigh ? "Icon_diamond" : "Icon_coin", WidgetEx.Digits(price), Goods.Owned(isHigh ? "diamond" : "money") < price);
        // Null when no Action was passed; a press then closes the screen and repeats nothing.
        Action? repeat = m_userdata.GetObject("again") as Action;
        OnAgain(again, () =>
        {
            if (!(isHigh ? UIMgr.CheckHaveDiamond(price) : UIMgr.CheckHaveMoney(price))) return;
            CloseUI();
            repeat?.Invoke();
        });
    }

    private void OfferExploring(Button again)
    {
        xLabel("Title")!.SetTextKey("s_explore_big_box");
        ShowPrice("icon_energy", m_userdata.GetString("need_energy"), false);
        // Set after UpdateFuncBtns gave OK its plain CloseUI, because here the box of UIOpenBox
        // has to close as well.
        xButton("OK").SetListener(() =>
        {
            CloseUI();
            UIOpenBox.CloseBox();
        });
        OnAgain(again, () =>
        {
            CloseUI();
            UIOpenBox.CloseBox();
            UIMgr.instance.OnEvent("ExploreUI", "StartExplore", null);
        });
    }

    /// <summary>
    /// A press reaches the repeat, and with it the payment, only if m_again.IsMeant accepts it.
    /// </summary>
    private void OnAgain(Button again, Action repeat) => again.SetListener(() =>
    {
        if (m_again.IsMeant()) repeat();
    });

    private void ShowPrice(string icon, string value, bool isShort)
    {
        SceneObject cost = xSubObject("CostResource")!;
        cost.GetWidget<SpriteWidget>("Icon")!.SetSpriteName(icon);
        Label label = cost.GetWidget<Label>("Value")!;
        (label.Text, label.TextColour) = (value, isShort ? Palette.Bad : null);
    }
}
