namespace Dravo.Rules;

/// <summary>One key, one text: of two, nobody could say which is shown. Only the text of a screen may replace a shared one.</summary>
[DataCheck]
internal sealed class TextsStandOnce : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        var files = new Dictionary<string, string>();
        foreach (string file in Directory.GetFiles(Path.Combine(data.Folder, "text"), "*.en.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string name = Path.GetFileName(file);
            foreach (string key in JsonTree.Parse(File.ReadAllBytes(file))?.Keys ?? [])
            {
                if (!files.TryAdd(key, name)) report.Error("text", key, $"{name} and {files[key]} both have it");
            }
        }
    }
}
