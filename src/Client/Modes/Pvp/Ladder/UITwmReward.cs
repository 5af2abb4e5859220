/*
 * Draws the result of a won battle from the reply handed to Show. OnShow stores that reply, and
 * Draw and its helpers read it from there, so it has to be set before anything is drawn. A
 * friendly battle compares win chances, a ladder battle compares places, and a ladder reply that
 * carries honour also opens the rank prompt on top.
 */
namespace Dravo.Client;

/// <summary>The end of a won battle on the ladder or against a friend.</summary>
[Screen("TwmRewardUI")]
public sealed class UITwmReward : XUI
{
    private JsonTree m_reward = JsonTree.Empty;

    public UITwmReward()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    /// <summary>
    /// Decides both the heading and whether the reward area is seen at all.
    /// </summary>
    private bool IsFriendCombat => m_reward.GetString("info.type") == "friend_combat";

    public static void Show(JsonTree reward) => UIMgr.instance.ShowUI("TwmRewardUI", reward);

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("old_rank", 9, "rank", 4));

    public override void OnStart()
    {
        base.OnStart();
        xButton("Back").SetListener(Leave);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_reward = e.ps;
        Guard.Run(this, static ui => ui.Draw());
    }

    public override void OnEscape() => Leave();

    private static void Leave() => GlobalManager.instance.currentState?.ReturnToLastUI();

    private void Draw()
    {
        TwmController arena = GlobalManager.main_actor!.GetTwmController()!;
        xSubObject("reward_area")!.SetActive(!IsFriendCombat);
        // Places come from 0 and are shown from 1: old_rank 9 and rank 4 read as 10 and 5.
        if (IsFriendCombat) ShowChange("s_win_chance", Chance("old_win_num", "old_fail_num"), Chance("win_num", "fail_num"));
        else ShowChange("s_rank", $"{m_reward.GetInt("old_rank") + 1}", $"{m_reward.GetInt("rank") + 1}");
        Object.GetWidget<Label>("reward_area/val")!.Text = WidgetEx.Times(arena.bonus_add_honor);
        Object.GetWidget<XHeroViewList>("hero_list")!.hero_list = arena.GetAttackTeamHeros();
        // Without honour in the reply there is no prompt. With ranks 9 and 4 it gets place 5 and a
        // climb of 9 - 4 = 5.
        if (m_reward.GetInt("twm_rank_honor") is > 0 and int honor)
            UITwmRankPrompt.Show(m_reward.GetInt("rank") + 1, m_reward.GetInt("old_rank") - m_reward.GetInt("rank"), honor, null);
        SceneObject statistics = xSubObject("CombatStat")!;
        statistics.SetActive(ConfigManager.misc.SupportCombatStat);
        statistics.SetListener(UICombatStat.Show);
    }

    private void ShowChange(string title, string before, string now)
    {
        xLabel("rank_area/title")!.SetTextKey(title);
        xLabel("rank_area/last_val")!.Text = before;
        xLabel("rank_area/cur_val")!.Text = now;
    }

    private string Chance(string won, string lost) => WinChance(m_reward.GetInt("info." + won), m_reward.GetInt("info." + lost));

    /// <summary>
    /// No wins gives 0 at once, which also keeps 0 won and 0 lost from dividing by zero. Otherwise
    /// 2 won and 1 lost gives 0.67, and a tie goes to the even digit: 1 of 8 is 0.125 and becomes
    /// 0.12.
    /// </summary>
    public static string WinChance(int won, int lost) =>
        LocalizationMgr.Habits.Percent(won == 0 ? 0 : Math.Round((double)won / (won + lost), 2, MidpointRounding.ToEven));
}
