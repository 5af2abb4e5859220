namespace Dravo.Client;

/// <summary>
/// The texts that come with the program, as the resource loader asks for them: a table, a language's dictionary, or a
/// settings file. A client that has downloaded its packs no longer needs the first two.
/// </summary>
public static class BuiltInTexts
{
    private static readonly TableFiles s_tables = new(ContentFolder.At("tables"), Log.Warning);
    private static readonly Dictionary<string, TextAsset?> s_texts = [];

    /// <summary>Where the build gathers the texts that lie beside their screens.</summary>
    private static readonly string s_screenTexts = Path.Combine(AppContext.BaseDirectory, "screens");

    /// <summary>A text that is only known when the program starts, such as the address of its server.</summary>
    public static void Provide(string name, string text) => s_texts[name] = new TextAsset(text);

    public static TextAsset? Load(string path)
    {
        string name = ResourcePack.BaseName(path);
        if (s_texts.TryGetValue(name, out TextAsset? known)) return known;
        return s_texts[name] = Read(name);
    }

    private static TextAsset? Read(string name)
    {
        if (LocalizationMgr.ShortCodeOf(name) is { Length: > 0 } code)
            return TextFiles.Read(code, Log.Warning, ContentFolder.At("text"), s_screenTexts) is { Count: > 0 } texts ? new TextAsset(texts.ToString()) : null;
        if (s_tables.Has(name)) return new TextAsset(s_tables.Read(name).ToString());
        string file = ContentFolder.At("client", name + ".json");
        return File.Exists(file) ? new TextAsset(File.ReadAllText(file)) : null;
    }
}
