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
        screen.FindSubObjectRecursive("mail_list")!.GetComponent<XList>()!.Fill([1], static (_, _) => { });
        Assert.All(names, name => Assert.NotNull(screen.FindAnywhere(name.Groups["name"].Value)));
    }

    private static string Block(string language, string guide) => Regex.Match(guide, $"```{language}\n(.*?)```", RegexOptions.Singleline).Groups[1].Value;

    [GeneratedRegex(@"(xButton|xWidget<\w+>|GetWidget<\w+>)\(""(?<name>[^""]+)""\)")]
    private static partial Regex Name();
}
