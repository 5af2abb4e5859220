namespace Dravo.Rules;

/// <summary>
/// The texts of a language, which lie in files named after their feature and the language's code: "mail.en.json", in the
/// content folder or beside the screen that shows them. The build gathers the latter into a folder beside the program.
/// </summary>
public static class GameTexts
{
    private static readonly string s_screens = Path.Combine(AppContext.BaseDirectory, "screens");

    /// <summary>False in a server that was built without a client: its texts are then not all there are.</summary>
    public static bool HasScreens => Directory.Exists(s_screens);

    public static IEnumerable<string> Files(string contentFolder, string code) =>
        new[] { Path.Combine(contentFolder, "text"), s_screens }
            .Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, $"*.{code}.json", SearchOption.AllDirectories))
            .Order(StringComparer.Ordinal);

    /// <summary>All of them as one; empty when nobody has translated anything.</summary>
    public static JsonTree Read(string contentFolder, string code)
    {
        JsonTree texts = new JsonTree();
        foreach (string file in Files(contentFolder, code)) texts.Replace(ReadFile(file));
        return texts;
    }

    public static JsonTree ReadFile(string file) =>
        JsonTree.Parse(File.ReadAllBytes(file)) ?? throw new GameDataException($"{file} is no JSON object");
}
