using System.Text.RegularExpressions;

namespace Dravo.Tests.Ui;

/// <summary>What players read is written one way everywhere.</summary>
public sealed partial class WrittenAlikeTests
{
    [Fact]
    public void How_far_something_has_come_is_written_by_one_function()
    {
        string sources = Path.Combine(ContentFolder.Path, "..", "src", "Client");
        string[] own = [.. new[] { "Features", "Modes" }
            .SelectMany(part => Directory.EnumerateFiles(Path.Combine(sources, part), "*.cs", SearchOption.AllDirectories))
            .SelectMany(static file => File.ReadLines(file).Where(static line => RawShare().IsMatch(line)).Select(line => $"{Path.GetFileName(file)}: {line.Trim()}"))];
        Assert.True(own.Length == 0, "WidgetEx.Share writes 1,460/1,800; these would write 1460/1800:\n" + string.Join('\n', own));
    }

    /// <summary>Two plain numbers with a stroke between them, put into a label.</summary>
    [GeneratedRegex("""Text\b.*\$"[^"{]*\{[\w.]+\}/\{[\w.]+\}""")]
    private static partial Regex RawShare();
}
