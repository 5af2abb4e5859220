using Dravo.Server.Accounts;
using Dravo.Server.Storage;

namespace Dravo.Server.Content;

/// <summary>
/// A world opens only with files that its players can go on with. Whatever people write for a server is looked through here by the rules
/// (<see cref="DataChecks"/>) once, when a world meets them, the keeper's own settings included. What no rule thinks of
/// is met by somebody who plays with new files (<see cref="Rehearsal"/>).
/// </summary>
/// <param name="mark">Another one for other files, and for another program to look through them.</param>
internal sealed class CheckedFiles(SettingBook settings, string mark)
{
    /// <summary>Setting with the files that this world has met last.</summary>
    private const string Met = "tables";

    /// <summary>Setting with the files and the keeper's settings that go together.</summary>
    private const string Agreed = "agreed_settings";

    /// <summary>Setting with the rows that its players may have, also those that only this server has ever had.</summary>
    private const string Given = "given_rows";

    /// <summary>Setting with the files with which somebody has played once without a failure.</summary>
    private const string Tried = "tried_files";

    public bool AreTried => settings.Text(Tried) == mark;

    /// <param name="translations">The mark of those that this server gives to its players; empty where it gives none.</param>
    public static CheckedFiles Require(GameContent content, string translations, ServerOptions options, JsonTree configuration, SettingBook settings, RecordBook records)
    {
        if (options.IsStage) return new CheckedFiles(settings, "");
        string mark = $"{content.Mark} {translations} {typeof(DataChecks).Module.ModuleVersionId} {typeof(CheckedFiles).Module.ModuleVersionId}";
        bool areNew = settings.Text(Met) != mark;
        // Who plays on this machine reads a damaged translation in English. Whoever comes from elsewhere would get none.
        Task<IReadOnlyList<string>> slips = Task.Run(() => areNew && options.ServesTexts ? GameTexts.SlipsOfTranslations(content.Folder) : []);
        string agreed = Secrets.Digest($"{mark} {configuration}");
        List<string> faults = settings.Text(Agreed) == agreed ? [] : [.. ServerFilesHold.FaultsOfSettings(content, configuration, options.SettingsFile)];
        if (areNew) faults.AddRange(content.Faults.Union(FaultsOfWorld(content.Data, settings, records)));
        faults.AddRange(slips.GetAwaiter().GetResult());
        if (faults.Count > 0) throw CannotStart.WithContent(content.Folder, faults);
        settings.Set(Agreed, agreed);
        if (areNew)
        {
            settings.Set(Given, GivenRowsStay.Present(content.Data).ToString());
            settings.Set(Met, mark);
        }
        return new CheckedFiles(settings, mark);
    }

    /// <summary>Nobody has to try them in this world any more.</summary>
    public void KeepAsTried() => settings.Set(Tried, mark);

    private static IReadOnlyList<string> FaultsOfWorld(GameData data, SettingBook settings, RecordBook records)
    {
        Report own = new Report(data);
        if (settings.Text(Given) is { Length: > 0 } given) GivenRowsStay.Run(data, JsonTree.Parse(given)!, own);
        foreach ((string contest, DateOnly end) in Activities.Unpaid(records))
            if (data.Tables.Row<ActivityRow>(contest) is null) own.Error("activity", contest, $"is gone, and players wait for its prizes: leave it until they have come, on {end:yyyy-MM-dd}");
        return own.Errors;
    }
}
