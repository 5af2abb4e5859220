namespace Dravo.Rules;

/// <summary>A language of the game, and its habits.</summary>
/// <param name="Name">As the settings keep it.</param>
/// <param name="Code">Names its file of translations.</param>
/// <param name="Number">How it writes 1234.5.</param>
/// <param name="Date">Day, month and year in its order.</param>
/// <param name="Percent">How it writes a share of 100; 0 stands for the number.</param>
/// <param name="Comma">Stands between the things of a list.</param>
/// <param name="FormFor">Which form a word has after a number: "1 star", "2 stars".</param>
public sealed record Language(string Name, string Code, string Number, string Date, Func<long, int> FormFor, string Percent = "0%", string Comma = ", ", bool IsSupported = true);

/// <summary>All languages, in the order in which players choose among them.</summary>
public static class Languages
{
    public const string English = "English";
    public const string EnglishCode = "en";

    /// <summary>Keeps number and unit on one line.</summary>
    private const string Spaced = "1\u00a0234,5", SpacedPercent = "0\u00a0%";

    public static IReadOnlyList<Language> All { get; } =
    [
        new("Chinese-S", "zh", "1,234.5", "yyyy/MM/dd", OneForm, Comma: "、"),
        new("Chinese-T", "zh-tw", "1,234.5", "yyyy/MM/dd", OneForm, Comma: "、"),
        new(English, EnglishCode, "1,234.5", "yyyy-MM-dd", OneOrMore),
        new("German", "de", "1.234,5", "dd.MM.yyyy", OneOrMore, SpacedPercent),
        new("French", "fr", Spaced, "dd/MM/yyyy", UpToOneOrMore, SpacedPercent),
        new("Italian", "it", "1.234,5", "dd/MM/yyyy", OneOrMore),
        new("Spanish", "es", "1.234,5", "dd/MM/yyyy", OneOrMore),
        new("Portuguese", "pt", "1.234,5", "dd/MM/yyyy", UpToOneOrMore),
        new("Russian", "ru", Spaced, "dd.MM.yyyy", EastSlavic),
        new("Turkish", "tr", "1.234,5", "dd.MM.yyyy", OneForm, "%0"),
        new("Arabic", "ar", "1,234.5", "dd/MM/yyyy", OneForm, IsSupported: false),
        new("Japanese", "ja", "1,234.5", "yyyy/MM/dd", OneForm, Comma: "、"),
        new("Korean", "ko", "1,234.5", "yyyy.MM.dd", OneForm),
        new("Vietnamese", "vi", "1.234,5", "dd/MM/yyyy", OneForm),
        new("Thai", "th", "1,234.5", "dd/MM/yyyy", OneForm, Comma: ", \u200B"),
        new("Indonesian", "id", "1.234,5", "dd/MM/yyyy", OneForm),
        new("Polish", "pl", Spaced, "dd.MM.yyyy", Polish),
        new("Dutch", "nl", "1.234,5", "dd-MM-yyyy", OneOrMore),
        new("Czech", "cs", Spaced, "dd.MM.yyyy", WestSlavic, SpacedPercent),
        new("Ukrainian", "uk", Spaced, "dd.MM.yyyy", EastSlavic),
        new("Slovak", "sk", Spaced, "dd.MM.yyyy", WestSlavic, SpacedPercent),
        new("Norwegian", "nb", Spaced, "dd.MM.yyyy", OneOrMore, SpacedPercent),
        new("Hungarian", "hu", Spaced, "yyyy.MM.dd", OneForm),
    ];

    /// <summary>English for a name that nobody knows.</summary>
    public static Language Named(string name) => All.FirstOrDefault(language => language.Name == name) ?? All.First(static language => language.Name == English);

    private static int OneForm(long count) => 0;

    private static int OneOrMore(long count) => count == 1 ? 0 : 1;

    private static int UpToOneOrMore(long count) => count < 2 ? 0 : 1;

    private static int WestSlavic(long count) => count == 1 ? 0 : count is >= 2 and <= 4 ? 1 : 2;

    private static int Polish(long count) => count == 1 ? 0 : EndsOnFew(count) ? 1 : 2;

    private static int EastSlavic(long count) => count % 10 == 1 && count % 100 != 11 ? 0 : EndsOnFew(count) ? 1 : 2;

    private static bool EndsOnFew(long count) => count % 10 is >= 2 and <= 4 && count % 100 is < 12 or > 14;
}
