using System.Text;
using Dravo.Engine.Style;
using Dravo.Engine.Text;
using Dravo.Engine.Ui;

namespace Dravo.Tests.Ui;

/// <summary>What has room in English has room in each language. Say it shorter, or give the label more room.</summary>
[Collection("client")]
public sealed class LanguageRoomTests
{
    private readonly Dictionary<string, JsonTree> _translations = Languages.All
        .Where(static language => File.Exists(GameTexts.TranslationFile(ContentFolder.Path, language.Code)))
        .ToDictionary(static language => language.Code, static language => GameTexts.Read(ContentFolder.Path, language.Code));

    private readonly ILookup<string, string> _keys = GameTexts.ReadEnglish(ContentFolder.Path).ToLookup(static text => (string)text.Value!, static text => text.Key);

    [Fact]
    public void Every_translation_fits_where_it_stands()
    {
        using GameDriver game = new GameDriver();
        ILookup<string, string> files = Directory.EnumerateFiles(UiTemplates.SourceFolder!, "*.ui.xml", SearchOption.AllDirectories).ToLookup(static path => Path.GetFileName(path));
        List<string> crowded = [];
        foreach (string screen in UiTemplates.Names)
        {
            SceneObject made = UiTemplates.Create(screen)!;
            game.World.Step(0.01f);
            string template = File.ReadAllText(files[$"{screen}.ui.xml"].First());
            (Label Label, string Key)[] written = [.. made.GetComponentsInChildren<Label>().Where(static label => !label.IsCrowded)
                .Select(label => (label, KeyOf(label.Text, template))).Where(static pair => pair.Item2.Length > 0)];
            foreach ((string code, JsonTree texts) in _translations)
            {
                foreach ((Label label, string key) in written) label.Text = texts.GetString(key).Replace("<br/>", "\n");
                crowded.AddRange(written.Where(static pair => pair.Label.IsCrowded).Select(pair => $"{code} {screen} {pair.Key}: {pair.Label.Text}"));
            }
            made.DestroyNow();
        }
        Assert.True(crowded.Count == 0, $"{crowded.Count} texts lack room\n{string.Join('\n', crowded.Order())}");
    }

    /// <summary>One English text may stand under several keys, whose translations differ: the screen's own key counts.</summary>
    private string KeyOf(string english, string template) =>
        _keys[english].FirstOrDefault(key => template.Contains($"\"{key}\"", StringComparison.Ordinal)) ?? _keys[english].FirstOrDefault("");

    [Fact]
    public void Every_letter_has_a_picture()
    {
        using FontBook fonts = new FontBook();
        List<string> missing = [];
        foreach ((string code, JsonTree texts) in _translations)
        {
            fonts.Choose(code);
            missing.AddRange(texts.SelectMany(static text => ((string)text.Value!).EnumerateRunes()).Distinct()
                .Where(letter => !Rune.IsControl(letter) && !fonts.FindFor(letter.Value, FontWeight.Bold).Covers(letter.Value)).Select(letter => $"{code} {letter} {letter.Value:X4}"));
        }
        Assert.Empty(missing);
    }
}
