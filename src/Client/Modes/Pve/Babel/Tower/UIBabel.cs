namespace Dravo.Client;

/// <summary>The tower: its areas of ten floors, the floors of one with their masters, and what waits on the chosen floor.</summary>
[Screen("BabelUI")]
public sealed partial class UIBabel : XUI
{
    private const int FloorsOfArea = 10;

    private PropController m_propCtrl = null!;
    private BabelController m_babelCtrl = null!;
    private int maxLevel;
    private int m_pass_level;
    private int m_next_level;
    private int m_target_big_area;

    /// <summary>From 1 to 10 within the area.</summary>
    private int m_target_index;

    /// <summary>The masters of the chosen area.</summary>
    private JsonTree m_ret = JsonTree.Empty;

    public UIBabel()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        animationMode = ANIMATION_MODE.NONE;
        isNeedGoBack = true;
    }

    private int m_target_level => m_target_big_area * FloorsOfArea + m_target_index;

    private int AreaCount => maxLevel / FloorsOfArea;

    public static void Show() => UIMgr.instance.ShowUI("BabelUI");

    public override void OnStart()
    {
        base.OnStart();
        maxLevel = ConfigManager.misc.BabelMaxLevel;
        xButton("rule").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.BABEL));
        xButton("battle_record").SetListener(static () => UIBattleReport.Show(BabelController.Mode));
        xButton("btn").SetListener(Fight);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_propCtrl = actor.GetPropController()!;
        m_babelCtrl = actor.GetBabelController()!;
        UpdataSelectLevel();
        UpdateUI();
    }

    /// <summary>The tower is the same on all days, and the player stays where he has scrolled to.</summary>
    public override void OnNewDay() { }

    [Message]
    public void UpdateUI()
    {
        m_pass_level = m_babelCtrl.CurLevel;
        ShowAreas();
        ChangeArea(m_target_big_area);
    }

    private void ShowAreas() => xWidget<XList>("list")!.Fill(Enumerable.Range(0, AreaCount).Reverse(), ShowArea);

    /// <summary>The next floor; on the top of the tower the last one.</summary>
    private void UpdataSelectLevel()
    {
        m_pass_level = m_babelCtrl.CurLevel;
        m_next_level = Math.Min(m_pass_level + 1, maxLevel);
        (m_target_big_area, m_target_index) = ((m_next_level - 1) / FloorsOfArea, (m_next_level - 1) % FloorsOfArea + 1);
    }

    private void ShowArea(Widget row, int area)
    {
        (int first, int top) = (area * FloorsOfArea + 1, (area + 1) * FloorsOfArea);
        row.Object.Name = BabelController.Key(area);
        Label name = row.GetWidget<Label>("name")!;
        name.Text = $"{first}-{top}";
        name.Alpha = m_pass_level + 1 < first ? 0.75f : 1;
        row.Object.SetListener(() => SelectArea(area));
        SetBigRewards(row.GetWidget<XBox>("Box")!, top);
    }

    private void SetBigRewards(XBox box, int top)
    {
        box.SetBoxOpen(m_babelCtrl.IsBigRewardHadTake(top));
        box.SetHighlight(m_babelCtrl.IsCanTakeBigReward(top));
        box.Object.SetListener(() => ShowBigReward(top));
    }

    private void ShowBigReward(int top)
    {
        bool isTaken = m_babelCtrl.IsBigRewardHadTake(top), canTake = m_babelCtrl.IsCanTakeBigReward(top);
        (UITakeBabelBigBoxReward.State state, string title) = canTake ? (UITakeBabelBigBoxReward.State.CanTake, Localization.Get("s_babel_pass_level", top))
            : isTaken ? (UITakeBabelBigBoxReward.State.AlreadyTake, Localization.Get("s_babel_big_reward_had_take"))
            : (UITakeBabelBigBoxReward.State.DontTake, Localization.Get("s_babel_not_pass"));
        List<string> rewards = BabelController.GetLevel(BabelController.Key(top))?.BigRewards ?? [];
        UITakeBabelBigBoxReward.Show(title, state, rewards, () => TakeBigReward(top, rewards), true);
    }

    private void TakeBigReward(int top, List<string> rewards) => BabelController.TakeBigReward(top, new XUIEventCallback(this, _ =>
    {
        UIFlowList.FlowGetRewards(rewards, "flow_item_2", 2.5f);
        // Whoever opens one chest after the other stays where he has scrolled to.
        ShowAreas();
        FillFloors();
        UIMgr.instance.CloseUI("TakeBabelBigBoxRewardUI");
    }));

    /// <summary>Starts where the player has to go on: at the next floor, or at the end of the area that is nearest to it.</summary>
    private void SelectArea(int area)
    {
        if (area == m_target_big_area) return;
        m_target_index = Math.Clamp(m_next_level - area * FloorsOfArea, 1, FloorsOfArea);
        ChangeArea(area);
    }

    private void ChangeArea(int area)
    {
        m_target_big_area = area;
        XList list = xWidget<XList>("list")!;
        foreach (Widget row in list) row.Object.Find("light")!.SetActive(row.Object.Name == BabelController.Key(area));
        ScrollView.At(xSubObject("panel"))?.SetSceneObjectOnView(list[AreaCount - 1 - area].Object, true);
        Ask("babel/getMasters", JsonTree.Create("index", area), reply =>
        {
            m_ret = reply;
            ShowFloors();
        }, error =>
        {
            UIMgr.instance.ShowMessage(error);
            ShowFloors(); // who lives there is another question
        });
    }
}
