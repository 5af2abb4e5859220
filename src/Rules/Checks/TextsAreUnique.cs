namespace Dravo.Rules;

/// <summary>A key stands for one text: of two, chance would choose.</summary>
[DataCheck(IsForTests = true)]
internal sealed class TextsAreUnique : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        Dictionary<string, string> first = new Dictionary<string, string>();
        foreach (string file in GameTexts.EnglishFiles(data.Folder))
            foreach (string key in GameTexts.ReadFile(file).Keys)
                if (!first.TryAdd(key, file)) report.Error($"{Path.GetFileName(file)}: text {key} is also in {Path.GetFileName(first[key])}");
    }
}
