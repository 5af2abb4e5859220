/*
 * Shows what a purchase brings: the product, its effect on the VIP rank, and a list of gifts,
 * items and running activities. GetActivityListAndShow asks the server for the activities first
 * and opens the screen with the reply, so OnShow finds both product and activities in its event.
 * OnShow stores them in skuf_cfg and m_actList, from which the three Show methods draw. ShowRank
 * also runs alone when vip_exp changes.
 */
namespace Dravo.Client;

/// <summary>A product for money before it is bought: everything that comes with it.</summary>
[Screen("RechargeDetailsUI")]
public sealed class UIRechargeDetails : XUI
{
    private const string ScreenName = "RechargeDetailsUI";

    /// <summary>
    /// Kept as numbers because the server's reply gives the type as one. OnShow drops an activity
    /// of a kind that isn't listed here.
    /// </summary>
    private static readonly int[] s_kinds = [.. new[]
    {
        ACTIVITY_TYPE.FIRST_CHARGE, ACTIVITY_TYPE.ACCU_CHARGE, ACTIVITY_TYPE.SINGLE_CHARGE,
        ACTIVITY_TYPE.RECHARGE_RANK, ACTIVITY_TYPE.RECHARGE_DOUBLE, ACTIVITY_TYPE.FIRST_RECHARGE_DOUBLE,
    }.Select(static kind => (int)kind)];

    /// <summary>
    /// Blank until the first OnShow, so that ShowRank has a row to read if vip_exp changes earlier.
    /// </summary>
    private RechargeRow skuf_cfg = new();
    private List<JsonTree> m_actList = [];

    public UIRechargeDetails() => isNeedGoBack = true;

    private static MainActorController Player => GlobalManager.main_actor!.GetMainActorController()!;

    public static void GetActivityListAndShow(RechargeRow row) => Server.Ask("activity/getActivityShowList", null,
        reply => UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("sku", row, "activity", reply)));

    /// <summary>
    /// Takes a product with items so that the sample has an item line to show.
    /// </summary>
    [Sample]
    private static void OpenSample() => GetActivityListAndShow(RechargeTable.Rows.First(static row => row.ItemList.Count > 0));

    public override void OnStart()
    {
        base.OnStart();
        xButton("buy").SetListener(() =>
        {
            // Taken at the click, so that the way back opens the same product with the same
            // activities after this screen has closed.
            JsonTree shown = OpenedWith;
            GlobalManager.main_actor!.GetPayController()!.RequestPay(skuf_cfg, () => UIMgr.instance.ShowUI(ScreenName, shown));
            CloseUI();
        });
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["vip_exp"], this, ShowRank);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        skuf_cfg = e.ps!.GetSubJsonTree("sku")!.As<RechargeRow>();
        // skuf_cfg must be set before this line, since IsTakenTwice looks up the flag by the
        // product's id.
        m_actList = e.ps.GetSubJsonTreeList("activity.alist").FindAll(one => s_kinds.Contains(one.GetInt("type")) && one.GetString("status") == "running" && !IsTakenTwice(one));
        ShowProduct();
        ShowRank();
        ShowLines();
    }

    private void ShowProduct()
    {
        bool isCard = skuf_cfg.Mcard != 0;
        xWidget<SpriteWidget>("ShopIcon")!.SetSpriteName(skuf_cfg.Icon);
        xSubObject("gift_plan")!.SetActive(isCard);
        Object.GetWidget<Label>("gift_plan")!.SetTextKey(skuf_cfg.Name);
        xLabel("value")!.Text = RechargeTable.PriceOf(skuf_cfg);
        xSubObject("BasicText")!.SetActive(isCard);
        xSubObject("BasicBG")!.SetActive(!isCard);
        Object.GetWidget<Label>("BasicText")!.SetTextKey(skuf_cfg.Text);
        Object.GetWidget<Label>("BasicDiamond")!.Text = "X " + WidgetEx.Digits(skuf_cfg.Diamond);
    }

    /// <summary>The VIP rank, and how far the purchase leads.</summary>
    private void ShowRank()
    {
        // With 250 points, a gain of 300 and ranks at 500 and 1,000, the total of 550 passes one
        // rank. The bar stands at 250/500, the added part is capped at 1, and the mark for rising
        // shows the next rank.
        int have = Player.vip_exp, gain = skuf_cfg.Diamond, rank = Player.vip_level;
        // Read before the loop raises rank, so the bars measure against the next rank even when
        // the purchase leads beyond it. 0 means there is no further rank: the bar is full and the
        // added part hidden.
        int need = ConfigManager.tables.Row<VipRow>(rank + 1)?.Diamond ?? 0;
        string text = $"{WidgetEx.Digits(have)}[00FF00]+{WidgetEx.Digits(gain)}[-]";
        while (ConfigManager.tables.Row<VipRow>(rank + 1) is { } next && have + gain >= next.Diamond) rank++;
        xLabel("VIP")!.SetInt(Player.vip_level);
        xLabel("XLabel")!.Text = need > 0 ? $"{text}/{WidgetEx.Digits(need)}" : text;
        xWidget<Slider>("VIPExpBG")!.Value = need > 0 ? (float)have / need : 1;
        xSubObject("VIPAddExp")!.SetActive(need > 0);
        if (need > 0) Object.GetWidget<Slider>("VIPAddExp")!.Value = Math.Min(1, (float)(have + gain) / need);
        xSubObject("UP")!.SetActive(rank > Player.vip_level);
        Object.GetWidget<Label>("NewVIP")!.SetInt(rank);
    }

    private void ShowLines()
    {
        List<Line> lines = [];
        float rate = ConfigManager.tables.Row<VipRow>(Player.vip_level)?.GiftDiamond ?? 0;
        // A rate of 0.1 on 300 diamonds gives a line of 30.
        if (rate > 0) lines.Add(new Line("s_vip_extra_diamond", (int)MathF.Round(rate * skuf_cfg.Diamond)));
        JsonTree? twice = m_actList.Find(static one => one.GetInt("type") == (int)ACTIVITY_TYPE.FIRST_RECHARGE_DOUBLE);
        int gift = skuf_cfg.GiftDiamond;
        // The gift makes one line at most. The first purchase, or a product that always gives, has
        // the plain one; a later purchase gets the line with a countdown, and only while a double
        // gift is running that this product hasn't used.
        if (gift > 0 && (ProductView.IsFirst(skuf_cfg) || skuf_cfg.AlwaysGive == 1)) lines.Add(new Line("s_recharge_gift", gift));
        else if (gift > 0 && twice is not null) lines.Add(new Line("s_activity_first_recharge_double_gift_diamond_tip", gift, Until: twice.GetTime("end_time")));
        if (skuf_cfg.ItemList is { Count: > 0 } items) lines.Add(new Line("s_recharge_diamond_get_items", Items: JsonTree.Create("item_list", items)));
        // The double gift appears here too, as an activity that can be opened.
        lines.AddRange(m_actList.Select(static one => new Line(one.GetString("name"), Activity: one)));
        if (lines.Count == 0) lines.Add(new Line("s_no_recharge_diamond_activity"));
        xWidget<XList>("DetailsLayout")!.Fill(lines, Fill);
    }

    /// <summary>
    /// Sets each optional part to shown or hidden, so the result doesn't depend on what the row
    /// held before.
    /// </summary>
    private void Fill(Widget row, Line line)
    {
        XCountdown time = row.GetWidget<XCountdown>("time")!;
        row.GetWidget<Label>("text")!.SetTextKey(line.Text);
        row.GetWidget<Label>("text")!.Object.SetActive(line.Until is null);
        time.Object.SetActive(line.Until is not null);
        if (line.Until is { } end)
        {
            time.stringFormatStr = Localization.Get(line.Text) + "({0})";
            // When the time runs out the offer on this page no longer holds, so the page closes
            // and the shop is told to refresh.
            time.StartCountdown(end, XCountdown.MODE.H_M_S, () =>
            {
                CloseUI();
                UIMgr.instance.OnEvent("RechargeShopUI", "EventUpdateUI", null);
            });
        }
        row.Object.FindAnywhere("diamond")!.SetActive(line.Diamonds > 0);
        row.GetWidget<Label>("count")!.SetInt(line.Diamonds);
        row.Object.FindAnywhere("items")!.SetActive(line.Items is not null);
        if (line.Items is not null) row.GetWidget<XRewardRow>("items")!.SetRewards(line.Items);
        Button view = row.GetWidget<Button>("view")!;
        view.Object.SetActive(line.Activity is not null);
        // Set for lines without an activity too; there the button is hidden, which keeps View from
        // getting null.
        view.SetListener(() => View(line.Activity!));
    }

    private static void View(ActivityRecord activity)
    {
        string id = activity.Id;
        switch ((ACTIVITY_TYPE)activity.Type)
        {
            case ACTIVITY_TYPE.FIRST_CHARGE: UIRechargeFirst.Show(); break;
            case ACTIVITY_TYPE.ACCU_CHARGE: UIRechargeMore.Show(id); break;
            case ACTIVITY_TYPE.RECHARGE_RANK: UIActivityRank.Show(activity.Tree.GetString("type"), activity); break;
            // Takes the kinds of s_kinds without a case above: single charge and both double ones.
            default: UIActivity.ShowSub(id); break;
        }
    }

    /// <summary>A double gift that this product has brought already.</summary>
    private bool IsTakenTwice(ActivityRecord activity) =>
        activity.Type == (int)ACTIVITY_TYPE.FIRST_RECHARGE_DOUBLE && activity.Tree.GetBool("first_give_" + skuf_cfg.Id);

    /// <summary>
    /// Text is a localization key. The other values choose the parts of the row: Diamonds above 0
    /// shows the count, and Until puts a countdown in place of the text.
    /// </summary>
    private sealed record Line(string Text, int Diamonds = 0, JsonTree? Items = null, JsonTree? Activity = null, DateTime? Until = null);
}
