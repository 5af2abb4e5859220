/*
 * Lists achievements by category tab, lets the player take finished ones and sends him to the
 * others. OnStart fetches the controllers and hooks up the tabs; after that a tab change, a
 * showing, the "UpdateUI" message and a taken reward lead to UpdateUI, which rebuilds the list
 * from the task controller. The guide points on the tabs are also redrawn on their own when the
 * guide controller reports a change.
 */
namespace Dravo.Client;

/// <summary>Long tasks in groups. Each shows the step at which the player is.</summary>
[Screen("AchievementUI")]
public sealed class UIAchievement : XUI
{
    private const string Point = "actor.achievement";

    private TaskController m_taskCtrl = null!;
    private GuideController m_guideCtrl = null!;
    /// <summary>
    /// Set on closing and read at the next showing: true keeps the tab, false goes back to tab "1".
    /// </summary>
    private bool m_isComingBack;

    public UIAchievement() => isNeedGoBack = true;

    private UIToggleEx Tabs => xWidget<UIToggleEx>("category")!;

    public override void OnStart()
    {
        base.OnStart();
        m_taskCtrl = GlobalManager.main_actor!.GetTaskController()!;
        m_guideCtrl = GlobalManager.main_actor!.GetGuideController()!;
        m_guideCtrl.SetEventListener(Point, this, _ => ShowPoints());
        Tabs.SetListener(UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (!m_isComingBack) Tabs.SetTab("1", false);
        UpdateUI();
    }

    /// <summary>Whoever follows a task finds the others as he left them.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_isComingBack = UIOpenRecordMgr.instance.IsInHistoryList(this);
    }

    [Message]
    public void UpdateUI()
    {
        string group = Tabs.currentTab!.Object.Name;
        XList list = xWidget<XList>("task_list")!;
        list.m_empty = m_taskCtrl.HasAchieved(group) ? "s_growth_complete" : "s_achievement_none";
        list.FillSteadily(m_taskCtrl.GetAchievements(group), static task => task.GetString("type"), FillRow);
        ShowPoints();
    }

    private void ShowPoints()
    {
        // The tab's object name is both the task group and the end of the point's name, so tab "1"
        // asks for "actor.achievement.1".
        foreach (SceneObject tab in Tabs.Object.Children) tab.ShowGuidePoint(m_guideCtrl.IsNeedHandle($"{Point}.{tab.Name}"));
    }

    private void Refresh()
    {
        if (IsActive()) UpdateUI();
    }

    private void FillRow(Widget row, JsonTree task)
    {
        QuestRow step = TaskController.StepOf(task)!;
        int value = task.GetInt("value"), target = step.TargetValue;
        bool isDone = value >= target;
        row.ShowStep(step, WidgetEx.Share(Math.Min(value, target), target));
        row.GetWidget<Label>("name")!.SetTextKey(step.Name);
        row.GetWidget<Label>("desc")!.Text = TaskController.FormatDesc(step.Desc, task, step);
        // The cast keeps the fraction; 3 / 10 in whole numbers would leave the slider at 0 instead
        // of 0.3.
        row.GetWidget<Slider>("done")!.Value = Math.Min(1, value / (float)target);
        row.GetWidget<SpriteWidget>("finish")!.Object.SetActive(isDone);
        row.Object.SetListener(() =>
        {
            if (isDone) UITakeTaskReward.Show(task);
        });
        if (isDone) row.ShowAction("s_take", true, () => m_taskCtrl.TakeTaskReward(task, Refresh));
        else row.ShowAction("s_goto", false, () => TaskController.GotoTask(task, step));
    }
}
