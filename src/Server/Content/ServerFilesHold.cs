namespace Dravo.Server.Content;

/// <summary>What the server reads besides tables keeps the same rules: whatever is given away is there.</summary>
[DataCheck]
internal sealed class ServerFilesHold : IDataCheck
{
    /// <summary>The settings that a keeper has put in place of these.</summary>
    public static void Require(GameContent content, JsonTree own, string file)
    {
        JsonTree all = content.Settings.Clone();
        all.Replace(own);
        List<string> faults = [.. ColumnsHold.FaultsOf<SettingsRow>(content.Data, all, ServerConfiguration.OfClients).Select(fault => $"{file}: {fault}")];
        if (faults.Count > 0) throw CannotStart.WithContent(content.Folder, faults);
    }

    public void Run(GameData data, Report report)
    {
        if (!Directory.Exists(ServerFiles.FolderIn(data.Folder))) return; // tables by themselves
        ServerFiles files = new ServerFiles(data.Folder);
        Look<SettingsRow>("server.json", files.Settings, ServerConfiguration.OfClients);
        Look<VillageRow>("village.json", files.Village);
        EachRow<GiftRow>("redeem.json", files.RedeemCodes);
        foreach (var code in files.RedeemCodes.Keys.Where(static code => code.Contains('.') || code != code.Trim())) report.Error($"server/redeem.json, row {code}: nobody can redeem a code with a dot in it or a blank around it");
        EachRow<RoleNamesRow>("role_names.json", files.RoleNames);
        if (!files.RoleNames.ContainsKey(Languages.EnglishCode)) report.Error($"server/role_names.json, row {Languages.EnglishCode}: missing, and other languages may need it");
        foreach (var (name, file) in files.Features) Look<FeatureFileRow>(name, file);
        FeatureFiles.Together(files.Features);

        void EachRow<T>(string name, JsonTree rows) where T : TableRow, new()
        {
            foreach (var (id, row) in rows)
                if (row is JsonTree tree) Look<T>($"{name}, row {id}", tree);
                else report.Error($"server/{name}, row {id}: is no object");
        }

        void Look<T>(string place, JsonTree row, IReadOnlySet<string>? others = null) where T : TableRow, new()
        {
            foreach (var fault in ColumnsHold.FaultsOf<T>(data, row, others)) report.Error($"server/{place}: {fault}");
        }
    }
}
