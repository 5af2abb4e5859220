namespace Dravo.Rules;

/// <summary>Tables that may lose rows, but not all of them: screens would stay half drawn, and requests would fail.</summary>
[DataCheck]
internal sealed class TablesAreFilled : IDataCheck
{
    private static readonly string[] s_needed =
    [
        "title", "skinList", "ride", "mount_type", "form", "aureole_star", "fetter", "hero_collection", "xilian_limit", "gem_req",
        "mainline", "mainline_area", "dungeons", "endless_level", "endless_monster", "land", "formation_req", "union_boss", "world_boss", "world_rank_match",
        "shop", "mall", "currency", "task", "signin", "signin_list", "mail_template", "help", "tip", "tip_category"
    ];

    public void Run(GameData data, Report report)
    {
        foreach (string table in s_needed.Union(RunsHaveNoGaps.Runs).Union(NamedRowsAreThere.Tables))
            if (data.Tables.Table(table).Count == 0) report.Error($"tables/{table}: empty, and the game can't do without it");
    }
}
