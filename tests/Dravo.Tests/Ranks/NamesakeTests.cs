using System.Text.RegularExpressions;

namespace Dravo.Tests.Ranks;

/// <summary>Names are unique within a nation only, and they change. Whoever is meant is told by his uid.</summary>
public sealed partial class NamesakeTests
{
    /// <summary>Here somebody has typed a name, and nothing else is known of whom he means.</summary>
    private static readonly string[] s_typed = ["FriendController.cs", "FriendController.Requests.cs", "UIRegionSelect.cs", "Roles.cs"];

    [Fact]
    public void Nobody_is_told_from_others_by_his_name()
    {
        List<string> found = [.. Directory.EnumerateFiles(ContentFolder.At("..", "src"), "*.cs", SearchOption.AllDirectories)
            .Where(static file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}") && !s_typed.Contains(Path.GetFileName(file)))
            .SelectMany(static file => File.ReadLines(file).Where(static line => ByName().IsMatch(line)).Select(line => $"{Path.GetFileName(file)}: {line.Trim()}"))];
        Assert.Empty(found);
    }

    [GeneratedRegex("""GetString\("name"\) [!=]= |[!=]= [\w.!?]*(\(\)[\w.!?]*)*GetString\("name"\)|Role\.Name [!=]= |[!=]= \w*\.?Role\.Name""")]
    private static partial Regex ByName();
}
