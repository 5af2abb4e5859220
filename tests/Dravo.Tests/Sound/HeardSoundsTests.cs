using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Dravo.Tests.Sound;

/// <summary>A sound that nothing plays is work that no player ever hears.</summary>
public sealed partial class HeardSoundsTests
{
    [Fact]
    public void Every_sound_and_piece_is_played_somewhere()
    {
        string home = Path.GetFullPath(Path.Combine(Here(), "../../.."));
        string sounds = Path.Combine(home, "content/sound");
        // In code many an event has the name of a sound.
        HashSet<string> spoken = [.. WordsIn(Path.Combine(home, "src"), ".cs", PathsOfSounds())];
        foreach (string folder in (string[])["tables", "scenes", "templates"]) spoken.UnionWith(WordsIn(Path.Combine(home, "content", folder), ".json", Words()));
        spoken.UnionWith(Words().Matches(File.ReadAllText(Path.Combine(sounds, "moments.json"))).Select(static word => word.Value));
        // Another name counts if somebody says it; an action of a figure is put together by the battle.
        JsonTree others = JsonTree.Parse(File.ReadAllText(Path.Combine(sounds, "names.json")))!;
        foreach (string name in others.Keys)
            if (spoken.Contains(name) || name.Contains("_s_")) spoken.Add(others.GetString(name));
        string[] silent = [.. new[] { "sounds", "music" }.SelectMany(kind => Directory.GetFiles(Path.Combine(sounds, kind), "*.json"))
            .Select(static file => Path.GetFileNameWithoutExtension(file)).Where(name => !spoken.Contains(name) && !spoken.Contains(name.TrimEnd('1', '2', '3')))];
        Assert.Empty(silent);
    }

    private static IEnumerable<string> WordsIn(string folder, string ending, Regex word) => Directory.EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories)
        .Where(static file => !file.Contains("/bin/") && !file.Contains("/obj/"))
        .SelectMany(file => word.Matches(File.ReadAllText(file)).Select(static found => found.Value));

    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [GeneratedRegex(@"(?<=""sound/)\w+")]
    private static partial Regex PathsOfSounds();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Words();
}
