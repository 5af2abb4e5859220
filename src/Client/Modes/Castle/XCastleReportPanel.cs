/*
 * Draws one report from the map as a row of a list. SetReport stores the tree and redraws
 * everything from it, so a row can be given another report at any time. The details are built line
 * by line from the "a_player" side, with the captive hero taken from the report itself, and laid
 * out once at the end.
 */
namespace Dravo.Client;

/// <summary>The row of a report from the map: the server's description, and what was gained.</summary>
public sealed class XCastleReportPanel : XUIBehaviour, IBattleReportPanel
{
    private JsonTree m_report = JsonTree.Empty;

    public void SetReport(XUI parent, JsonTree report)
    {
        m_report = report;
        UpdateUI();
    }

    private XLayout xDetails => xWidget<XLayout>("details")!;

    private void UpdateUI()
    {
        string uid = m_report.GetString("uid");
        xLabel("time")!.Text = LocalizationMgr.FormatMoment(m_report.GetTime("time"), "g");
        xLabel("uid")!.Text = GlobalManager.main_actor!.GetMainActorController()!.IsTester ? $"uid:{uid}" : "";
        XLayout details = xDetails;
        // Without clearing, the lines of an earlier report would remain above the new ones.
        details.Clear();
        details.SetCSSTag("report/castle/desc");
        __update_report(details, m_report.GetSubJsonTree("a_player") ?? JsonTree.Empty);
        details.Layout();
        SceneObject watch = xSubObject("play_back")!;
        // Reports without battles, whether the entry is missing or empty, have nothing to replay
        // and show no button.
        watch.SetActive(m_report.GetSubJsonTree("battles") is { Count: > 0 });
        watch.SetListener(() => UIBattleReportDetail.Show(uid));
    }

    private void __update_report(XLayout details, JsonTree side)
    {
        if (Description(side) is { Length: > 0 } text) details.AddText(text);
        if (m_report.GetSubJsonTree("captive_hero") is { } captive)
        {
            HeroController.Bind(captive);
            details.AddHorizontal().AddText(Localization.Get("s_hero_captive")).AddHero(captive);
        }
        // Items gives a flat list of id and count in turn. A single item with id 5021 and count 5
        // becomes "5021", "5"; counts by item such as 5021:5 and 5022:2 become "5021", "5",
        // "5022", "2". An empty list adds no line.
        if (side.GetSubJsonTree("items") is { } items && Items(items) is { Count: > 0 } list) details.AddHorizontal().SetCSSTag("items").AddRewards(JsonTree.Create("item_list", list));
        if (side.GetSubJsonTree("resource") is { } resources) details.AddHorizontal().SetCSSTag("resource").AddRewards(resources);
        // Each partner of a rally gets a line with name and share. Without a rally the loop has
        // nothing to run over, and values that are not trees are passed over.
        foreach (JsonTree partner in (side.GetSubJsonTree("rally_resource.partner_resources") ?? JsonTree.Empty).Values.OfType<JsonTree>())
            details.AddHorizontal().SetCSSTag("parter_resource").AddActorName(partner.GetString("name")).AddRewards(partner);
    }

    private static string Description(JsonTree side)
    {
        string text = Localization.Get(side.GetString("desc"));
        List<string> words = side.GetStringList("ps_list");
        // Words that begin with "s_" are text keys and are translated before they are filled in;
        // others, such as names or numbers, go in unchanged.
        return words.Count == 0 ? text : Localization.Fill(text, [.. words.Select(static word => word.StartsWith("s_", StringComparison.Ordinal) ? Localization.Get(word) : word)]);
    }

    /// <summary>One item with its count, or counts by item.</summary>
    private static List<string> Items(JsonTree items) => items.HaveProperty("id")
        ? [items.GetString("id"), items.GetString("count")]
        : [.. items.Keys.SelectMany(id => (string[])[id, items.GetInt(id).ToString(CultureInfo.InvariantCulture)])];
}
