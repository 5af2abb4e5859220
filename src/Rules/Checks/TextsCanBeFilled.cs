namespace Dravo.Rules;

/// <summary>No screen opens with a text in which a brace lacks its other half.</summary>
[DataCheck]
internal sealed class TextsCanBeFilled : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (string file in GameTexts.EnglishFiles(data.Folder))
            foreach ((string key, object? text) in GameTexts.ReadFile(file))
                if (text is not string written) report.Error($"{Path.GetFileName(file)}, {key}: is no text");
                else if (GameTexts.GapsOf(written) is null) report.Error($"{Path.GetFileName(file)}, {key}: a brace lacks its other half");
    }
}
