/*
 * Runs the task panel of the awakening screen, which UpdateBottom refreshes through ShowTask. One
 * button has three uses, tried in this order: claim the star of a finished task, go to the level
 * of the task under way, or take the task. Taking and quitting hand ShowTask to the server call as
 * callback, so the panel is drawn again from the new state.
 */
namespace Dravo.Client;

/// <summary>The deed that earns this hero's next star without any stones, if he has one.</summary>
public sealed partial class UIHeroAwake
{
    private void ShowTask()
    {
        (string uid, string id) = (m_hero.Uid, m_hero.Id);
        HeroAwakeTaskRow? task = m_awakeCtrl.GetCurrentTaskCfg(uid);
        // A task can match the hero's star and still be hidden, because the player's own level
        // must reach the task's.
        if (GlobalManager.main_actor!.GetPropController()!.GetInt("level") < AwakeController.GetNeedLevelByHero(id)) task = null;
        xSubObject("task")!.SetActive(task is not null);
        if (task is null) return;
        string taskId = task.Id;
        bool isDone = m_awakeCtrl.GetTaskProp(taskId)?.GetBool("done") == true, isTaken = m_awakeCtrl.GetCurrentTaskID() == taskId;
        xLabel("task_desc")!.Text = AwakeController.DescribeTask(task);
        Object.GetWidget<Label>("task_do/Text")!.SetTextKey(isDone ? "s_awake_task_star" : isTaken ? "s_item_go" : "s_awake_task_take");
        xSubObject("task_do")!.ShowGuidePoint(isDone);
        xButton("task_do")!.SetListener(() =>
        {
            if (isDone) AwakeController.DoAwake(uid, () => Celebrate(id));
            else if (isTaken) GlobalManager.main_actor!.GetMainlineController()!.ShowLevelUI(task.MainlineLevelId, true);
            else AwakeController.SetCurrentTaskID(taskId, ShowTask);
        });
        xSubObject("task_quit")!.SetActive(isTaken && !isDone);
        xButton("task_quit")!.SetListener(() => AwakeController.QuitCurrentTask(ShowTask));
    }

    private void Celebrate(string heroId)
    {
        // This must be set before closing, since OnClose reads it to decide whether to refresh the
        // red points.
        needCheckRed = true;
        CloseUI();
        UIHeroStarUpgrade.Show(heroId);
    }
}
