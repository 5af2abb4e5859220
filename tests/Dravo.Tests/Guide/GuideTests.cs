/*
 * Checks how GuideController chooses: which lesson begins at a given moment, and which feature is
 * announced next. The tests add rows of their own to the configuration tables, which must be
 * unfrozen first, change the player's record and ask again. Begun reads the choice from the game's
 * log, since CheckGuide's result isn't looked at.
 */
namespace Dravo.Tests.Guide;

/// <summary>Which lesson begins when something happens.</summary>
[Collection("client")]
public sealed class GuideTests
{
    [Fact]
    public void The_first_unfinished_lesson_whose_conditions_hold_begins()
    {
        using PlayingClient player = new PlayingClient();
        JsonTree lessons = ConfigManager.tables.Table<GuideTypeRow>();
        lessons.frozen = false;
        Teach("silent", []);
        Teach("done", ["test"]);
        Teach("poor", ["test"], "condition", (List<string>)["has_item"], "item_ids", (List<string>)["5016"]);
        Teach("odd", ["test"], "condition", (List<string>)["no such condition", "hero_count"]);
        Teach("rich", ["test"], "condition", (List<string>)["property", "no such condition"], "property", (List<string>)["level", "1"]);
        Teach("late", ["test"]);
        player.Record.SetBool("guide.done", true);
        GuideController guide = player.Actor.GetGuideController()!;

        // Lessons are tried in the table's order. "done" is finished, "poor" lacks its item and
        // hero_count doesn't hold for "odd"; "rich" begins although one of its conditions is
        // unknown, and "late" comes after it. With item 5016 in the bag "poor" fits and, standing
        // earlier, wins.
        guide.CheckGuide("nothing");
        Assert.Equal("", Begun(player));
        guide.CheckGuide("test");
        Assert.Equal("rich", Begun(player));
        player.Command("addItem", "id", "5016", "count", 1);
        guide.CheckGuide("test");
        Assert.Equal("poor", Begun(player));
        player.Game.ExpectErrors("no such condition", "no such condition");

        void Teach(string id, List<string> times, params object?[] more)
        {
            lessons[id] = MadeRow.Of<GuideTypeRow>(id, ["check_time", times, .. more]);
        }
    }

    [Fact]
    public void The_next_feature_is_the_lowest_open_one_above_the_players_level_in_whatever_file_it_stands()
    {
        using PlayingClient player = new PlayingClient();
        JsonTree features = ConfigManager.tables.Table<FeatureRow>();
        features.frozen = false;
        features["last"] = MadeRow.Of<FeatureRow>("last", ["limit_level", (List<int>)[3], "name", "s_ok"]);
        features["closed"] = MadeRow.Of<FeatureRow>("closed", ["limit_level", (List<int>)[2], "name", "s_ok", "is_close", true]);
        GuideController guide = player.Actor.GetGuideController()!;
        JsonTree next = guide.GetNextNewFunctionActivate();
        // Level 2 would be lower, but that feature is closed. At level 3 the next one must lie
        // strictly higher, and above all features the answer is an empty tree, not null.
        Assert.Equal(3, next.GetInt("level"));
        player.Record.SetInt("level", next.GetInt("level"));
        Assert.True(guide.GetNextNewFunctionActivate().GetInt("level") > next.GetInt("level"));
        player.Record.SetInt("level", 1000);
        Assert.Empty(guide.GetNextNewFunctionActivate());
    }

    /// <summary>
    /// Takes the last log line that starts with "guide " and cuts that beginning off, or gives an
    /// empty text if no lesson has begun yet.
    /// </summary>
    private static string Begun(PlayingClient player) =>
        player.Game.LogLines.LastOrDefault(line => line.StartsWith("guide ", StringComparison.Ordinal))?["guide ".Length..] ?? "";
}
