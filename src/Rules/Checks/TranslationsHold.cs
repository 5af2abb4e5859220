using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>A translation has the gaps and the colours of its English text, and belongs to a text that there is.</summary>
[DataCheck(IsForTests = true)]
internal sealed partial class TranslationsHold : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        JsonTree english = GameTexts.ReadEnglish(data.Folder);
        foreach (Language language in Languages.All)
        {
            string path = GameTexts.TranslationFile(data.Folder, language.Code);
            if (!File.Exists(path)) continue;
            HashSet<string> seen = [];
            foreach (Translation text in PoFile.Read(path).Texts)
            {
                if (!seen.Add(text.Key)) report.Error($"{language.Code}.po: {text.Key} is there twice");
                else if (!english.ContainsKey(text.Key)) report.Error($"{language.Code}.po: there is no text {text.Key} any more; ./texts {language.Code} takes it out");
                else if (text.Text.Length > 0 && (GameTexts.GapsOf(text.Text) is null || !MarksOf(text.English).SetEquals(MarksOf(text.Text))))
                    report.Error($"{language.Code}.po: {text.Key} has lost or gained a gap or a colour: {text.Text}");
            }
        }
    }

    /// <summary>Gaps by number or name, however often and in whichever form, and colours.</summary>
    private static HashSet<string> MarksOf(string text) => [.. Marks().Matches(text).Select(static mark => mark.Value)];

    [GeneratedRegex(@"(?<=\{)[^}:]*|\[[0-9A-Fa-f]{6}\]|\[-\]|\[/?url[^\]]*\]")]
    private static partial Regex Marks();
}
