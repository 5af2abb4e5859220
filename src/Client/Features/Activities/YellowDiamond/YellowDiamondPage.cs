/*
 * Gives the gift pages their shared buttons, their access to the club and the display of what was
 * received. A derived page calls ShowButtons when it is shown and after a claim, and passes the
 * server's reply to Float. Membership is read from Club each time, so the actor must carry the
 * controller before a page opens.
 */
namespace Dravo.Client;

/// <summary>A page of the club: a gift, and a button to take it or to become a member.</summary>
public abstract class YellowDiamondPage : XUI
{
    protected YellowDiamondPage()
    {
        m_mutexGroup = "YellowDiamondMain";
        m_clickThrough = true;
    }

    protected static YellowDiamondController Club => GlobalManager.main_actor!.GetYellowDiamondController()!;

    protected static bool IsMember => Club.IsYellowVip();

    public override void OnStart()
    {
        base.OnStart();
        xButton("openYellowBtn").SetListener(static () =>
        {
            Club.OpenYellowDiamondHttp();
            GlobalManager.instance.currentState?.ReturnToLastUI();
        });
    }

    /// <summary>How many diamonds a gift would cost.</summary>
    public static int WorthOf(IReadOnlyList<string> reward) => JsonTree.ToID_CountArray(reward).Sum(static good => WorthOf(good.id, good.count));

    /// <summary>
    /// An item without a row in the table adds 0 to the sum instead of failing.
    /// </summary>
    public static int WorthOf(string item, int count) => count * (ConfigManager.tables.Row<ItemRow>(item)?.BuyPriceDiamond ?? 0);

    protected void ShowButtons(bool isTaken) => ShowButtons(isTaken, !isTaken);

    /// <summary>
    /// A gift can be neither taken nor ready, as the one for the next level: false for both shows
    /// the "take" text on a disabled button.
    /// </summary>
    protected void ShowButtons(bool isTaken, bool canTake)
    {
        xSubObject("openYellowBtn")!.SetActive(!IsMember);
        xSubObject("GetBtn")!.SetActive(IsMember);
        Button take = xButton("GetBtn")!;
        take.SetText(Localization.Get(isTaken ? "s_taken" : "s_take"));
        take.IsInteractable = canTake;
    }

    protected static void Float(JsonTree reply) =>
        UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("items", reply.GetSubJsonTree("reward")), "flow_item", UIFlowTip.FLOW_TIME, null);

    /// <summary>Samples of a game whose players have another platform.</summary>
    protected static void OpenSample(string tab)
    {
        GlobalManager.main_actor!.CheckAddComponent<YellowDiamondController>();
        // Opens the main screen rather than the page itself; its OnShow turns the tab name into
        // the page.
        UIMgr.instance.ShowUI("YellowDiamondMainUI", JsonTree.Create("tab", tab));
    }
}
