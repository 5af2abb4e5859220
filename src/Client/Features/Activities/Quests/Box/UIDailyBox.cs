/*
 * Shows one daily box and opens it on request. OnShow reads the index from the event and takes the
 * score, the reward and the box's state from the controllers; OpenBox works on what was read then
 * until the window is shown again. Once the server has answered, the window closes, the reward
 * flies in and the daily page is told to redraw its points and boxes.
 */
namespace Dravo.Client;

/// <summary>What is in one of the day's boxes, and how many points it still needs.</summary>
[Screen("DailyBoxUI")]
public sealed class UIDailyBox : XUI
{
    private const float RewardTime = 1.5f;

    private TaskController m_taskCtrl = null!;
    /// <summary>
    /// Counts from 1, as UIDailyTask passes it: the last box is TaskController.BoxCount.
    /// </summary>
    private int m_index;
    private int m_score;
    private JsonTree m_reward = JsonTree.Empty;

    public static void Show(int index) => UIMgr.instance.ShowUI("DailyBoxUI", JsonTree.Create("index", index));

    [Sample]
    private static void OpenSample() => Show(TaskController.BoxCount);

    public override void OnStart()
    {
        base.OnStart();
        m_taskCtrl = GlobalManager.main_actor!.GetTaskController()!;
        xButton("btn").SetListener(OpenBox);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_index = e.ps!.GetInt("index");
        m_score = m_taskCtrl.dailyScore;
        m_reward = GlobalManager.main_actor!.GetPropController()!.GetSubJsonTree($"daily_active.box.{m_index}.reward") ?? JsonTree.Empty;
        xWidget<XRewardRow>("layout")!.SetRewards(m_reward);
        int missing = m_taskCtrl.GetBoxNeedScore(m_index) - m_score;
        bool isOpened = m_taskCtrl.DailyBoxStatus(m_index);
        SceneObject need = xSubObject("needScore")!;
        // The line and the button exclude each other: with 60 needed and 45 reached it names the
        // missing 15, and at 60 it disappears and the button works.
        need.SetActive(isOpened || missing > 0);
        need.GetComponent<Label>()!.Text = isOpened ? Localization.Get("s_get_daily_end") : Localization.Get("s_need_daily_score", missing);
        xButton("btn")!.IsInteractable = !isOpened && missing <= 0;
    }

    /// <summary>What was in it has come by mail.</summary>
    public override void OnNewDay() => CloseUI();

    private void OpenBox()
    {
        // Here true means that the box may be opened now; that it has been opened already is told
        // by DailyBoxStatus.
        if (!m_taskCtrl.DailyIsBoxOpened(m_index, m_score))
        {
            UIMgr.instance.ShowMessage("s_no_enough_daily_score");
            return;
        }
        JsonTree reward = JsonTree.Create("item_list", m_reward.GetStringList("item"));
        reward.prototype = m_reward;
        Server.Ask("task/openDailyRewardBox", JsonTree.Create("box_id", m_index), () =>
        {
            CloseUI();
            UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", RewardTime, null);
            UIMgr.instance.OnEvent("DailyTaskUI", "UpdateAchievement", null);
            m_taskCtrl.CheckIsHasTaskFinish();
        });
    }
}
