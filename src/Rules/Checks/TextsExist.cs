namespace Dravo.Rules;

/// <summary>Every text key in a table has its English text.</summary>
[DataCheck]
internal sealed class TextsExist : IDataCheck
{
    private static readonly string[] s_members = ["name", "name2", "desc", "title", "levelup_desc"];

    public void Run(GameData data, Report report)
    {
        HashSet<string> known = [.. Directory.GetFiles(Path.Combine(data.Folder, "text"), "*.en.json", SearchOption.AllDirectories)
            .SelectMany(file => JsonTree.Parse(File.ReadAllBytes(file))?.Keys ?? throw new GameDataException($"{file} is no JSON object"))];
        foreach (string table in data.TableNames)
        {
            foreach ((string id, object? row) in data.Tables.Table(table))
            {
                if (row is not JsonTree tree) continue;
                foreach (string key in s_members.Select(member => tree.GetString(member)))
                {
                    if (key.StartsWith("s_", StringComparison.Ordinal) && !known.Contains(key)) report.Error(table, id, $"no English text for {key}");
                }
            }
        }
    }
}
