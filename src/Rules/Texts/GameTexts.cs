using System.Security.Cryptography;
using System.Text.Unicode;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// The texts of the game. English ones lie in files named after their feature, in the content folder ("mail.en.json") or beside the
/// screen that shows them; the build gathers the latter into a folder beside the program. Each other language has one file.
/// </summary>
public static class GameTexts
{
    private static readonly string s_screens = Path.Combine(AppContext.BaseDirectory, "screens");

    /// <summary>False in a server that was built without a client: its texts are then not all there are.</summary>
    public static bool HasScreens => Directory.Exists(s_screens);

    public static IEnumerable<string> EnglishFiles(string contentFolder) =>
        EnglishIn(Path.Combine(contentFolder, "text"), s_screens);

    public static string TranslationFile(string contentFolder, string code) => Path.Combine(contentFolder, "languages", code + ".po");

    public static JsonTree ReadEnglish(string contentFolder) => Read(EnglishFiles(contentFolder));

    /// <summary>Those that lie beside no screen. A server without a client has only them, so tables name no others.</summary>
    public static JsonTree ReadEnglishOfTables(string contentFolder) => Read(EnglishIn(Path.Combine(contentFolder, "text")));

    /// <summary>All texts in a language. What nobody has translated, or what has changed since, is told in English.</summary>
    /// <param name="told">Hears of translators' slips; without it the first one is an error.</param>
    public static JsonTree Read(string contentFolder, string code, Action<string>? told = null) => Translate(ReadEnglish(contentFolder), contentFolder, code, told);

    /// <summary>Another one for other English texts.</summary>
    public static string MarkOf(string contentFolder) => MarkOf(EnglishFiles(contentFolder));

    /// <summary>The same for all other languages.</summary>
    public static string MarkOfTranslations(string contentFolder) => MarkOf(Translations(contentFolder));

    /// <summary>Places in which a file of translations can't be read.</summary>
    public static IReadOnlyList<string> SlipsOfTranslations(string contentFolder)
    {
        List<string> slips = [];
        foreach (string file in Translations(contentFolder)) PoFile.LookThrough(file, slips.Add);
        return slips;
    }

    /// <summary>The gaps of a text by number or name; null where a brace lacks its other half, so that nobody can fill them.</summary>
    public static HashSet<string>? GapsOf(string text)
    {
        HashSet<string> gaps = [];
        ReadOnlySpan<char> rest = text;
        for (int brace; (brace = rest.IndexOfAny('{', '}')) >= 0;)
        {
            int end = rest[brace] == '{' ? rest[(brace + 1)..].IndexOfAny('{', '}') : -1;
            if (end < 0 || rest[brace + 1 + end] != '}') return null;
            ReadOnlySpan<char> gap = rest.Slice(brace + 1, end);
            int form = gap.IndexOf(':'); // "{0:star|stars}"
            gaps.Add((form < 0 ? gap : gap[..form]).ToString());
            rest = rest[(brace + end + 2)..];
        }
        return gaps;
    }

    /// <summary>Lays a language over the English texts. A translation with other gaps is none: whoever reads it could open no list that shows it.</summary>
    public static JsonTree Translate(JsonTree texts, string contentFolder, string code, Action<string>? told = null)
    {
        string translations = TranslationFile(contentFolder, code);
        if (!File.Exists(translations)) return texts;
        IReadOnlyList<Translation> translated;
        try
        {
            translated = PoFile.Read(translations, told).Texts;
        }
        catch (Exception closed) when (told is not null && closed is IOException or UnauthorizedAccessException)
        {
            // Somebody saves it just now.
            told(closed.Message);
            return texts;
        }
        foreach (Translation text in translated)
            if (text.Text.Length > 0 && !text.IsDoubtful && texts.GetString(text.Key) == text.English && HasItsGaps(text)) texts[text.Key] = text.Text;
        return texts;
    }

    public static JsonTree ReadFile(string file)
    {
        byte[] text = File.ReadAllBytes(file);
        // The strict reader knows the line.
        return Utf8.IsValid(text) && JsonText.TryDeserialize(text, out JsonValue read) && read.Tree is { } texts ? texts : WrittenFile.Read(text, file);
    }

    private static bool HasItsGaps(Translation text) =>
        !text.Text.AsSpan().ContainsAny('{', '}') && !text.English.Contains('{') || GapsOf(text.Text) is { } gaps && GapsOf(text.English) is { } wanted && gaps.SetEquals(wanted);

    private static string MarkOf(IEnumerable<string> files)
    {
        using IncrementalHash mark = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        byte[] piece = new byte[1 << 16]; // they are 16 megabytes, and fresh memory costs more than reading
        foreach (string file in files)
        {
            mark.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            using FileStream text = File.OpenRead(file);
            for (int read; (read = text.Read(piece)) > 0;) mark.AppendData(piece, 0, read);
        }
        return Convert.ToHexStringLower(mark.GetHashAndReset());
    }

    private static IEnumerable<string> Translations(string contentFolder) =>
        Languages.All.Select(language => TranslationFile(contentFolder, language.Code)).Where(File.Exists);

    private static IEnumerable<string> EnglishIn(params string[] folders) => folders
        .Where(Directory.Exists)
        .SelectMany(static folder => Directory.EnumerateFiles(folder, $"*.{Languages.EnglishCode}.json", SearchOption.AllDirectories))
        .Order(StringComparer.Ordinal);

    private static JsonTree Read(IEnumerable<string> files)
    {
        JsonTree texts = new JsonTree();
        foreach (string file in files) texts.Replace(ReadFile(file));
        return texts;
    }
}
