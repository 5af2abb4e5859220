/*
 * Shows how a challenge ended and then uncovers its parts on a timer. OnShow copies the parameters
 * into fields, because the delayed steps read them later, and StartAnimation hides the content,
 * shows the result and calls UpdateUI. That draws the nobility panel at once and queues the combat
 * rewards, one step for each item box and the buttons in a TimeSequence. The step with the buttons
 * also opens the rank prompt if diamonds came with it. Closing hands control to the current game
 * state, which returns to the last screen.
 */
namespace Dravo.Client;

/// <summary>The end of a challenge in the Noble Arena: result, stars, what was found, and then the way back.</summary>
[Screen("ArenaRewardUI")]
public sealed class UIArenaReward : XUI
{
    private const float Beginning = 0.25f;
    private const float TimeOfStar = 0.06f;
    private const float TimeOfItem = 0.2f;
    private const float TimeOfButtons = 0.5f;

    private string m_result = "";
    private int m_reward_stars;
    private int m_combat_rewards;
    private JsonTree m_dropItems = JsonTree.Empty;
    private int m_rankPercentDiamonds;
    private float m_highRankPercent;
    private float m_currentRankPercent;

    public UIArenaReward()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    /// <summary>
    /// The drop is one id with a count, so the list shows the same item in that many boxes.
    /// </summary>
    private int DropCount => m_dropItems.GetInt("count");

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("ArenaRewardUI", JsonTree.Create(
        "result", "success", "reward_stars", 2, "combat_rewards", 2, "drop_item", JsonTree.Create("id", "5040", "count", 1)));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_result = e.ps.GetString("result");
        m_reward_stars = e.ps.GetInt("reward_stars");
        m_combat_rewards = e.ps.GetInt("combat_rewards");
        // A challenge without a drop gets the empty tree, so DropCount and the id can be read
        // without a null check.
        m_dropItems = e.ps.GetSubJsonTree("drop_item") ?? JsonTree.Empty;
        m_rankPercentDiamonds = e.ps.GetInt("arena_rank_weekly_diamonds");
        m_highRankPercent = e.ps.GetFloat("highest_rank_percent");
        m_currentRankPercent = e.ps.GetFloat("current_rank_percent");
        // Only the exact word "success" is a win; any other result, an empty one too, counts as a
        // failure here and in ShowResult.
        xSubObject("SuccessBg")!.SetActive(m_result == "success");
        xSubObject("FailBg")!.SetActive(m_result != "success");
        Moments.Ended(m_result == "success");
        StartAnimation();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) GlobalManager.instance.currentState?.ReturnToLastUI();
    }

    public override void OnEscape()
    {
        // ClearContent hides these buttons at the start, so escape does nothing until ShowButtons
        // has run.
        if (xSubObject("FuncBtns")!.ActiveSelf) CloseUI();
    }

    public void StartAnimation()
    {
        ClearContent();
        ShowResult(m_result, () =>
        {
            if (IsActive()) UpdateUI();
        });
    }

    /// <summary>
    /// The callback runs directly, before this method returns; the result stays visible while the
    /// rest is uncovered.
    /// </summary>
    public void ShowResult(string result, Action callback)
    {
        SceneObject shown = xSubObject("Result")!;
        shown.SetActive(true);
        shown.MutualActivate(result == "success" ? "Success" : "Fail");
        callback();
    }

    public void ClearContent()
    {
        foreach (string part in (string[])["Nobility", "CombatRewards", "ItemTitle", "ItemList", "FuncBtns"]) xSubObject(part)!.SetActive(false);
    }

    [Message] public void ShowContent() => UpdateUI();

    public void UpdateUI() => Guard.Run(this, static ui =>
    {
        TimeSequence sequence = ui.Object.CheckAddComponent<TimeSequence>();
        // UpdateUI can run again on the same window, through StartAnimation or the ShowContent
        // message, so the steps of an earlier run must go first.
        sequence.Clear();
        ui.UpdateNobility();
        ui.UpdateCombatRewards(sequence, Beginning);
        // Stars move the items and the buttons back. With 2 stars and one item this is 0.25 + 2 *
        // 0.06 = 0.37, the box gets 0.57 and the buttons 0.87. A loss makes the term negative and
        // moves them forward.
        float items = Beginning + ui.m_reward_stars * TimeOfStar;
        XList boxes = ui.Object.GetWidget<XList>("boxes")!;
        boxes.Resize(ui.DropCount);
        for (int i = 0; i < boxes.count; i++)
        {
            boxes[i].Object.SetActive(false);
            // The box is handed over as an argument because the lambda would share the loop
            // variable i, which has already reached the end when the step runs. The delay is
            // worked out at once, so i is fine there.
            sequence.AddDelayedAction(items + (i + 1) * TimeOfItem, boxes[i], (box, _) => ui.AddItem((Widget)box!, ui.m_dropItems.GetString("id")));
        }
        sequence.AddDelayedAction(items + TimeOfButtons, null, (_, _) => ui.ShowButtons());
        sequence.Begin();
    });

    public void UpdateNobility()
    {
        SceneObject panel = xSubObject("Nobility")!;
        panel.SetActive(true);
        PropController player = GlobalManager.main_actor!.GetPropController()!;
        // A player without a seat gets an empty row, so the panel is still drawn.
        NobilityRow seat = GlobalManager.main_actor!.GetArenaController()!.nobility ?? new();
        panel.GetWidget<Label>("NobilityName")!.SetTextKey(seat.Name);
        (int stars, int needed) = (player.GetInt("arena.stars"), seat.NeedStars);
        panel.GetComponentInChildren<XSmoothSlideBar>()!.SetTargetValue(BattleHelper.Share(stars, needed), true);
        panel.GetWidget<Slider>("nobility_progress")!.Text = WidgetEx.Share(stars, needed);
        // Zero counts as a gain and shows "+ 0", while -2 shows "- 2" in SubMedal. The sign is
        // written by hand, hence Math.Abs.
        bool isLoss = m_reward_stars < 0;
        SceneObject change = panel.FindSubObjectRecursive(isLoss ? "SubMedal" : "AddMedal")!;
        panel.FindSubObjectRecursive(isLoss ? "AddMedal" : "SubMedal")!.SetActive(false);
        change.SetActive(true);
        change.GetComponentInChildren<Label>()!.Text = (isLoss ? "- " : "+ ") + Math.Abs(m_reward_stars);
    }

    public void UpdateCombatRewards(TimeSequence seq, float time) => seq.AddDelayedAction(time, null, (_, _) =>
    {
        SceneObject panel = xSubObject("CombatRewards")!;
        panel.SetActive(true);
        // The sign only picks the panel; the star level itself gets the absolute value, so -1
        // shows one star under SubStarLevel.
        panel.MutualActivate(m_combat_rewards < 0 ? "SubStarLevel" : "AddStarLevel")!.GetComponentInChildren<XStarLevel>()!.SetStarLevel(Math.Abs(m_combat_rewards), "1");
    });

    public void AddItem(Widget item, string itemID)
    {
        xSubObject("ItemTitle")!.SetActive(true);
        xSubObject("ItemList")!.SetActive(true);
        item.Object.SetActive(true);
        XViewBox box = item.Object.GetComponent<XViewBox>()!;
        box.SetItem(itemID);
        NextFrame(_ => UIMgr.ShowUIWidgetScaleAnimation(item.Object, 2, TimeOfItem));
    }

    public void UpdateCombatStat()
    {
        SceneObject statistics = xSubObject("CombatStat")!;
        statistics.SetActive(ConfigManager.misc.SupportCombatStat);
        statistics.SetListener(UICombatStat.Show);
    }

    public void CheckShowRankPercentRewardsUI()
    {
        // Called from ShowButtons, so the prompt comes up once the player can already leave this
        // window.
        if (m_rankPercentDiamonds > 0) UIArenaRankPrompt.Show(m_highRankPercent, m_currentRankPercent, m_rankPercentDiamonds);
    }

    private void ShowButtons()
    {
        xSubObject("FuncBtns")!.SetActive(true);
        xButton("Back").SetListener(CloseUI);
        UpdateCombatStat();
        CheckShowRankPercentRewardsUI();
    }
}
