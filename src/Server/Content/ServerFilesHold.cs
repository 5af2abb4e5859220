/*
 * Checks the JSON in the server folder against row types and reports each fault with the place
 * where it is written. Run goes through the redeem codes, role names, village and features of a
 * content folder. It leaves out server.json, because FaultsOfSettings judges the merged settings
 * that CheckedFiles hands it before a world opens. Both take column faults from ColumnsHold and
 * places from WrittenFile.
 */
namespace Dravo.Server.Content;

/// <summary>What the server reads besides tables keeps the same rules: whatever is given away is there.</summary>
[DataCheck]
internal sealed class ServerFilesHold : IDataCheck
{
    private const string Settings = "server/server.json";

    /// <summary>The settings in force, whether they stand in the content or in a file of the keeper's own.</summary>
    public static IEnumerable<string> FaultsOfSettings(GameContent content, JsonTree settings, string? own)
    {
        foreach ((string column, string fault) in ColumnsHold.FaultsOf<SettingsRow>(content.Data, settings, ServerConfiguration.OfClients)) yield return $"{PlaceOf(column)}: {fault}";
        // A fault only when both hold: the account book doesn't know the platform's visitors, and
        // channel_key is empty.
        if (settings.GetString("login_platform") is var platform && !Accounts.AccountBook.KnowsVisitorsOf(platform) && settings.GetString("channel_key").Length == 0)
            yield return $"{PlaceOf("login_platform")}: login_platform is {platform}, and a service other than {Accounts.AccountBook.Platform} needs a channel_key, by which it proves who signs in";

        // The keeper's own file is searched first, then server.json; a column found in neither is
        // reported under the bare file name.
        string PlaceOf(string column) => own is not null && WrittenFile.Place(own, own, column) is { } place ? place
            : WrittenFile.Place(Path.Combine(content.Folder, Settings), Settings, column) ?? Settings;
    }

    public void Run(GameData data, Report report)
    {
        // Without this return, ServerFiles would throw on the missing folder.
        if (!Directory.Exists(ServerFiles.FolderIn(data.Folder))) return; // tables by themselves
        ServerFiles files = new ServerFiles(data.Folder);
        Look<VillageRow>("village.json", files.Village);
        EachRow<GiftRow>("redeem.json", files.RedeemCodes);
        foreach (string code in files.RedeemCodes.Keys.Where(static code => code.Contains('.') || code != code.Trim()))
            report.Error($"{PlaceOf("redeem.json", code)}, row {code}: nobody can redeem a code with a dot in it or a blank around it");
        EachRow<RoleNamesRow>("role_names.json", files.RoleNames);
        // GameContent.RoleNames falls back to this row for a language without one of its own, and
        // has nothing after it.
        if (!files.RoleNames.ContainsKey(Languages.EnglishCode)) report.Error($"server/role_names.json, row {Languages.EnglishCode}: missing, and other languages may need it");
        foreach ((string name, JsonTree file) in files.Features)
        {
            Look<FeatureFileRow>(name, file);
            foreach ((string[]? way, string text) in TextsIn(file.GetSubJsonTree("record") ?? JsonTree.Empty, ["record"]))
                report.Error($"{PlaceOf(name, way)}: {string.Join('.', way)} is {text}, and players begin with numbers, lists and empty texts");
        }
        // Called only for its exception: two files that give the same key throw, unless both
        // values are trees or both are lists.
        FeatureFiles.Together(files.Features);

        void EachRow<T>(string name, JsonTree rows) where T : TableRow, new()
        {
            foreach ((string id, object? row) in rows)
                if (row is JsonTree tree) Look<T>(name, tree, id);
                else report.Error($"{PlaceOf(name, id)}, row {id}: is no object");
        }

        void Look<T>(string name, JsonTree tree, params string[] row) where T : TableRow, new()
        {
            // A fault in column c of row A is looked up under A, c and gets ", row A"; a file
            // without rows passes none.
            foreach ((string column, string fault) in ColumnsHold.FaultsOf<T>(data, tree)) report.Error($"{PlaceOf(name, [.. row, column])}{string.Concat(row.Select(static id => $", row {id}"))}: {fault}");
        }

        // Walks down nested trees: {"a":{"b":"x"}} under record gives record.a.b with x. Texts
        // inside lists are not looked at.
        static IEnumerable<(string[] Way, string Text)> TextsIn(JsonTree tree, string[] way) => tree.SelectMany(member => member.Value switch
        {
            JsonTree inner => TextsIn(inner, [.. way, member.Key]),
            string { Length: > 0 } text => [([.. way, member.Key], text)],
            _ => [],
        });

        string PlaceOf(string name, params string[] way) => WrittenFile.Place(Path.Combine(ServerFiles.FolderIn(data.Folder), name), $"server/{name}", way) ?? $"server/{name}";
    }
}
