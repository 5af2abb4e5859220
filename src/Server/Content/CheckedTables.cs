using Dravo.Server.Storage;

namespace Dravo.Server.Content;

/// <summary>
/// A world opens only with tables that its players can go on with. They are looked through once, when it meets them.
/// </summary>
internal static class CheckedTables
{
    /// <summary>Setting with the tables that this world has met last, and the program that has looked through them.</summary>
    private const string Met = "tables";

    /// <summary>Setting with the rows that its players may have, also those that only this server has ever had.</summary>
    private const string Given = "given_rows";

    public static void Require(GameContent content, SettingBook settings, RecordBook records)
    {
        GameData data = content.Data;
        var mark = $"{content.Mark} {typeof(DataChecks).Module.ModuleVersionId} {typeof(CheckedTables).Module.ModuleVersionId}";
        if (settings.Text(Met) == mark) return;
        Report own = new Report(data);
        if (settings.Text(Given) is { Length: > 0 } given) GivenRowsStay.Run(data, JsonTree.Parse(given)!, own);
        foreach (var (contest, end) in Activities.Unpaid(records))
            if (data.Tables.Row<ActivityRow>(contest) is null) own.Error("activity", contest, $"is gone, and players wait for its prizes: leave it until they have come, on {end:yyyy-MM-dd}");
        List<string> faults = [.. content.Faults.Union(own.Errors)];
        if (faults.Count > 0) throw CannotStart.WithContent(content.Folder, faults);
        settings.Set(Given, GivenRowsStay.Present(data).ToString());
        settings.Set(Met, mark);
    }
}
