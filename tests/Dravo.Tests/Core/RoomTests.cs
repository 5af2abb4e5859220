using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Dravo.Tests.Core;

/// <summary>
/// The client's rooms lie on floors: what all stand on, then battles, then features and modes, then the tools and the start,
/// which may know everything. Who looks up to a higher floor makes everything depend on everything.
/// </summary>
public sealed partial class RoomTests
{
    private static readonly string[] s_floors = ["Core Net Platform Resources Ui", "Battle", "Features Modes", "Tools"];
    private static readonly string s_client = Path.GetFullPath(Path.Combine(Here(), "../../../src/Client"));

    /// <summary>A lower room gets at what a feature does by an event, a road, an attribute or a part of its own class in the feature's folder.</summary>
    [Fact]
    public void No_room_learns_of_a_higher_floor()
    {
        string[] files = [.. Directory.EnumerateFiles(s_client, "*.cs", SearchOption.AllDirectories).Where(static file => RoomOf(file).Length > 0)];
        Dictionary<string, string> texts = files.ToDictionary(static file => file, static file => Quiet().Replace(File.ReadAllText(file), ""));
        Dictionary<string, string?> homes = [];
        foreach ((string file, string text) in texts)
            foreach (Match type in Declared().Matches(text))
                homes[type.Groups[1].Value] = homes.TryGetValue(type.Groups[1].Value, out string? other) && other != RoomOf(file) ? null : RoomOf(file);

        SortedSet<string> found = new SortedSet<string>(StringComparer.Ordinal);
        foreach ((string file, string text) in texts)
            foreach (Match word in Word().Matches(text))
                if (homes.GetValueOrDefault(word.Value) is { } home && FloorOf(home) > FloorOf(RoomOf(file))) found.Add($"{RoomOf(file)} knows {word.Value}");

        string list = Path.Combine(Here(), "rooms.txt");
        string[] known = [.. File.ReadLines(list).Where(static line => line.Contains(" knows "))];
        Assert.True(!found.Except(known).Any(), $"New, and not wanted: {string.Join("; ", found.Except(known))}");
        Assert.True(!known.Except(found).Any(), $"Gone at last; take it off rooms.txt: {string.Join("; ", known.Except(found))}");
    }

    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    /// <summary>The folder below src/Client; none for what may know everything: the start, pictures and samples.</summary>
    private static string RoomOf(string file)
    {
        string[] parts = Path.GetRelativePath(s_client, file).Split(Path.DirectorySeparatorChar);
        return parts.Length < 2 || parts[0] is "bin" or "obj" || parts[1] == "Samples" || file.EndsWith("Shots.cs", StringComparison.Ordinal) ? "" : parts[0];
    }

    private static int FloorOf(string room) => Array.FindIndex(s_floors, floor => floor.Split(' ').Contains(room));

    [GeneratedRegex("""//.*|"(?:[^"\\\n]|\\.)*"|^using .*""", RegexOptions.Multiline)]
    private static partial Regex Quiet();

    [GeneratedRegex(@"^(?:public|internal)[\w ]*? (?:class|struct|enum|interface|record) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declared();

    [GeneratedRegex(@"(?<![.\w])[A-Z]\w*")]
    private static partial Regex Word();
}
