/*
 * Puts fixed values into one widget after another when it starts, in three groups: prices, times
 * and ranking. Values are picked to bring out different states of a widget, such as a job under
 * way beside a finished one. The buttons' actions here do nothing or only show a message.
 */
namespace Dravo.Client;

/// <summary>All ready parts on one sheet: look here for what there is, and after every change to one of them.</summary>
[Screen("SamplePartsUI")]
public sealed class UISampleParts : XUI
{
    public UISampleParts() => uiType = UI_TYPE.FULL_SCREEN;

    public override void OnStart()
    {
        base.OnStart();
        FillPrices();
        FillTimes();
        FillRanking();
        xWidget<XRewardRow>("rewards")!.SetRewards(JsonTree.Create(
            "money", 12000, "diamond", 50, "stamina", 120, "item_list", new List<string> { "5004", "3", "5060", "1", "5005", "12", "5021", "1" }));
        xWidget<XItemNeeds>("needs")!.SetNeeds([new("5004", 3), new("5060", 20), new("5005", 5)]);
        xWidget<InputField>("line")!.Text = Localization.Get("s_parts_line");
        xWidget<InputField>("letter")!.Text = Localization.Get("s_parts_letter");
    }

    private void FillPrices()
    {
        xWidget<XSelectNumWidget>("count")!.SetSelectNumWidget(1, 99, 12, 1, chosen =>
            xWidget<XPriceButton>("buy")!.SetPrice("money", 20 * chosen.GetInt("num")));
        // 240 is the unit price of 20 times the 12 chosen at the start; change one and the other
        // must follow.
        xWidget<XPriceButton>("buy")!.SetPrice("money", 240, static () => UIMgr.instance.ShowMessage("s_parts_buy"));
        xWidget<XPriceButton>("poor")!.SetPrice("diamond", 96_000, static () => { });
    }

    private void FillTimes()
    {
        DateTime now = GlobalManager.serverUTCTime;
        // Three of five hours have passed, so two are left. The price rounds whole seconds up to
        // steps of 240: 240 seconds cost 1, 241 cost 2.
        xWidget<XTimedJob>("build")!.Run(now.AddHours(-3), now.AddHours(2))
            .SetFinishNow("diamond", static seconds => (seconds + 239) / 240, static () => { });
        xWidget<XTimedJob>("done")!.Run(now.AddHours(-3), now).SetCollect(static () => { });
        xWidget<XCountDownSlideBar>("march")!.StartCountDown(1500, 2400, false);
        xWidget<XCountdown>("march/countdown")!.StartCountdown(1500, null);
        xWidget<XLevelBar>("level")!.SetLevel(42, 8240, 12000);
        // A rise, a fall and no change, one of each.
        xWidget<XChange>("health")!.SetChange(18420, 19105);
        xWidget<XChange>("speed")!.SetChange(87, 84);
        xWidget<XChange>("same")!.SetChange(1104, 1104);
    }

    private void FillRanking()
    {
        // Without a main actor this is an empty text, and the ranking is filled all the same.
        string me = GlobalManager.main_actor?.GetPropController()?.GetString("uid") ?? "";
        XList ranks = xWidget<XList>("ranks")!;
        ranks.Resize(5);
        for (int i = 0; i < ranks.count; i++)
        {
            // Only the fourth row carries the player's own uid. It shows place 4, nobility 3 and
            // 46870 - 3 * 2318 = 39916.
            JsonTree player = JsonTree.Create("uid", i == 3 ? me : "", "name", SamplePlayer.NameOf(i + 9), "nobility", 6 - i, "head_id", $"{100 + i}");
            ranks[i].Object.GetComponent<XRankRow>()!.SetPlayer(i + 1, player, WidgetEx.Digits(46_870 - i * 2_318));
        }
        xWidget<XPager>("pages")!.SetPages(1, 8);
        xWidget<XScrollViewPoint>("dots")!.UpdatePointList(5, 1);
    }
}
