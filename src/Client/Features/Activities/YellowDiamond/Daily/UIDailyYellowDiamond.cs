/*
 * Shows today's gift as a row of panels, one for each good and a last one for the yearly members'
 * extra. OnShow fills the panels, which also settles m_isLong, and then sets up scrolling to
 * match. OnPage follows the centred panel with arrows and slider, and UpdateButtons follows
 * whether the gift is taken.
 */
namespace Dravo.Client;

/// <summary>The gift of each day. It grows with the membership's level; members for a year get something more.</summary>
[Screen("DailyYellowDiamondUI")]
public sealed class UIDailyYellowDiamond : YellowDiamondPage
{
    /// <summary>So many panels are in view.</summary>
    private const int ShowCount = 3;

    private bool m_isLong;

    private UICenterXListOnScrollView Panels => xSubObject("SubPanel")!.GetComponentInChildren<UICenterXListOnScrollView>()!;

    public static void Show() => UIMgr.instance.ShowUI("DailyYellowDiamondUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("PreBtn").SetListener(() => Panels.CenterPre());
        xButton("NextBtn").SetListener(() => Panels.CenterNext());
        // The level is read at the click, and the buttons change only after the reply.
        xButton("GetBtn").SetListener(() => Club.DoGetDailyReward(Club.GetYellowVipLevel(), reply =>
        {
            Float(reply);
            UpdateButtons();
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Must run first, since the lines below and OnPage depend on m_isLong.
        FillPanels();
        SceneObject level = xSubObject("YellowDiamondLevelArea")!;
        level.SetActive(IsMember);
        level.GetWidget<Label>("levelLbl")!.SetInt(Club.GetYellowVipLevel());
        xSubObject("noYellow")!.SetActive(!IsMember);
        UpdateButtons();
        foreach (string name in (string[])["Scroll", "PreBtn", "NextBtn"]) xSubObject(name)!.SetActive(m_isLong);
        ScrollView.At(xSubObject("list"))!.CanMoveHorizontally = m_isLong;
        // The listener is set before Recenter, so that it can hear of the first centring.
        Panels.SetListener(OnPage);
        Panels.Recenter();
    }

    public override void OnNewDay() => UpdateButtons();

    private void FillPanels()
    {
        List<ID_Count> goods = [.. JsonTree.ToID_CountArray(Club.GetDailyRewardByYellowDiamondLevel(Club.GetYellowVipLevel()))];
        XList list = xWidget<XList>("list")!;
        // One more than the goods, for the yearly gift at the end. Three goods make four panels,
        // and the row can be scrolled.
        list.Resize(goods.Count + 1);
        for (int i = 0; i < list.count; i++)
        {
            XYellowDiamondPanel panel = list[i].Object.GetComponent<XYellowDiamondPanel>()!;
            // Set before SetItem and SetYearItem, which read it for the lock.
            panel.vip = IsMember;
            panel.SetSubscripts(i + 1);
            if (i < goods.Count)
            {
                panel.SetItem(goods[i].id, goods[i].count);
                continue;
            }
            panel.yearInfo = JsonTree.Create("rewards", Club.GetYearReward());
            panel.SetYearItem(Club.IsYellowYearVip());
        }
        m_isLong = list.count > ShowCount;
    }

    private void OnPage(SceneObject? centered, int pages, int page)
    {
        if (!m_isLong) return;
        xSubObject("PreBtn")!.SetActive(page > 1);
        xSubObject("NextBtn")!.SetActive(page < pages - 2);
        // With three panels in view, the centre runs from page 1 to pages - 2. Of 6 pages, page 1
        // gives 0, page 2 gives 3/6, page 3 gives 4/6 and page 4 gives 1.
        xWidget<Slider>("Scroll")!.Value = page <= 1 ? 0 : page >= pages - 2 ? 1 : (page + 1f) / pages;
    }

    private void UpdateButtons() => ShowButtons(Club.IsDailyRewardTaken());

    [Sample] private static void OpenSample() => OpenSample("daily");
}
