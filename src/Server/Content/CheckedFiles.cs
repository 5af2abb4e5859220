using Dravo.Server.Storage;

namespace Dravo.Server.Content;

/// <summary>
/// A world opens only with files that its players can go on with. Whatever people write for a server is looked through here: first by the rules
/// (<see cref="DataChecks"/>), then by somebody who plays with it (<see cref="Rehearsal"/>). Both happen once, when a world meets the files; the
/// keeper's own settings are looked through each time.
/// </summary>
/// <param name="mark">Another one for other files, and for another program to look through them.</param>
internal sealed class CheckedFiles(GameContent content, SettingBook settings, string mark)
{
    /// <summary>Setting with the files that this world has met last.</summary>
    private const string Met = "tables";

    /// <summary>Setting with the rows that its players may have, also those that only this server has ever had.</summary>
    private const string Given = "given_rows";

    /// <summary>Nobody has played with these files in this world.</summary>
    public bool AreNew { get; } = settings.Text(Met) != mark;

    public static CheckedFiles Require(GameContent content, ServerOptions options, JsonTree configuration, SettingBook settings, RecordBook records)
    {
        if (options.IsStage) return new CheckedFiles(content, settings, "");
        var texts = options.ServesTexts ? GameTexts.MarkOfTranslations(content.Folder) : "";
        CheckedFiles files = new CheckedFiles(content, settings, $"{content.Mark} {texts} {typeof(DataChecks).Module.ModuleVersionId} {typeof(CheckedFiles).Module.ModuleVersionId}");
        List<string> faults = [.. ServerFilesHold.FaultsOfSettings(content, configuration, options.SettingsFile)];
        if (files.AreNew) faults.AddRange(content.Faults.Union(FaultsOfWorld(content.Data, settings, records)));
        // Who plays on this machine reads a damaged translation in English. Whoever comes from elsewhere would get none.
        if (files.AreNew && options.ServesTexts) faults.AddRange(GameTexts.SlipsOfTranslations(content.Folder));
        if (faults.Count > 0) throw CannotStart.WithContent(content.Folder, faults);
        return files;
    }

    /// <summary>From now on this world knows them.</summary>
    public void Keep()
    {
        settings.Set(Given, GivenRowsStay.Present(content.Data).ToString());
        settings.Set(Met, mark);
    }

    private static IReadOnlyList<string> FaultsOfWorld(GameData data, SettingBook settings, RecordBook records)
    {
        Report own = new Report(data);
        if (settings.Text(Given) is { Length: > 0 } given) GivenRowsStay.Run(data, JsonTree.Parse(given)!, own);
        foreach (var (contest, end) in Activities.Unpaid(records))
            if (data.Tables.Row<ActivityRow>(contest) is null) own.Error("activity", contest, $"is gone, and players wait for its prizes: leave it until they have come, on {end:yyyy-MM-dd}");
        return own.Errors;
    }
}
