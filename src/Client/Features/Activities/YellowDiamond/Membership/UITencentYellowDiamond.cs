/*
 * Lists the daily gifts by membership level and the yearly gift, and offers both kinds of
 * membership. OnShow reads the "last" flag given to Show, fills both lists and words the buttons
 * by the current membership. Each daily row passes its table row to an XYellowDiamondRewardPanel,
 * whose info setter draws it. Leave starts the purchase and then uses the flag to decide how the
 * screen is left.
 */
namespace Dravo.Client;

/// <summary>What members of each level get every day, and what a yearly membership adds.</summary>
[Screen("TencentYellowDiamondUI")]
public sealed class UITencentYellowDiamond : XUI
{
    /// <summary>After a purchase the game goes back to the screen before; else only this one closes.</summary>
    private bool m_last;

    private static YellowDiamondController Club => GlobalManager.main_actor!.GetYellowDiamondController()!;

    public static void Show(bool last) => UIMgr.instance.ShowUI("TencentYellowDiamondUI", JsonTree.Create("last", last));

    /// <summary>The club's mark says what it is while the pointer rests on it.</summary>
    public static void Explain(SceneObject mark) => mark.SetHoverListener(static (_, isOver) =>
    {
        // One listener gets both events: the pointer leaving closes the tip, its arrival opens it.
        if (!isOver)
        {
            UIHoverTip.Close();
            return;
        }
        Vector3 place = UIMgr.GetTipPopHoverPosition(Pivot.BottomRight);
        UIHoverTip.Show(place.X, place.Y, "s_yellow_diamond_tip");
    });

    public override void OnStart()
    {
        base.OnStart();
        // These lambdas capture the instance, since Leave reads m_last at the press, after OnShow
        // has set it.
        xButton("vipBtn").SetListener(() => Leave(Club.OpenYellowDiamondHttp));
        xButton("yearBtn").SetListener(() => Leave(Club.OpenYellowDiamondYearHttp));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_last = e.ps.GetBool("last");
        xWidget<XList>("list")!.Fill([.. ConfigManager.tables.Rows<YellowDailyRow>()], static (row, gift) => row.Object.GetComponent<XYellowDiamondRewardPanel>()!.info = gift);
        xWidget<XList>("yearList")!.Fill(JsonTree.ToID_CountArray(Club.GetYearReward()), static (row, good) => row.Object.GetComponent<XViewBox>()!.SetItem(good.id, good.count));
        xButton("vipBtn")!.SetText(Localization.Get(Club.IsYellowVip() ? "s_yellow_diamond_renew" : "s_yellow_diamond_open"));
        xButton("yearBtn")!.SetText(Localization.Get(Club.IsYellowYearVip() ? "s_yellow_diamond_renew_year" : "s_yellow_diamond_open_year"));
    }

    private void Leave(Action buy)
    {
        // A purchase gives no result back, so the screen is left without waiting for it; the
        // button texts follow a changed membership at the next OnShow.
        buy();
        if (m_last) GlobalManager.instance.currentState?.ReturnToLastUI();
        else CloseUI();
    }

    [Sample]
    private static void OpenSample()
    {
        GlobalManager.main_actor!.CheckAddComponent<YellowDiamondController>();
        Show(false);
    }
}

/// <summary>The daily gift of one membership level.</summary>
public sealed class XYellowDiamondRewardPanel : XUIBehaviour
{
    private JsonTree m_info = JsonTree.Empty;

    public JsonTree info
    {
        get => m_info;
        // Assigning redraws the row at once, with "level" used as a text key and "reward" split
        // into ids and counts. Changes made inside the tree afterwards are not drawn.
        set
        {
            m_info = value;
            xLabel("level")!.SetTextKey(value.GetString("level"));
            xWidget<XList>("list")!.Fill(JsonTree.ToID_CountArray(value.GetStringList("reward")), static (row, good) => row.Object.GetComponent<XItemCount>()!.SetItemCount(good.id, good.count));
        }
    }
}
