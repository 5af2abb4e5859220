namespace Dravo.Server.Content;

/// <summary>What the server reads besides tables keeps the same rules: whatever is given away is there.</summary>
[DataCheck]
internal sealed class ServerFilesHold : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        if (!Directory.Exists(ServerFiles.FolderIn(data.Folder))) return; // tables by themselves
        ServerFiles files = new ServerFiles(data.Folder);
        EachRow<GiftRow>("redeem.json", files.RedeemCodes);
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

        void Look<T>(string place, JsonTree row) where T : TableRow, new()
        {
            foreach (var fault in ColumnsHold.FaultsOf<T>(data, row)) report.Error($"server/{place}: {fault}");
        }
    }
}
