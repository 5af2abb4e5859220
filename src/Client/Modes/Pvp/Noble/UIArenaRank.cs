/*
 * Fetches the week's ranking and opens the screen with the reply. The list comes from that reply,
 * whereas the player's own place, stars and reward come from the arena controller, which OnShow
 * must fetch before anything is drawn.
 */
namespace Dravo.Client;

/// <summary>Who has won the most stars this week, and what the player's own place is worth.</summary>
[Screen("ArenaRankUI")]
public sealed class UIArenaRank : XUI
{
    private NobilityArenaController m_arenaCtrl = null!;

    public UIArenaRank() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample]
    public static void Show() => Server.Ask("/arena/getRankList", null, static reply => UIMgr.instance.ShowUI("ArenaRankUI", reply));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_arenaCtrl = GlobalManager.main_actor!.GetArenaController()!;
        Guard.Run(this, ui => ui.Draw(e.ps.GetSubJsonTreeList("rank")));
    }

    public void UpdateNobilityReward()
    {
        // The place is passed counting from 1, so the leader's rank 0 becomes 1 and a player
        // without a place, -1, becomes 0. No mail means no reward, and the note takes the place of
        // the row.
        string? mail = WeeklyReward.MailFor(m_arenaCtrl.rank + 1, m_arenaCtrl.rank_size, UIArenaRule.WeeklyRewards);
        xSubObject("nobility_rewards")!.SetActive(mail is not null);
        Object.GetWidget<XRewardRow>("nobility_rewards")!.SetRewards(mail is null ? null : ConfigManager.tables.Row<MailTemplateRow>(mail));
        xSubObject("no_reward")!.SetActive(mail is null);
    }

    private void Draw(List<JsonTree> ranking)
    {
        xLabel("self_area/rank_desc")!.Text = m_arenaCtrl.rank_desc;
        xLabel("self_area/stars_weekly")!.Text = WidgetEx.Times(m_arenaCtrl.stars_weekly);
        UpdateNobilityReward();
        XList list = Object.GetWidget<XList>("rank_list")!;
        list.ResetScroll();
        // Raised once for each filled row, so the server's order decides the places shown.
        int place = 0;
        list.Fill(ranking, (row, player) =>
        {
            row.Object.GetComponent<XRankRow>()!.SetPlayer(++place, player, WidgetEx.Times(player.GetInt("stars_weekly")));
            row.Object.SetListener(() => UIModeFormationView.Show(row.Object, player.GetString("uid"), "nobility"));
        });
    }
}
