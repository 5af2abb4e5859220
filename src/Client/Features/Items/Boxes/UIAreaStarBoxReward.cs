/*
 * Lists the contents of an opened box and lets them fly off as a reward when the player takes
 * them. OnShow reads the parameters packed by Show and builds two things from them: the visible
 * cells and m_reward, which Take hands to the flight after closing the screen.
 */
namespace Dravo.Client;

/// <summary>What a box has held. Closing the list sends it all on its way.</summary>
[Screen("AreaStarBoxRewardUI")]
public sealed class UIAreaStarBoxReward : XUI
{
    private const float FlightTime = 2;

    private JsonTree m_reward = new();

    public UIAreaStarBoxReward() => holdsNews = true;

    /// <param name="items">Counts by item.</param>
    public static void Show(JsonTree items, int money, int diamonds) =>
        UIMgr.instance.ShowUI("AreaStarBoxRewardUI", JsonTree.Create("items", items, "money", money, "diamonds", diamonds));

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("5004", 2, "5021", 1), 500, 10);

    public override void OnStart()
    {
        base.OnStart();
        xButton("OK").SetListener(Take);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Must come before ShowAmount, which writes the currencies into this tree. A fresh one
        // keeps amounts of an earlier showing out.
        m_reward = new JsonTree();
        ShowAmount("money_count", "money", e.ps.GetInt("money"));
        ShowAmount("diamond_count", "diamond", e.ps.GetInt("diamonds"));
        // One cell for each piece: 5004 twice and 5021 once give three cells. Enumerable.Repeat
        // throws on a negative count, hence the floor of 0.
        List<string> shown = [.. JsonTree.ToID_CountArray(e.ps.GetSubJsonTree("items") ?? JsonTree.Empty).SelectMany(static item => Enumerable.Repeat(item.id, Math.Max(0, item.count)))];
        // A flat list of id and count in turn, here "5004", "1", "5004", "1", "5021", "1".
        m_reward.SetObject("item_list", shown.SelectMany(static id => (string[])[id, "1"]).ToList());
        xWidget<XList>("ItemList")!.Fill(shown, static (cell, id) => cell.Object.GetComponent<XViewBox>()!.SetItem(id));
    }

    public override void OnClickScreen()
    {
        UIOpenBox.CloseBox();
        Take();
    }

    private void ShowAmount(string part, string currency, int amount)
    {
        SceneObject row = xSubObject(part)!;
        row.SetActive(amount > 0);
        if (amount <= 0) return;
        row.GetComponentInChildren<Label>()!.Text = WidgetEx.Times(amount);
        m_reward.SetInt(currency, amount);
    }

    private void Take()
    {
        CloseUI();
        UIFlowTip.FlowGetRewards(Vector3.Zero, m_reward, "flow_item_2", FlightTime, null);
    }
}
