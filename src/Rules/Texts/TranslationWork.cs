namespace Dravo.Rules;

/// <summary>What translators have to do, and the files in which they do it.</summary>
public static class TranslationWork
{
    /// <summary>How many texts of each language are told in English because they are new or have changed.</summary>
    public static IEnumerable<(Language Language, int New, int Changed)> Left(string contentFolder)
    {
        foreach (Language language in Languages.All.Where(static l => l.IsSupported && l.Code != Languages.EnglishCode))
        {
            List<Translation> texts = Update(contentFolder, language.Code).Texts.Where(static text => text.Text.Length == 0 || text.IsDoubtful).ToList();
            yield return (language, texts.Count(static text => !text.IsDoubtful), texts.Count(static text => text.IsDoubtful));
        }
    }

    /// <summary>The file of a language as today's English wants it: in the order of the English files, without what is gone.</summary>
    public static PoFile Update(string contentFolder, string code)
    {
        string path = GameTexts.TranslationFile(contentFolder, code);
        PoFile old = File.Exists(path) ? PoFile.Read(path) : new PoFile([], []);
        Dictionary<string, Translation> known = old.Texts.ToDictionary(static text => text.Key);
        List<Translation> texts = [];
        foreach (string file in GameTexts.EnglishFiles(contentFolder))
            foreach ((string key, object? value) in GameTexts.ReadFile(file))
                if (value is string { Length: > 0 } english) texts.Add(Take(known.GetValueOrDefault(key), key, english) with { Place = Path.GetFileName(file) });
        return old with { Texts = texts };
    }

    private static Translation Take(Translation? old, string key, string english) =>
        old is null ? new Translation(key, english, "")
        : new Translation(key, english, old.Text, IsDoubtful: old.Text.Length > 0 && (old.IsDoubtful || old.English != english));
}
