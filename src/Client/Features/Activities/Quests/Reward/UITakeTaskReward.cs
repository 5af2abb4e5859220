/*
 * Shows the reward of one finished task and takes it when the button or the screen is clicked.
 * Both ways end in Take, which closes the window first and then asks the task controller for the
 * reward.
 */
namespace Dravo.Client;

/// <summary>One finished task and its reward.</summary>
[Screen("TakeTaskRewardUI")]
public sealed class UITakeTaskReward : XUI
{
    private JsonTree? m_task;

    public static void Show(JsonTree task) => UIMgr.instance.ShowUI("TakeTaskRewardUI", JsonTree.Create("task", task));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetTaskController()!.GetAllAchievements()[0]);

    public override void OnStart()
    {
        base.OnStart();
        xButton("ok").SetListener(Take);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_task = e.ps?.GetSubJsonTree("task");
        if (m_task is null || TaskController.StepOf(m_task) is not { } step) return;
        xLabel("name")!.SetTextKey(step.Name);
        xWidget<XRewardRow>("reward_layout")!.SetRewards(step);
    }

    /// <summary>Nobody leaves a reward lying.</summary>
    public override void OnClickScreen() => Take();

    private void Take()
    {
        CloseUI();
        // Without a task in the event there is nothing to ask for, and the click only closes.
        if (m_task is null) return;
        GlobalManager.main_actor!.GetTaskController()!.TakeTaskReward(m_task, static () =>
        {
            // Take does not look at which list the task came from, so both pages are told to
            // redraw.
            UIMgr.instance.OnEvent("DailyTaskUI", "UpdateUI", null);
            UIMgr.instance.OnEvent("AchievementUI", "UpdateUI", null);
        });
    }
}
