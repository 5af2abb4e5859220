namespace Dravo.Rules;

/// <summary>A language of the game: its name in the settings, the code in the names of its files.</summary>
public readonly record struct Language(string Name, string Code, bool IsSupported = true);

/// <summary>All languages, in the order in which players choose among them.</summary>
public static class Languages
{
    public const string English = "English";
    public const string EnglishCode = "en";

    public static IReadOnlyList<Language> All { get; } =
    [
        new("Chinese-S", "zh"), new("Chinese-T", "zh-tw"), new(English, EnglishCode), new("German", "de"), new("French", "fr"),
        new("Italian", "it"), new("Spanish", "es"), new("Portuguese", "pt"), new("Russian", "ru"), new("Turkish", "tr"),
        new("Arabic", "ar", IsSupported: false), new("Japanese", "ja"), new("Korean", "ko"), new("Vietnamese", "vi"),
        new("Thai", "th"), new("Indonesian", "id"), new("Polish", "pl"), new("Dutch", "nl"), new("Czech", "cs"),
        new("Ukrainian", "uk"), new("Slovak", "sk"), new("Norwegian", "nb"), new("Hungarian", "hu"),
    ];
}
