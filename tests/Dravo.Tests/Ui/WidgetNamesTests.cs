/*
 * Compares the widget names quoted in the source text of screen classes with the objects that the
 * screens' templates build. The test reads the sources once into a dictionary keyed by class name,
 * then builds one screen after another and runs two patterns over the text of its class. Direct
 * look-ups are resolved in the built tree, row look-ups in a flat set of names. Misses are
 * gathered and reported together at the end.
 */
using System.Text.RegularExpressions;

namespace Dravo.Tests.Ui;

/// <summary>
/// Finds the names that screen classes look up in their own source and looks for them in the screen's template. A look-up
/// with "?" may find nothing; every other one must.
/// </summary>
[Collection("client")]
public sealed partial class WidgetNamesTests
{
    [Fact]
    public void Templates_have_every_widget_that_their_class_needs()
    {
        using GameDriver game = new GameDriver();
        Dictionary<string, string> sources = ReadSources();
        List<string> missing = [];
        foreach (string screen in Screens.Names)
        {
            string type = Screens.TypeOf(screen)!.Name;
            // Only classes that ScreenClass matches have an entry, so a screen whose class name
            // lacks the leading "UI" is passed over without a failure.
            if (!sources.TryGetValue(type, out string? source)) continue;
            SceneObject made = UiTemplates.Create(screen, null, null)!;
            foreach (Match lookup in Lookup().Matches(source))
            {
                string path = lookup.Groups["path"].Value;
                if (made.FindAnywhere(path) is null) missing.Add($"{type} looks for '{path}', which {screen}.ui.xml lacks");
            }
            HashSet<string> names = NamesIn(made);
            // Rows may be built from another template, so the names of a template that the source
            // mentions in quotes count as well.
            foreach (string part in UiTemplates.Names.Where(part => source.Contains($"\"{part}\""))) names.UnionWith(NamesOfPart(part));
            foreach (Match lookup in RowLookup().Matches(source))
                if (!names.Contains(lookup.Groups["name"].Value)) missing.Add($"{type} looks for '{lookup.Groups["name"].Value}' in a row, which {screen}.ui.xml lacks");
            made.DestroyNow();
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    private static HashSet<string> NamesOfPart(string part)
    {
        SceneObject made = UiTemplates.Create(part, null, null)!;
        HashSet<string> names = NamesIn(made);
        made.DestroyNow();
        return names;
    }

    /// <summary>Also those of the elements that lists copy.</summary>
    private static HashSet<string> NamesIn(SceneObject made)
    {
        HashSet<string> names = [made.Name];
        foreach (SceneObject child in made.Children) names.UnionWith(NamesIn(child));
        return names;
    }

    /// <summary>All parts of each class, by its name.</summary>
    private static Dictionary<string, string> ReadSources()
    {
        Dictionary<string, string> sources = new Dictionary<string, string>();
        foreach (string file in Directory.EnumerateFiles(UiTemplates.SourceFolder!, "*.cs", SearchOption.AllDirectories))
        {
            if (file.Contains("/obj/")) continue;
            string text = File.ReadAllText(file);
            // A class spread over several files gets their texts joined; a file with two such
            // classes gives its whole text to both.
            foreach (Match type in ScreenClass().Matches(text))
                sources[type.Groups["name"].Value] = sources.GetValueOrDefault(type.Groups["name"].Value, "") + text;
        }
        return sources;
    }

    /// <summary>
    /// Demands a literal name and a "!" or "." behind the bracket: xButton("gear")! yields "gear",
    /// xButton("gear")?.Text yields nothing.
    /// </summary>
    [GeneratedRegex(@"\bx(Label|Button|SubObject|Widget<[\w<>.]+>)\(""(?<path>[^""]+)""\)(!|\.)")]
    private static partial Regex Lookup();

    /// <summary>
    /// Keeps just what follows the last slash: "row/name" yields "name", so where in the row it
    /// lies is not checked.
    /// </summary>
    [GeneratedRegex(@"\.GetWidget<[\w<>.]+>\(""([^""]*/)?(?<name>[^""/]+)""\)(!|\.)")]
    private static partial Regex RowLookup();

    [GeneratedRegex(@"\bclass (?<name>UI\w+)")]
    private static partial Regex ScreenClass();
}
