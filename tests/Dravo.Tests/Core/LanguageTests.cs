/*
 * Checks that a word takes the form its number asks for, and that translations hold up when their
 * English changes or their file is damaged. The file tests write real temporary files and read
 * them back through PoFile and GameTexts; TranslationWork brings a translation up to date with its
 * English in between. A text that cannot be relied on is kept but marked doubtful, and the player
 * sees the English.
 */
using System.Text;
namespace Dravo.Tests.Core;

public sealed class LanguageTests
{
    [Theory]
    [InlineData("en", "1 star|21 stars|2 stars|1,460 stars|1.5K stars|0 stars")]
    [InlineData("fr", "1 star|21 stars|2 stars|1 460 stars|1.5K stars|0 star")]
    [InlineData("ru", "1 star|21 star|2 stars|1 460 many|1.5K many|0 many")]
    [InlineData("pl", "1 star|21 many|2 stars|1 460 many|1.5K many|0 many")]
    [InlineData("cs", "1 star|21 many|2 stars|1 460 many|1.5K many|0 many")]
    [InlineData("ja", "1 star|21 star|2 star|1,460 star|1.5K star|0 star")]
    public void A_word_follows_its_number(string code, string expected)
    {
        LanguageHabits habits = new LanguageHabits(Languages.All.First(language => language.Code == code));
        // Numbers come as int, long and ready text, because a word must also follow a number that
        // was already written as 1,460 or 1.5K.
        object[] numbers = [1, 21L, 2, 1460.ToString("N0", habits), "1.5K", 0];
        // The three Slavic languages need a third form. They still differ: 21 takes the first form
        // in Russian but the third in Polish and Czech. Japanese is given two forms and uses only
        // the first.
        string forms = code is "ru" or "pl" or "cs" ? "star|stars|many" : "star|stars";
        // The doubled braces leave "{0} {0:star|stars}", so the forms reach LanguageHabits as a
        // format. Some languages group digits with a no-break space, which is made plain to match
        // the table.
        Assert.Equal(expected, string.Join('|', numbers.Select(number => string.Format(habits, $"{{0}} {{0:{forms}}}", number).Replace('\u00a0', ' '))));
    }

    [Fact]
    public void A_translation_holds_until_its_english_changes()
    {
        string content = Directory.CreateTempSubdirectory().FullName;
        string english = Path.Combine(Directory.CreateDirectory(Path.Combine(content, "text")).FullName, "bakery.en.json");
        string translations = GameTexts.TranslationFile(content, "de");
        Directory.CreateDirectory(Path.GetDirectoryName(translations)!);
        // Quotes, a line break and a backslash must survive both file formats. Pie has no
        // translation and stays English.
        File.WriteAllText(english, """{"s_bread": "Bread, \"fresh\"\nand \\warm", "s_cake": "Cake", "s_pie": "Pie"}""");
        new PoFile(["Names", "", "Pie: Kuchen"],
        [
            new Translation("s_bread", "Bread, \"fresh\"\nand \\warm", "Brot, \"frisch\"\nund \\warm"), new Translation("s_cake", "Cake", "Torte"), new Translation("s_gone", "Gone", "Weg"),
        ]).Write(translations, "de");
        Assert.Equal("Brot, \"frisch\"\nund \\warm Torte Pie", Read());

        File.WriteAllText(english, """{"s_bread": "Bread, \"fresh\"\nand \\warm", "s_cake": "A cake", "s_pie": "Pie"}""");
        // The translation was made for "Cake", which is no longer the English text, so "A cake"
        // shows instead of "Torte".
        Assert.Equal("Brot, \"frisch\"\nund \\warm A cake Pie", Read());

        PoFile updated = TranslationWork.Update(content, "de");
        updated.Write(translations, "de");
        Assert.Equal("Brot, \"frisch\"\nund \\warm A cake Pie", Read());
        Assert.Equal(["Names", "", "Pie: Kuchen"], PoFile.Read(translations).Head);
        // The update drops s_gone, which has no English, and adds s_pie. Other keys are filtered
        // out, as the updated file may hold more than these.
        Assert.Equal([("s_bread", false), ("s_cake", true), ("s_pie", false)], PoFile.Read(translations).Texts.Where(static text => text.Key is "s_bread" or "s_cake" or "s_pie" or "s_gone").Select(static text => (text.Key, text.IsDoubtful)));
        Directory.Delete(content, recursive: true);

        string Read()
        {
            JsonTree texts = GameTexts.Read(content, "de");
            return string.Join(' ', new[] { "s_bread", "s_cake", "s_pie" }.Select(key => texts.GetString(key)));
        }
    }

    /// <summary>Else a whole language would be gone, or full of question marks, and nobody would hear of it.</summary>
    [Fact]
    public void A_file_without_texts_or_in_another_encoding_is_told()
    {
        string path = Path.GetTempFileName();
        List<string> slips = [];
        PoFile.LookThrough(path, slips.Add);
        File.WriteAllText(path, "msgctxt \"s_rest\"\nmsgid \"Rest\"\nmsgstr \"Pause\"\n\nmsgctxt \"s_hunter\"\nmsgid \"Hunter\"\nmsgstr \"Jäger\"\n", Encoding.Latin1);
        Assert.Equal([("s_rest", false), ("s_hunter", true)], PoFile.Read(path, slips.Add).Texts.Select(static text => (text.Key, text.IsDoubtful)));
        Assert.Collection(slips, static slip => Assert.EndsWith(" line 1: the file ends without any text", slip), static slip => Assert.Contains(" line 7: ", slip));
        File.WriteAllText(path, "{\n\"s_hunter\": \"Jäger\" }", Encoding.Latin1);
        // The JSON reader does not collect slips but throws, and names the line where the letter
        // stands.
        Assert.EndsWith(" line 2: has letters in another encoding than UTF-8", Assert.Throws<GameDataException>(() => GameTexts.ReadFile(path)).Message);
        File.Delete(path);
    }
}
