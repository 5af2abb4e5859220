/*
 * Announces a change of seat, upwards or downwards, in one window. ShowUp and ShowDown send the
 * direction as a number, and Draw picks the title and text by it. The seat is not sent but read
 * from the arena controller, so that must hold the new seat before the window opens. A touch
 * closes it, and closing triggers the check for a review request.
 */
namespace Dravo.Client;

/// <summary>The player sits elsewhere now; a touch anywhere closes it.</summary>
[Screen("NobilityLevelUpUI")]
public sealed class UINobilityLevelup : XUI
{
    /// <summary>
    /// The values start at 1, so an unset state of 0 shows neither title; the text then falls to
    /// the one for DOWN.
    /// </summary>
    public enum State { UP = 1, DOWN = 2 }

    private State m_state;

    public UINobilityLevelup()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
        holdsNews = true;
    }

    [Sample] public static void ShowUp() => Show(State.UP);

    public static void ShowDown() => Show(State.DOWN);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_state = e.ps.GetEnum<State>("state");
        Guard.Run(this, static ui => ui.Draw());
    }

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) GlobalManager.main_actor?.GetReviewController()?.CheckAskForReview(0);
    }

    private static void Show(State state) => UIMgr.instance.ShowUI("NobilityLevelUpUI", JsonTree.Create("state", (int)state));

    private void Draw()
    {
        NobilityRow seat = GlobalManager.main_actor!.GetArenaController()!.nobility ?? new();
        xSubObject("UpTitle")!.SetActive(m_state == State.UP);
        xSubObject("DownTitle")!.SetActive(m_state == State.DOWN);
        Object.GetWidget<SpriteWidget>("icon")!.SetSpriteName(seat.Icon);
        string title = m_state == State.UP ? "s_nobility_up_daily_reward_title" : "s_nobility_down_daily_reward_title";
        xLabel("nobility_reward")!.Text = Localization.Get(title, Localization.Get(seat.Name));
        // The goods are those of the daily mail that belongs to the seat.
        Object.GetWidget<XRewardRow>("goods")!.SetRewards(ConfigManager.tables.Row<MailTemplateRow>(seat.DailyMailId));
    }
}
