/*
 * Checks which texts the word list refuses, and for speakers of which language. One matcher over
 * the real game content is asked with pairs of language and text, and then with the texts that the
 * game ships in its supported languages. Another matcher, over a list with a broken pattern, must
 * let a harmless greeting through.
 */
using Dravo.Server.Content;

namespace Dravo.Tests.Server;

public sealed class BadWordTests
{
    /// <summary>
    /// Static, because xUnit makes a new instance of the class for each case and the content would
    /// otherwise be loaded again each time.
    /// </summary>
    private static readonly GameData s_data = GameData.Load(ContentFolder.At());

    private readonly BadWords _words = new(s_data.Tables);

    [Theory]
    [InlineData("English", "Holy shit, a pie", true)]
    [InlineData("Polish", "Holy SHIT, a pie", true)]
    [InlineData("Dutch", "jij slet", true)]
    [InlineData("Norwegian", "jeg slet hele dagen", false)]
    [InlineData("Russian", "СУКА", true)]
    [InlineData("Chinese-S", "傻逼", true)]
    [InlineData("Chinese-S", "你是SB吗", true)]
    [InlineData("Chinese-S", "USB", false)]
    [InlineData("Korean", "야 시발", true)]
    [InlineData("Korean", "도시발전과 날씨발표, 건강간식", false)]
    [InlineData("Turkish", "orospu", true)]
    [InlineData("Japanese", "ちんこ太郎", true)]
    [InlineData("Japanese", "ぱちんこ名人", false)]
    [InlineData("Thai", "ไอ้เหี้ยมาแล้ว", true)]
    [InlineData("Thai", "อัศวินเหี้ยมโหด", false)]
    [InlineData("German", "Schlaumeier", false)]
    [InlineData("bad_word", "slet", false)]
    public void A_word_is_refused_from_those_who_know_it_to_be_rude(string language, string text, bool isRefused) =>
        Assert.Equal(isRefused, _words.Matches(text, language));

    /// <summary>Whoever writes the list may forget a word behind a bar.</summary>
    [Theory]
    [InlineData("porridge|")]
    [InlineData("(porridge")]
    public void A_slip_in_the_list_silences_nobody(string words)
    {
        // Read as a regular expression, "porridge|" has an empty alternative that matches any
        // text, and "(porridge" does not parse at all.
        JsonTree lists = JsonTree.Create("bad_word", JsonTree.Create("id", "bad_word", "words", words));
        Assert.False(new BadWords(new GameTables(name => TableClasses.Apply(name, lists))).Matches("Good morning", "English"));
    }

    [Fact]
    public void Whatever_the_game_says_itself_may_be_said() =>
        Assert.Empty(Languages.All.Where(static language => language.IsSupported).SelectMany(language =>
            GameTexts.Read(ContentFolder.At(), language.Code).Select(static text => text.Value?.ToString() ?? "").Where(text => _words.Matches(text, language.Name))));
}
