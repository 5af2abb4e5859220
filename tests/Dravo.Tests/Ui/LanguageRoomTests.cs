/*
 * Checks that translated texts fit where English ones do, and that the fonts can draw their
 * letters. One test puts each translation into the real labels of the screen templates, two
 * measure bare strings, and the last asks a FontBook. The language chosen in TextMeasure is static
 * and outlives a test, so whoever changes it sets English again before asserting.
 */
using System.Text;
using Dravo.Engine.Style;
using Dravo.Engine.Text;
using Dravo.Engine.Ui;

namespace Dravo.Tests.Ui;

/// <summary>What has room in English has room in each language. Say it shorter, or give the label more room.</summary>
[Collection("client")]
public sealed class LanguageRoomTests
{
    /// <summary>
    /// Read anew for each test, since xUnit makes an instance per test. A language whose file
    /// doesn't exist is left out and fails nothing.
    /// </summary>
    private readonly Dictionary<string, JsonTree> _translations = Languages.All
        .Where(static language => File.Exists(GameTexts.TranslationFile(ContentFolder.Path, language.Code)))
        .ToDictionary(static language => language.Code, static language => GameTexts.Read(ContentFolder.Path, language.Code));

    private readonly JsonTree _english = GameTexts.ReadEnglish(ContentFolder.Path);

    [Fact]
    public void Every_translation_fits_where_it_stands()
    {
        using GameDriver game = new GameDriver();
        LocalizationMgr.language = Languages.English; // the test before may have spoken another one
        LocalizationMgr.LoadDictionary(Languages.English);
        List<string> crowded = [];
        int checkedLabels = 0;
        foreach (string screen in UiTemplates.Names)
        {
            // Before the first step a label still holds its key, which has to be kept now:
            // afterwards only the written text can be read.
            SceneObject made = UiTemplates.Create(screen)!;
            (Label Label, string Key)[] designed = [.. made.GetComponentsInChildren<Label>().Select(static label => (label, label.Text))];
            // Only labels that now show exactly the English text of their key, and have room for
            // it, go on. So whatever is crowded later is crowded by the translation alone.
            game.World.Step(0.01f);
            (Label Label, string Key)[] written = [.. designed.Where(pair => _english.ContainsKey(pair.Key) && pair.Label.Text == _english.GetString(pair.Key) && !pair.Label.IsCrowded)];
            // Guards against an empty pass: were no label to get through the filter, no text could
            // be crowded either.
            checkedLabels += written.Length;
            foreach ((string code, JsonTree texts) in _translations)
            {
                // All labels get their text before one is asked, because a longer neighbour in the
                // same row can take room away.
                foreach ((Label label, string key) in written) label.Text = texts.GetString(key).Replace("<br/>", "\n");
                crowded.AddRange(written.Where(static pair => pair.Label.IsCrowded).Select(pair => $"{code} {screen} {pair.Key}: {pair.Label.Text}"));
            }
            made.DestroyNow();
        }
        Assert.True(checkedLabels > 300, $"only {checkedLabels} labels were looked at");
        Assert.True(crowded.Count == 0, $"{crowded.Count} texts lack room\n{string.Join('\n', crowded.Order())}");
    }

    /// <summary>Else the whole text would shrink beside its neighbours.</summary>
    [Fact]
    public void No_line_is_wider_than_its_room()
    {
        const float room = 320;
        List<string> wide = [];
        foreach ((string code, JsonTree texts) in _translations)
        {
            TextMeasure.ChooseLanguage(code);
            // Lay may break lines at 320, so a greater width means a piece that couldn't be
            // broken. One unit is allowed for rounding: 320.6 passes, 322 is reported.
            wide.AddRange(texts.Where(static text => text.Value is string { Length: > 20 }).Select(static text => (string)text.Value!)
                .Where(static text => TextMeasure.Lay(text, TextSkins.Find("body").Style, new TextRoom(room)).Width > room + 1).Select(text => $"{code} {text}"));
        }
        TextMeasure.ChooseLanguage(Languages.EnglishCode);
        Assert.True(wide.Count == 0, $"{wide.Count} texts\n{string.Join('\n', wide.Take(20))}");
    }

    /// <summary>Three at once would cover a whole fight.</summary>
    [Fact]
    public void No_word_over_a_fighter_hides_his_neighbours()
    {
        const float most = 240;
        using GameDriver game = new GameDriver();
        List<string> wide = [];
        foreach ((string code, JsonTree texts) in _translations)
        {
            TextMeasure.ChooseLanguage(code);
            // A three-digit number is added to each word as it would stand over a fighter. The
            // unlimited room keeps it on one line, so Width is that of the whole text. Rows with
            // the same text and size are measured once.
            wide.AddRange(ConfigManager.tables.Rows<EffectFlowTipRow>().Select(row => (Text: texts.GetString(row.BufText) + "-155", row.FontSize)).Distinct()
                .Where(static word => TextMeasure.Lay(word.Text, new TextStyle(FontWeight.Bold, word.FontSize, default), new TextRoom(float.MaxValue)).Width > most)
                .Select(word => $"{code} {word.Text}"));
        }
        TextMeasure.ChooseLanguage(Languages.EnglishCode);
        Assert.Empty(wide);
    }

    [Fact]
    public void Every_letter_has_a_picture()
    {
        using FontBook fonts = new FontBook();
        List<string> missing = [];
        foreach ((string code, JsonTree texts) in _translations)
        {
            fonts.Choose(code);
            // Runes keep surrogate pairs together, so a letter outside the basic plane counts as
            // one. Control characters such as line breaks need no picture.
            missing.AddRange(texts.SelectMany(static text => ((string)text.Value!).EnumerateRunes()).Distinct()
                .Where(letter => !Rune.IsControl(letter) && !fonts.FindFor(letter.Value, FontWeight.Bold).Covers(letter.Value)).Select(letter => $"{code} {letter} {letter.Value:X4}"));
        }
        Assert.Empty(missing);
    }
}
