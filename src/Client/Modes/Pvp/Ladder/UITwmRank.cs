/*
 * Asks the server for the ladder's ranking and opens the screen with the reply, so the window
 * appears only once there is something to list. Each row then shows one player and opens his team
 * at a touch.
 */
namespace Dravo.Client;

/// <summary>The ladder from its top.</summary>
[Screen("TwmRankUI")]
public sealed class UITwmRank : XUI
{
    private const int ShownPlaces = 10;

    public UITwmRank() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample]
    public static void Show() => Server.Ask("/twm/getRankList", null, static reply => UIMgr.instance.ShowUI("TwmRankUI", reply));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        List<JsonTree> ranking = e.ps.GetSubJsonTreeList("rank");
        TwmController ladder = GlobalManager.main_actor!.GetTwmController()!;
        // The vaguer text needs both the switch and a rank above 10; otherwise the ladder's own
        // description stands.
        xLabel("rank_desc")!.Text = UITwm.HidesPlaces && ladder.rank > ShownPlaces ? Localization.Get("s_arena_rank_desc_no_rank") : ladder.rank_desc;
        XList list = Object.GetWidget<XList>("rank_list")!;
        list.ResetScroll();
        // The callback counts the places itself, so the rows must be filled from the top down.
        int place = 0;
        list.Fill(ranking, (row, player) => Fill(row, ++place, player));
    }

    private static void Fill(Widget row, int place, JsonTree player)
    {
        row.Object.GetComponent<XRankRow>()!.SetPlayer(place, player, WidgetEx.Level(player.GetInt("level")));
        row.Object.SetListener(() => UISimpleHeroList.QueryAndShowActorFormation(player.GetString("uid"), "arena"));
    }
}
