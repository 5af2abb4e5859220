/*
 * Reads the game's sources and content as text and looks for screens that nothing opens. Screen
 * finds the declared screens, and IsOpened then searches the other files for a mention that counts
 * as opening. Samples are cut out and some folders left aside beforehand, since a mention there is
 * no way for a player. The screens left over must be exactly those listed in s_waiting.
 */
using System.Text.RegularExpressions;

namespace Dravo.Tests.City;

/// <summary>A screen that is finished has a door: something in the game opens it.</summary>
[Collection("client")]
public sealed partial class DoorTests
{
    /// <summary>Known to others by name, but today something else does their work, or there is no work for them yet.</summary>
    private static readonly Dictionary<string, string> s_waiting = new()
    {
        ["ActorCreateSuccessUI"] = "the guide greets new players",
        ["AreaStarBoxRewardUI"] = "the things of a box fly to the bag at once",
        ["ArenaBackUI"] = "each screen has its own way back",
        ["BloodBattleRewardsUI"] = "the march shows all that it brings in one window",
        ["BloodBattleSweepsUI"] = "all sweeps share a window",
        ["BloodProduceUI"] = "broth is made when somebody needs it",
        ["BubbleDialogUI"] = "for a lesson of the guide that names it",
        ["BuyWarHornUI"] = "there is nothing to blow a war horn for",
        ["CountDownPromptUI"] = "battles have their clock on top",
        ["MailUI"] = "the post shows a letter beside the list",
        ["OpenAwakeUI"] = "the page of stars tells what the next one brings",
        ["OpenBoxUI"] = "boxes open without a ceremony",
        ["SelectPayGeneralUI"] = "for an edition that is sold in two stores",
        ["UpdateResource"] = "for packs that are loaded while one plays",
    };

    [Fact]
    public void Something_opens_each_screen()
    {
        using GameDriver game = new GameDriver();
        // Maps the path of a file to its text without samples. IsOpened needs both, the path to
        // leave out the screen's own files.
        Dictionary<string, string> sources = Directory.EnumerateFiles(UiTemplates.SourceFolder!, "*", SearchOption.AllDirectories).Concat(Directory.EnumerateFiles(ContentFolder.At(), "*.json", SearchOption.AllDirectories))
            .Where(static file => (file.EndsWith(".cs", StringComparison.Ordinal) || file.EndsWith(".xml", StringComparison.Ordinal) || file.EndsWith(".json", StringComparison.Ordinal))
                && !NotThePlayer().IsMatch(file)).ToDictionary(static file => file, static file => Samples().Replace(File.ReadAllText(file), ""));
        List<(string Name, string Class, string File)> screens = [.. from source in sources from Match match in Screen().Matches(source.Value)
            select (match.Groups["name"].Value, match.Groups["class"].Value, source.Key)];
        // A pattern that no longer fits the sources would let screens drop out of the check
        // unnoticed.
        Assert.True(screens.Count > 250, $"only {screens.Count} screens were found");
        string[] closed = [.. screens.Where(screen => !IsOpened(screen, sources)).Select(static screen => screen.Name).Order()];
        // Works both ways: a screen that loses its last door fails, and so does an entry whose
        // screen has gained one.
        Assert.Equal(s_waiting.Keys.Order(), closed);
    }

    /// <summary>
    /// A door is the quoted name of the screen or of one of its roads, or the use of a member of
    /// its classes. ShowUI("MailUI") counts, CloseUI("MailUI") doesn't.
    /// </summary>
    private static bool IsOpened((string Name, string Class, string File) screen, Dictionary<string, string> sources)
    {
        string own = Path.GetDirectoryName(screen.File)!;
        // Holds at least one name, as Screen has matched a class in this text. An empty choice
        // would make nearly any member access a door.
        string classes = string.Join('|', Class().Matches(sources[screen.File]).Select(static match => match.Groups["class"].Value));
        string[] roads = [.. Road().Matches(sources[screen.File]).Select(static match => match.Groups["road"].Value), screen.Name];
        // Whoever only closes it, or tells it something, doesn't open it.
        Regex opens = new($"""(?<!(CloseUI|IsUIActive|OnEvent|FindUI)\()"({string.Join('|', roads.Select(Regex.Escape))})["?]|\b({classes})\.(?!Close|s_|m_)\w+""");
        // Neither the screen's file nor another part of its class in the same folder counts: a
        // screen doesn't open itself.
        return sources.Any(source => source.Key != screen.File && !(Path.GetDirectoryName(source.Key) == own && source.Value.Contains($"partial class {screen.Class}")) && opens.IsMatch(source.Value));
    }

    [GeneratedRegex("""/(obj|bin|Samples|Tools|sound|style|text)/|Shots\.cs$|\.en\.json$""")]
    private static partial Regex NotThePlayer();

    /// <summary>
    /// Other attributes may stand between this one and the class, as long as they contain no
    /// closing square bracket.
    /// </summary>
    [GeneratedRegex("""\[Screen\("(?<name>\w+)"\)\]\s*(\[[^\]]*\]\s*)*(public|internal)[^{;]*?class (?<class>\w+)""")]
    private static partial Regex Screen();

    [GeneratedRegex("""\bclass (?<class>\w+)""")]
    private static partial Regex Class();

    /// <summary>
    /// Stops at the first character that isn't part of a word, so whatever follows the road's name
    /// is left out.
    /// </summary>
    [GeneratedRegex("""\[Road\("(?<road>\w+)""")]
    private static partial Regex Road();

    /// <summary>What opens a sample for pictures and tests.</summary>
    [GeneratedRegex("""\[Sample\]\s*private static void \w+\(\)(?s:.*?)(;\r?\n|\n    \}\r?\n)""")]
    private static partial Regex Samples();
}
