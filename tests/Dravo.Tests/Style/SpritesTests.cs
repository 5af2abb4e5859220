/*
 * Checks that the names of sprites used by the style table, the game tables and the icon
 * descriptions lead to pictures that exist and can be drawn. Most tests ask the sprites of one
 * board, which the fixture shares among them, while the painting test makes a board of its own.
 * Mistakes in painting and unknown names are noticed through the log, so those tests listen to it
 * only while they draw or look up.
 */
using System.Text.Json;
using Dravo.Engine.Style;

namespace Dravo.Tests.Style;

public sealed class SpritesTests(BoardFixture fixture) : IClassFixture<BoardFixture>
{
    private static readonly string[] s_iconKeys = ["icon", "res", "package_icon"];

    private readonly DrawingBoard _board = fixture.Board;

    [Fact]
    public void EveryNameOfTheTableStandsForSomething()
    {
        Sprites sprites = _board.Kit.Sprites;

        string[] missing = [.. SpriteNames.Read(ContentFolder.At("style", "sprites.json")).All.Where(name => !sprites.Exists(name))];

        Assert.Empty(missing);
    }

    [Fact]
    public void EveryIconOfTheTablesExists()
    {
        SortedSet<string> missing = new SortedSet<string>();
        foreach (string file in Directory.EnumerateFiles(ContentFolder.At("tables"), "*.json", SearchOption.AllDirectories))
        {
            using JsonDocument table = JsonDocument.Parse(File.ReadAllText(file));
            CollectMissing(table.RootElement, Path.GetFileName(file), missing);
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    [Fact]
    public void EverybodyHasTheFaceOfHisOwnFigure()
    {
        SpriteNames names = SpriteNames.Read(ContentFolder.At("style", "sprites.json"));
        using JsonDocument people = JsonDocument.Parse(File.ReadAllText(ContentFolder.At("tables", "object", "object.json")));
        foreach (JsonProperty row in people.RootElement.EnumerateObject())
        {
            // Rows that aren't objects have no type to ask for, so they are passed over before
            // GetProperty could throw.
            if (row.Value.ValueKind != JsonValueKind.Object || row.Value.GetProperty("type").GetString() is not ("hero" or "master" or "monster")) continue;
            string icon = row.Value.GetProperty("icon").GetString()!;
            // Find gives null for an icon that the table doesn't rename; then the icon itself has
            // to be the path of the figure.
            Assert.Equal(row.Value.GetProperty("res_path").GetString(), names.Find(icon) ?? icon);
        }
    }

    [Fact]
    public void EverySpriteCanBePainted()
    {
        Assert.NotEmpty(ThingDescription.ReadAll(ContentFolder.At("icons"))); // the board leaves out those with mistakes
        List<string> mistakes = new List<string>();
        void Listen(string text, string stack, LogLevel level)
        {
            // Other tests write their lines at the same time.
            if (level != LogLevel.Error || !text.StartsWith("sprite '", StringComparison.Ordinal)) return;
            lock (mistakes) mistakes.Add(text);
        }
        using DrawingBoard board = new DrawingBoard(0.5f);
        // A sprite that can't be painted tells so by a line in the log, so Listen must be there
        // before the first one is drawn.
        Log.Written += Listen;
        foreach (string name in board.SpriteNames)
        {
            board.Arrange(() => board.Canvas.Draw(board.Canvas.Find(name), 0, 0));
        }
        Log.Written -= Listen;

        Assert.Empty(mistakes);
    }

    [Fact]
    public void AnUnknownNameGetsOneStandInAndOneLine()
    {
        List<string> lines = new List<string>();
        void Listen(string text, string stack, LogLevel level) => lines.Add(text);
        Log.Written += Listen;
        // The board is shared, so no other test may look this name up earlier: its only line would
        // then be written before Listen is there.
        Sprite? first = _board.Kit.Sprites.Find("icon_of_nothing");
        Sprite? second = _board.Kit.Sprites.Find("icon_of_nothing");
        Log.Written -= Listen;

        Assert.NotNull(first);
        Assert.Same(first, second);
        Assert.Single(lines, line => line.Contains("icon_of_nothing"));
        Assert.Null(_board.Kit.Sprites.Find(""));
    }

    [Fact]
    public void TheLongestFamilyOfNamesWins()
    {
        // The patterns stand from the shortest to the longest, so taking the first match would
        // fail. "res_money" fits all three and gets "coin"; "res_meat" fits two, and the longer
        // "res_m*" leaves "eat" for the star.
        SpriteNames names = new SpriteNames([new("res_*", "*"), new("res_m*", "mine:*"), new("res_money", "coin")]);

        Assert.Equal(("wood", "mine:eat", "coin", null), (names.Find("res_wood"), names.Find("res_meat"), names.Find("res_money"), names.Find("other")));
    }

    /// <summary>
    /// Walks the whole tree of a table, since icons may lie at any depth. The set is shared by all
    /// calls and drops repeated messages, so a name missing in many rows of a file is told once.
    /// </summary>
    private void CollectMissing(JsonElement value, string file, SortedSet<string> missing)
    {
        if (value.ValueKind == JsonValueKind.Array)
        {
            foreach (JsonElement element in value.EnumerateArray()) CollectMissing(element, file, missing);
        }
        if (value.ValueKind != JsonValueKind.Object)
        {
            return;
        }
        foreach (JsonProperty member in value.EnumerateObject())
        {
            bool isIcon = member.Value.ValueKind == JsonValueKind.String && s_iconKeys.Contains(member.Name);
            // An empty string counts as having no icon and is no mistake.
            if (isIcon && member.Value.GetString() is { Length: > 0 } name && !_board.Kit.Sprites.Exists(name))
            {
                // If a figure of that name exists, only its portrait is lacking, and the message
                // can tell the command that takes it.
                bool isFigure = File.Exists(ContentFolder.At("figures", name + ".json"));
                missing.Add($"{file}: there is no picture '{name}'{(isFigure ? $"; tools/portraits/make {name} takes it" : "")}");
            }
            CollectMissing(member.Value, file, missing);
        }
    }
}
