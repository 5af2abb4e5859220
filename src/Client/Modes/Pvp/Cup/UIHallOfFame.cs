/*
 * Lists the players of a zone with how often each reached the stages of the cup. OnStart builds
 * the zone tabs with UpdateUI as their callback, and OnShow calls it for the zone seen last.
 * UpdateUI asks the controller and fills the rows when the reply comes.
 */
namespace Dravo.Client;

/// <summary>Who has come how far in all the cups of a zone.</summary>
[Screen("HallOfFameUI")]
public sealed class UIHallOfFame : XUI
{
    private const int ShownRows = 20;

    /// <summary>
    /// Pairs a row's label with the key of its number in the reply; the two names differ for all
    /// but the champion.
    /// </summary>
    private static readonly (string Label, string Count)[] s_counts =
        [("champion", "champion"), ("runnerUp", "second"), ("top4", "four"), ("top8", "eight"), ("top16", "sixteen")];

    private string m_zoneID = "1";

    public UIHallOfFame() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    private XZoneTabs Tabs => Object.GetWidget<XZoneTabs>("ZoneWidget")!;

    public override void OnStart()
    {
        base.OnStart();
        Tabs.Build(UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI(m_zoneID);
    }

    public void UpdateUI(string id)
    {
        m_zoneID = id;
        Action<JsonTree> fill = WhileShown<JsonTree>(reply =>
        {
            int place = 0;
            Object.GetWidget<XList>("rank_list")!.Fill(reply.GetSubJsonTreeList("rank"), (row, player) => Fill(row, ++place, player));
            // The tab lights up together with the rows, and from the id of this request, so the
            // lit tab matches the list that was just filled.
            Tabs.Light(id);
        });
        GlobalManager.main_actor!.GetWorldRankMatchController()!.GetHallOfFameRank(id, ShownRows, reply => fill(reply));
    }

    private static void Fill(Widget row, int place, JsonTree player)
    {
        row.GetWidget<XRankNo>("rankNo")!.SetNo(place);
        row.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
        row.GetWidget<Label>("nation_name")!.Text = NationMgr.instance.GetNationName(player.GetString("nation_id"));
        foreach ((string label, string count) in s_counts) row.GetWidget<Label>(label)!.SetInt(player.GetInt(count));
        row.Object.SetListener(() => UIModeFormationView.Show(row.Object, player.GetString("uid"), "world_rank"));
    }
}
