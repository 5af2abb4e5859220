using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Castles by what they have looted, or players by what they did for a festival.</summary>
[Screen("WorldMapRankUI")]
public sealed class UIWorldMapRank : XUI
{
    public enum RANK_TYPE { WORLDMAP = 1, CULTURE = 2 }

    private RANK_TYPE m_type;

    public UIWorldMapRank() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowWorldRank() => Server.Ask("/castle/getCastleRankInfo", null, static reply => Show(reply, RANK_TYPE.WORLDMAP));

    public static void ShowCultureRank(string id) =>
        GlobalManager.main_actor!.GetActivityController()!.GetActivityRankList(id, static reply => Show(reply, RANK_TYPE.CULTURE));

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("rank", new List<JsonTree>
    {
        JsonTree.Create("nobility", 3, "name", "Maren Vale", "score", 1240), JsonTree.Create("nobility", 0, "name", "Oswin", "score", 90),
    }), RANK_TYPE.CULTURE);

    private static void Show(JsonTree reply, RANK_TYPE type)
    {
        reply.SetInt("type", (int)type);
        UIMgr.instance.ShowUI("WorldMapRankUI", reply);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_type = (RANK_TYPE)e.ps.GetInt("type");
        if (m_type is not (RANK_TYPE.WORLDMAP or RANK_TYPE.CULTURE)) return;
        bool isCulture = m_type == RANK_TYPE.CULTURE;
        xLabel("Title")!.SetTextKey("s_rank_list");
        xLabel("title2")!.SetTextKey(isCulture ? "s_nobility_info" : "s_belong_nation");
        xLabel("title4")!.SetTextKey(isCulture ? "s_culture_value" : "s_loot_total_resource");
        List<(int No, JsonTree Row)> rows = [.. e.ps.GetSubJsonTreeList("rank").Select(static (row, i) => (i + 1, row))];
        xWidget<XList>("rank_list")!.Fill(rows, (line, one) => FillRow(line, one.No, one.Row));
    }

    private void FillRow(Widget line, int no, JsonTree row)
    {
        line.GetWidget<Label>("rankNo/rankLbl")!.Text = "";
        line.Object.FindSubObjectRecursive("rankNo")!.GetComponent<XRankNo>()!.SetNo(no);
        line.GetWidget<Label>("nation_name")!.Text = m_type == RANK_TYPE.CULTURE
            ? Localization.Get(ConfigManager.GetConfig("nobility", row.GetString("nobility"))?.GetString("name") ?? "")
            : NationMgr.instance.GetNationName(row.GetString("nation_id"));
        line.GetWidget<Label>("name")!.SetActorName(Localization.Get(row.GetString("name")));
        line.GetWidget<Label>("value")!.Text = WidgetEx.Digits(row.GetInt("score"));
        bool isOwn = row.GetString("name") == GlobalManager.main_actor!.GetMainActorController()!.actor_name;
        line.IsSelected = isOwn;
        foreach (string part in (string[])["nation_name", "name", "value", "rankLbl"])
            line.GetWidget<Label>(part)!.TextColour = isOwn ? XColorTable.NameToColor("yellow") : null;
    }
}
