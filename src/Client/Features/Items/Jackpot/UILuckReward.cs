/*
 * Shows what a draw has brought and how the chance for the pot has moved. It is opened by
 * UILuckSuccess with the reply of the draw, and a further draw from here goes back through that
 * window, which opens this one again.
 */
namespace Dravo.Client;

/// <summary>What the spoon has brought, and how much luckier the next one is.</summary>
[Screen("LuckRewardUI")]
public sealed class UILuckReward : XUI
{
    private static JackpotController Pot => GlobalManager.main_actor!.GetJackpotController()!;

    public UILuckReward() => holdsNews = true;

    public static void Show(JsonTree luck) => UIMgr.instance.ShowUI("LuckRewardUI", luck);

    internal static JsonTree SampleDraw() => JsonTree.Create("luck_rate", 0f, "drop_list",
        new List<JsonTree> { JsonTree.Create("reward_id", 2, "type", "item", "id", "5021", "count", 10) });

    [Sample]
    private static void OpenSample() => Show(SampleDraw());

    public override void OnStart()
    {
        base.OnStart();
        xButton("sureBtn").SetListener(Leave);
        xButton("againBtn").SetListener(() => Pot.LuckDraw(reply =>
        {
            // The page behind is refreshed first, then this window makes way for the shaking pot.
            UIMgr.instance.OnEvent("JackpotUI", "UpdateUI", null);
            CloseUI();
            UILuckSuccess.Show(reply);
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Only the first drop is shown; with an empty list nothing is filled in.
        if (e.ps.GetSubJsonTreeList("drop_list") is not [{ } drop, ..] || GlobalManager.main_actor is null) return;
        xLabel("title")!.Text = $"[00F635]{Localization.Get($"s_luck_lottery_{drop.GetInt("reward_id")}")}[-]";
        float chance = ConfigManager.tables.Row<JackpotRow>("0")?.WinProb ?? 0;
        // The reply carries the luck from before the draw, the controller the luck of now: with a
        // base chance of 0.01 and luck of 0.02 and 0.03, the labels show 3 and 4 percent.
        xLabel("preRate")!.Text = UIJackpot.Percent(chance + e.ps.GetFloat("luck_rate"));
        xLabel("nowRate")!.Text = UIJackpot.Percent(chance + Pot.LuckRate);
        xSubObject("rate")!.SetActive(Pot.getJackpotWinnerName.Length == 0);
        UIJackpot.ShowDrop(xSubObject("reward")!, drop, isPotMoney: false);
        xLabel("count")!.Text = WidgetEx.Times(drop.GetInt("count"));
    }

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        UIMgr.instance.OnEvent("JackpotUI", "UpdateUI", null);
        Leave();
    }

    private void Leave()
    {
        // The pot window stays open beneath the result, so it has to be closed along with it.
        UIMgr.instance.CloseUI("LuckSuccessUI");
        CloseUI();
    }
}
