/*
 * Shows one ranking screen for two sources, the castle ranks of the server and the rank list of an
 * activity. Both answers go through Show, which adds the type to the data and opens the screen.
 * OnShow picks the headings by that type and fills the list, and ShowPlayer uses the type again to
 * decide between nation and nobility.
 */
namespace Dravo.Client;

/// <summary>Who has carried home most from other castles, or who leads in a festival.</summary>
[Screen("WorldMapRankUI")]
public sealed class UIWorldMapRank : XUI
{
    /// <summary>
    /// The number travels in the screen's parameters, and OnShow turns it back into the type.
    /// </summary>
    public enum RANK_TYPE { WORLDMAP = 1, CULTURE = 2 }

    /// <summary>
    /// The labels of a row that ShowPlayer colours; one that is missing in a row is skipped.
    /// </summary>
    private static readonly string[] s_labels = ["nation_name", "name", "value", "rankLbl"];

    private RANK_TYPE m_type;

    public UIWorldMapRank() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Road("castle_ranks", Feature = "WorldMapUI")]
    public static void ShowWorldRank() => Server.Ask("/castle/getCastleRankInfo", new JsonTree(), static reply => Show(reply, RANK_TYPE.WORLDMAP));

    public static void ShowCultureRank(string id) =>
        GlobalManager.main_actor!.GetActivityController()!.GetActivityRankList(id, static reply => Show(reply, RANK_TYPE.CULTURE));

    [Sample]
    private static void OpenSample()
    {
        // Where the road is closed, the sample shows one made-up row and needs no answer from the
        // server.
        if (!Roads.IsClosed("castle_ranks")) ShowWorldRank();
        else UIMgr.instance.ShowUI("WorldMapRankUI", JsonTree.Create("type", (int)RANK_TYPE.CULTURE, "rank", new List<JsonTree> { JsonTree.Create("nobility", 3, "name", "Rowan", "score", 1200) }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_type = (RANK_TYPE)e.ps.GetInt("type");
        // With another type nothing is filled, as neither set of headings would fit.
        if (m_type is not (RANK_TYPE.WORLDMAP or RANK_TYPE.CULTURE)) return;
        bool isWorld = m_type == RANK_TYPE.WORLDMAP;
        xLabel("title")!.SetTextKey("s_rank_list");
        xLabel("title2")!.SetTextKey(isWorld ? "s_belong_nation" : "s_nobility_info");
        xLabel("title4")!.SetTextKey(isWorld ? "s_loot_total_resource" : "s_culture_value");
        // The place comes from the order of the rows, not from the score. Index runs from 0, so 1
        // is added. Entries that are no tree stay in as null and keep their place: in A, null, C
        // the last is still third.
        xWidget<XVirtualList>("rank_list")!.Fill([.. Rows(e.ps.GetObject("rank")).Index()], (row, one) =>
        {
            if (one.Item is { } player) ShowPlayer(row.Object, one.Index + 1, player);
        });
    }

    private static void Show(JsonTree reply, RANK_TYPE type)
    {
        // The type is put beside the rank, since OnShow reads both from the same parameters.
        JsonTree ps = reply.CopyTrees();
        ps.SetInt("type", (int)type);
        UIMgr.instance.ShowUI("WorldMapRankUI", ps);
    }

    /// <summary>
    /// The ranking may be a tree, whose keys are ignored, or a list. Anything else, null included,
    /// gives an empty ranking.
    /// </summary>
    private static List<JsonTree?> Rows(object? rank) => rank switch
    {
        JsonTree tree => [.. tree.Values.Select(static row => row as JsonTree)],
        System.Collections.IEnumerable list => [.. list.Cast<object?>().Select(static row => row as JsonTree)],
        _ => [],
    };

    private void ShowPlayer(SceneObject row, int place, JsonTree player)
    {
        row.GetWidget<XRankNo>("rankNo")!.SetNo(place);
        row.GetWidget<Label>("nation_name")!.SetTextKey(m_type == RANK_TYPE.WORLDMAP
            ? NationMgr.instance.GetNationName(player.GetString("nation_id"))
            : ConfigManager.tables.Row<NobilityRow>(player.GetString("nobility"))?.Name);
        row.GetWidget<Label>("name")!.SetActorName(Localization.Get(player.GetString("name")));
        row.GetWidget<Label>("value")!.Text = LocalizationMgr.FormatNumber(player.GetInt("score"));
        bool isOwn = GlobalManager.main_actor!.GetRankController()!.IsOwn(player);
        // White is set as well as yellow, because a row of the virtual list may have shown the
        // player himself before.
        foreach (string label in s_labels)
            if (row.FindSubObjectRecursive(label)?.GetComponent<Label>() is { } text) text.TextColour = XColorTable.NameToColor(isOwn ? "yellow" : "white");
    }
}
