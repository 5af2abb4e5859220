/*
 * Shows the big reward of one floor and whether the player has taken it already. Show passes only
 * the floor number; OnShow looks up the rest, and a click on the screen closes it.
 */
namespace Dravo.Client;

/// <summary>What waits on top of an area of the tower, and whether it was taken.</summary>
[Screen("BabelBigBoxRewardUI")]
public sealed class UIBabelBigBoxReward : XUI
{
    public UIBabelBigBoxReward()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
    }

    public static void Show(int level_id) => UIMgr.instance.ShowUI("BabelBigBoxRewardUI", JsonTree.Create("id", level_id));

    [Sample]
    private static void OpenSample() => Show(10);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        int floor = e.ps.GetInt("id");
        // A missing actor or controller counts as not taken.
        bool isTaken = GlobalManager.main_actor?.GetBabelController()?.IsBigRewardHadTake(floor) == true;
        xLabel("Tip")!.SetTextKey(isTaken ? "s_babel_big_reward_had_take" : "s_babel_not_pass");
        // An unknown floor shows an empty row.
        xWidget<XRewardRow>("Items")!.SetRewards(BabelController.GetLevel(BabelController.Key(floor))?.BigRewards ?? []);
        ScrollView.At(xSubObject("Panel"))?.ResetPosition();
    }

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }
}
