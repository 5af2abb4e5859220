/*
 * Holds the README of the Ui folder against the real template builder. One test builds the guide's
 * xml block and looks in it for the names that the csharp block asks for; the other builds each
 * element named in the guide's tables. Regular expressions pick these parts out, so the tests rely
 * on the fences, the table heading and the backticks staying in their present form.
 */
using System.Text.RegularExpressions;

namespace Dravo.Tests.Ui;

/// <summary>The guide for builders of screens shows a template that works as it stands.</summary>
[Collection("client")]
public sealed partial class GuideTests
{
    [Fact]
    public void The_template_of_the_guide_can_be_built_and_has_what_its_class_looks_for()
    {
        using GameDriver game = new GameDriver();
        game.Step(2);
        string guide = File.ReadAllText(Path.Combine(UiTemplates.SourceFolder!, "Ground", "Ui", "README.md"));
        SceneObject screen = UiTemplates.CreateFromText(Block("xml", guide), "Guide", UIMgr.uiRoot);
        MatchCollection names = Name().Matches(Block("csharp", guide));
        Assert.NotEmpty(names);
        // One row is put in before the search, so that names standing inside a row can be found
        // too.
        screen.FindSubObjectRecursive("mail_list")!.GetComponent<XList>()!.Fill([1], static (_, _) => { });
        Assert.All(names, name => Assert.NotNull(screen.FindAnywhere(name.Groups["name"].Value)));
    }

    [Fact]
    public void There_is_each_element_that_the_guide_offers()
    {
        using GameDriver game = new GameDriver();
        string guide = File.ReadAllText(Path.Combine(UiTemplates.SourceFolder!, "Ground", "Ui", "README.md"));
        // Some are told with what they need: `include template="HeroRow"`.
        List<string> elements = [.. Tables().Matches(guide).SelectMany(static table => Offer().Matches(table.Value)).SelectMany(static offer => offer.Groups["name"].Captures).Select(static name => name.Value)];
        // These two guard the patterns: if they matched nothing, Assert.All would pass on an empty
        // list.
        Assert.Contains("window", elements);
        Assert.Contains("picker", elements);
        Assert.All(elements.Except(["include"]), static element => UiTemplates.CreateFromText($"<{element}/>", "Guide").DestroyNow());
    }

    /// <summary>
    /// The lazy match takes the first block of the language and ends at the next fence.
    /// </summary>
    private static string Block(string language, string guide) => Regex.Match(guide, $"```{language}\n(.*?)```", RegexOptions.Singleline).Groups[1].Value;

    /// <summary>
    /// A table runs from its heading through the lines that start with a pipe; each needs a line
    /// break at its end to count.
    /// </summary>
    [GeneratedRegex(@"^\| element \|.*\n(\|.*\n)+", RegexOptions.Multiline)]
    private static partial Regex Tables();

    /// <summary>
    /// The lookbehind allows one pipe before the backtick, so only the first column counts. In
    /// `include template="HeroRow"` the name include is captured, and template is not, because an
    /// equals sign follows it.
    /// </summary>
    [GeneratedRegex(@"(?<=^\|[^|]*)`((?<name>[\w-]+)[ `])+", RegexOptions.Multiline)]
    private static partial Regex Offer();

    [GeneratedRegex(@"(xButton|xWidget<\w+>|GetWidget<\w+>)\(""(?<name>[^""]+)""\)")]
    private static partial Regex Name();
}
