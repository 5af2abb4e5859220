/*
 * Asks the operating system for the user's languages and locale, and turns the answer into an
 * English language name and a country code. Language takes the list from Wanted and lets
 * LanguageOf pick the first entry that NameOf knows; Region hands a single locale name to
 * RegionOf. The names come from kernel32 on Windows, from CoreFoundation on macOS and from
 * environment variables elsewhere. Nothing is cached here, so reading either property asks the
 * system again.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Dravo.Engine;

/// <summary>
/// Which languages and which country the user has chosen for the whole system. The program itself runs without cultures,
/// so .NET knows neither.
/// </summary>
public static partial class SystemLocale
{
    /// <summary>
    /// The runtime looks for a native library at the first call into it, so these imports do no
    /// harm on other systems as long as the calls stay behind the system checks.
    /// </summary>
    private const string CoreFoundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";

    /// <summary>
    /// Encoding and modifier start here: "de_DE.UTF-8" and "de_DE@euro" both become "de_DE".
    /// </summary>
    private static readonly char[] s_ends = ['.', '@'];

    /// <summary>English name of the language that the user likes best among those that the game knows; "Unknown" when there is none.</summary>
    public static string Language => LanguageOf(Wanted());

    /// <summary>Two letters of the country, such as "DE"; empty when nobody knows it.</summary>
    public static string Region => RegionOf(
        OperatingSystem.IsWindows() ? WindowsLocale() :
        OperatingSystem.IsMacOS() ? MacLocale() : NamedLocale());

    /// <param name="wanted">As in "de_DE.UTF-8" or "zh-Hant-TW", the best first.</param>
    public static string LanguageOf(IEnumerable<string> wanted) => wanted.Select(NameOf).FirstOrDefault(static name => name.Length > 0) ?? "Unknown";

    /// <summary>
    /// Needs at least two parts, the last of two characters: "zh-Hant-TW" gives "TW", while "de",
    /// "zh-Hant" and "es-419" give an empty text.
    /// </summary>
    public static string RegionOf(string locale) => Parts(locale) is [_, .., { Length: 2 } region] ? region : "";

    /// <summary>
    /// Has at least one element even for an empty text, so callers may read the first without a
    /// check.
    /// </summary>
    private static string[] Parts(string locale) => locale.Split(s_ends)[0].Split('_', '-');

    private static string NameOf(string locale)
    {
        string[] parts = Parts(locale);
        // The script decides before the country: "zh-Hans-HK" is simplified, "zh_TW" traditional,
        // and a bare "zh" simplified. An empty result makes LanguageOf try the next wish.
        return parts[0] switch
        {
            "zh" => parts.Contains("Hant") || (parts[^1] is "TW" or "HK" or "MO" && !parts.Contains("Hans")) ? "ChineseTraditional" : "ChineseSimplified",
            "en" or "C" or "POSIX" => "English",
            "de" => "German",
            "fr" => "French",
            "it" => "Italian",
            "es" => "Spanish",
            "pt" => "Portuguese",
            "ru" => "Russian",
            "tr" => "Turkish",
            "ja" => "Japanese",
            "ko" => "Korean",
            "vi" => "Vietnamese",
            "th" => "Thai",
            "id" => "Indonesian",
            "pl" => "Polish",
            "nl" => "Dutch",
            "cs" => "Czech",
            "uk" => "Ukrainian",
            "sk" => "Slovak",
            "nb" or "nn" or "no" => "Norwegian",
            "hu" => "Hungarian",
            _ => "",
        };
    }

    private static IEnumerable<string> Wanted()
    {
        if (OperatingSystem.IsWindows()) return WindowsLanguages();
        if (OperatingSystem.IsMacOS()) return MacLanguages();
        string locale = NamedLocale();
        // Further languages count only where a locale is in use at all.
        string more = Parts(locale)[0] is "" or "C" or "POSIX" ? "" : Environment.GetEnvironmentVariable("LANGUAGE") ?? "";
        // The locale comes last, as the fallback: "de:en" with "fr_FR" gives de, en, fr_FR. An
        // empty list yields one empty entry, which NameOf doesn't know and LanguageOf skips.
        return more.Split(':').Append(locale);
    }

    /// <summary>Linux tells its programs by the environment, as in "de_DE.UTF-8".</summary>
    private static string NamedLocale()
    {
        // The first variable that isn't empty wins, so LC_ALL overrules the other two.
        foreach (string variable in new[] { "LC_ALL", "LC_MESSAGES", "LANG" })
            if (Environment.GetEnvironmentVariable(variable) is { Length: > 0 } value) return value;
        return "";
    }

    private static string[] WindowsLanguages()
    {
        const uint asNames = 8;
        char[] names = new char[1000]; // each ends with a zero
        uint length = (uint)names.Length;
        // Names stand one after another, as in "de-DE\0en-US\0"; dropping empty entries also
        // removes the unused rest of the buffer. A failed call gives no languages.
        return GetUserPreferredUILanguages(asNames, out _, names, ref length) ? new string(names).Split('\0', StringSplitOptions.RemoveEmptyEntries) : [];
    }

    private static string WindowsLocale()
    {
        char[] name = new char[85];
        // The returned length counts the closing zero: 6 for "de-DE", of which 5 are kept. Failure
        // returns 0, and Max keeps the length from going negative.
        return new string(name, 0, Math.Max(0, GetUserDefaultLocaleName(name, name.Length) - 1));
    }

    private static string[] MacLanguages()
    {
        nint languages = CFLocaleCopyPreferredLanguages();
        string[] names = new string[CFArrayGetCount(languages)];
        // The array owns its texts, so they are copied before it is released.
        for (int i = 0; i < names.Length; i++) names[i] = MacText(CFArrayGetValueAtIndex(languages, i));
        CFRelease(languages);
        return names;
    }

    private static string MacLocale()
    {
        nint locale = CFLocaleCopyCurrent();
        // The identifier belongs to the locale and must be read before the release.
        string name = MacText(CFLocaleGetIdentifier(locale));
        CFRelease(locale);
        return name;
    }

    private static string MacText(nint text)
    {
        const uint utf8 = 0x08000100;
        byte[] bytes = new byte[200];
        // Success guarantees a closing zero, so IndexOf finds the end; a text that doesn't fit
        // becomes empty.
        return CFStringGetCString(text, bytes, bytes.Length, utf8) != 0 ? Encoding.UTF8.GetString(bytes, 0, Array.IndexOf(bytes, (byte)0)) : "";
    }

    /// <summary>
    /// The length goes in as the room in the buffer, counted in characters of 16 bits, hence U2.
    /// </summary>
    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool GetUserPreferredUILanguages(uint flags, out uint count, [Out, MarshalAs(UnmanagedType.LPArray, ArraySubType = UnmanagedType.U2)] char[] names, ref uint length);

    [LibraryImport("kernel32.dll")]
    private static partial int GetUserDefaultLocaleName([Out, MarshalAs(UnmanagedType.LPArray, ArraySubType = UnmanagedType.U2)] char[] name, int length);

    [LibraryImport(CoreFoundation)]
    private static partial nint CFLocaleCopyPreferredLanguages();

    [LibraryImport(CoreFoundation)]
    private static partial nint CFLocaleCopyCurrent();

    [LibraryImport(CoreFoundation)]
    private static partial nint CFLocaleGetIdentifier(nint locale);

    [LibraryImport(CoreFoundation)]
    private static partial nint CFArrayGetCount(nint array);

    [LibraryImport(CoreFoundation)]
    private static partial nint CFArrayGetValueAtIndex(nint array, nint index);

    /// <summary>
    /// The native Boolean is a single byte, so it is taken as one and compared with 0.
    /// </summary>
    [LibraryImport(CoreFoundation)]
    private static partial byte CFStringGetCString(nint text, [Out] byte[] into, nint length, uint encoding);

    [LibraryImport(CoreFoundation)]
    private static partial void CFRelease(nint thing);
}
