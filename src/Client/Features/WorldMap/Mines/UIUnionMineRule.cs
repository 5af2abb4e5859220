/*
 * Explains the rules of one of three topics, chosen by the "type" parameter. Begin writes the
 * title and two paragraphs and empties the table; mines and world bosses then add rows from their
 * config tables, while the guild boss has text alone. Rows go through AddRow, and Layout comes
 * last, once they are all there.
 */
namespace Dravo.Client;

/// <summary>The rules of mines, guild bosses and world bosses, with what their tables say.</summary>
[Screen("UnionMineRuleUI")]
public sealed class UIUnionMineRule : XUI
{
    public enum TYPE { TYPE_UNION_MINE = 1, TYPE_UNION_BOSS = 2, TYPE_WORLD_BOSS = 3 }

    private const float CellWidth = 230;

    public UIUnionMineRule() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    private XLayout Table => xWidget<XLayout>("layout")!;

    public static void Show(TYPE type) => UIMgr.instance.ShowUI("UnionMineRuleUI", JsonTree.Create("type", (int)type));

    [Sample]
    private static void OpenSample() => Show(TYPE.TYPE_UNION_MINE);

    /// <summary>
    /// The level serves as the row's id. An id that the table doesn't know gives an empty string.
    /// </summary>
    public static string GetWorldBossLevelString(int level) =>
        ConfigManager.tables.Row<WorldBossRow>(level.ToString(CultureInfo.InvariantCulture))?.LevelTag ?? "";

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        switch ((TYPE)e.ps.GetInt("type"))
        {
            case TYPE.TYPE_UNION_MINE: ShowMine(); break;
            case TYPE.TYPE_UNION_BOSS: Begin("s_union_boss"); break;
            case TYPE.TYPE_WORLD_BOSS: ShowWorldBosses(); break;
        }
    }

    private void Begin(string topic)
    {
        // The topic is the front part of the text keys: "s_world_boss" leads to
        // "s_world_boss_rule_title".
        xLabel("title")!.SetTextKey($"{topic}_rule_title");
        xLabel("rule_text_1")!.SetTextKey($"{topic}_rule_text_1");
        xLabel("rule_text_2")!.SetTextKey($"{topic}_rule_text_2");
        // Rows are added, not replaced, so without this those of an earlier topic could remain.
        Table.Clear();
    }

    private void ShowMine()
    {
        Begin("s_union_mine");
        Table.SetCSSTag("union_mine/rule_title");
        AddRow(Localization.Get("s_union_mine_rule_open_time"), Localization.Get("s_union_mine_rule_occupy_time"));
        Table.AddHorizontal().AddEmptyRow(20);
        List<UnionMineOccupyTimeRow> bands = [.. ConfigManager.tables.Rows<UnionMineOccupyTimeRow>()];
        for (int i = 0; i < bands.Count; i++)
        {
            List<int> hours = bands[i].MineOpenTime;
            // The first band names only its upper hour and the last only its lower one, as they
            // are open on the other side; those between name both. With three bands, 0 uses
            // hours[1], 1 uses both and 2 uses hours[0]. A single band counts as the first.
            string since = i == 0 ? Text("s_union_mine_rule_time_1", hours[1])
                : i == bands.Count - 1 ? Text("s_union_mine_rule_time_3", hours[0]) : Text("s_union_mine_rule_time_2", hours[0], hours[1]);
            AddRow(since, Text("s_rally_minute", bands[i].MineOccupyNeedTime));
        }
        Table.Layout();
    }

    private void ShowWorldBosses()
    {
        Begin("s_world_boss");
        foreach (WorldBossRow boss in ConfigManager.tables.Rows<WorldBossRow>())
        {
            // Each boss needs two entries here, the lowest and the highest level.
            List<int> band = boss.LevelRange;
            AddRow(Text("s_boss_level_name", GetWorldBossLevelString(boss.Type)), $"{WidgetEx.Level(band[0])} - {WidgetEx.Level(band[1])}");
        }
        Table.Layout();
    }

    private void AddRow(string first, string second)
    {
        XLayout row = Table.AddHorizontal().SetCSSTag("union_mine/rule");
        // Both cells have the same least width, so that the columns line up from row to row.
        row.AddVertical().SetMinWidth(CellWidth).AddText(first);
        row.AddVertical().SetMinWidth(CellWidth).AddText(second);
    }

    private static string Text(string key, params object[] words) => Localization.Get(key, words);
}
