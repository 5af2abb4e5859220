namespace Dravo.Client;

/// <summary>
/// The texts that come with the program, as the resource loader asks for them: a table, a language's dictionary, or a
/// settings file. A client that has downloaded its packs no longer needs the first two.
/// </summary>
public static class BuiltInTexts
{
    private static readonly Dictionary<string, TextAsset?> s_texts = [];

    /// <summary>A text that is only known when the program starts, such as the address of its server.</summary>
    public static void Provide(string name, string text) => s_texts[name] = new TextAsset(text);

    public static void Withdraw(string name) => s_texts.Remove(name);

    public static TextAsset? Load(string path)
    {
        string name = ResourcePack.BaseName(path);
        if (s_texts.TryGetValue(name, out TextAsset? known)) return known;
        return s_texts[name] = Read(name);
    }

    private static TextAsset? Read(string name)
    {
        if (LocalizationMgr.ShortCodeOf(name) is { Length: > 0 } code)
            return new TextAsset(GameTexts.Read(ContentFolder.Path, code, Log.Error).ToString());
        if (GameData.LoadTable(ContentFolder.Path, name) is { } table) return new TextAsset(table.ToString());
        string file = ContentFolder.At("client", name + ".json");
        return File.Exists(file) ? new TextAsset(WrittenFile.Read(file, $"client/{name}.json").ToString()) : null;
    }
}
