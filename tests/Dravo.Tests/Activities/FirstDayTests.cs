/*
 * Plays one long day of a new player through the windows of a client and checks it against his
 * record and items. The path runs from the gift for staying, through a code, to the daily quests
 * and the three boxes that their points open. The steps build on one another: the quest window
 * opened early is pressed until the end, and the points gathered from the quests decide whether
 * the last box can be taken.
 */
namespace Dravo.Tests.Activities;

/// <summary>The first day as a new player finds it, from the city to the last reward of the day.</summary>
[Collection("client")]
[TakesLong]
public sealed class FirstDayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-day-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Read afresh at each use, so two readings can differ in rows and in order. DailyTaskUI has to
    /// be there, and hidden rows are left out.
    /// </summary>
    private static List<SceneObject> Rows => PlayerHand.Find("DailyTaskUI", "task_list").Children.Where(static row => row.ActiveSelf).ToList();

    [Fact]
    public void Three_quests_at_a_time_to_the_last_box()
    {
        using PlayingClient player = new PlayingClient(folder: _folder);
        GameDriver game = player.Game;
        UIMgr.instance.ShowUI("MainUI");
        game.Until(() => PlayerHand.IsReady("MainUI"), what: "the city");
        Assert.All((string[])["GiftPackage/light", "mcard", "Luck", "Friend"], part => Assert.True(PlayerHand.Find("MainUI", part).ActiveInHierarchy, part));

        game.Click("MainUI", "activityList/3");
        game.WaitFor("OnlineRewardUI");
        game.Click("OnlineRewardUI", "sure");
        UIMgr.instance.CloseUI("OnlineRewardUI");
        // Counted after the first press, so that the two stamps expected below come from the
        // second gift alone.
        int stamps = player.Actor.GetItemController()!.GetItemCount("5021");
        player.Command("modify_time", "seconds", 130);
        game.Run(130);
        game.Click("MainUI", "activityList/3");
        game.Click("OnlineRewardUI", "sure");
        game.Until(() => player.Actor.GetItemController()!.GetItemCount("5021") == stamps + 2, what: "the first gift for staying");

        game.Click("MainUI", "Activity");
        game.Click("ActivityUI", "code");
        Assert.Equal("", game.TextOf("ActivityUI", "footnote")); // a code pays at once, and no letter comes
        // The window must stay open after a wrong code, since the next one is typed into it. The
        // dotted code shows that the separators matter, while the right one below is accepted with
        // spaces around it.
        foreach (string wrong in (string[])["", " ", "SOUP.FOR.ALL", "'; DROP TABLE soup"])
        {
            game.Type("RedeemUI", "code", wrong);
            game.Click("RedeemUI", "redeem");
            game.Run(1);
        }
        game.Type("RedeemUI", "code", " soup-for-all ");
        game.Click("RedeemUI", "redeem");
        game.Until(() => !UIMgr.instance.IsUIActive("RedeemUI"), what: "the gift of the code");
        UIMgr.instance.CloseUI("ActivityUI");

        game.Click("MainUI", "Daily");
        game.WaitFor("DailyTaskUI");
        // Kept as a list of its own, because the rows change while the quests are being taken.
        List<string> asked = [.. Rows.Select(static row => row.Name).Where(static id => !id.StartsWith("13"))]; // without meals
        Assert.Equal(3, asked.Count);
        // While a quest is still to be done, its button leads to the place where it is done. The
        // same kind of button takes the reward in the loop below.
        game.Click("DailyTaskUI", "1001/action");
        game.WaitFor("MainLineUI");
        UIMgr.instance.CloseUI("MainLineUI");

        foreach (string quest in asked)
        {
            player.Command("doQuest", "id", quest);
            UIMgr.instance.ShowUI("DailyTaskUI");
            game.Run(1);
            // For the second quest the server ends between the deed and the reward, so the
            // finished quest has to outlast the restart.
            if (quest == asked[1]) player.RestartServer();
            string[] places = [.. Rows.Select(static row => row.Name)];
            game.Click("DailyTaskUI", $"{quest}/action");
            game.Until(() => player.Record.GetString($"tasks.{quest}.status") == "taken", what: $"the reward of {quest}");
            Assert.Equal(places, Rows.Take(places.Length).Select(static row => row.Name)); // nothing moves while he is at it; the next quest comes below
            UIMgr.instance.CloseUI("DailyTaskUI");
            game.Run(0.5f);
            UIMgr.instance.ShowUI("DailyTaskUI");
            game.Run(0.5f);
            // The window was closed and opened again, which is when the rows are put in order: the
            // quest just taken goes to the end, below the one that took its place.
            Assert.Equal(quest, Rows[^1].Name);
            // Whoever presses once more gets nothing more.
            int points = player.Record.GetInt("daily_active.score");
            game.Run(2);
            Assert.Equal(points, player.Record.GetInt("daily_active.score"));
        }
        // The last box may want more than the first three bring.
        while (player.Record.GetInt("daily_active.score") < QuestLimits.NeededScore(ConfigManager.tables.Row<DailyActiveRewardRow>(3), player.Record.GetInt("level"), 0))
        {
            // Goes on with whichever quest is open, and takes its reward by a request instead of a
            // press. The needed score is worked out again on each pass, because the level it
            // depends on may have risen.
            string next = Rows.Select(static row => row.Name).First(id => !id.StartsWith("13") && player.Record.GetString($"tasks.{id}.status") == "open");
            player.Command("doQuest", "id", next);
            player.Ask("task/takeReward", JsonTree.Create("task_type", next));
            game.Run(1);
        }
        // Read once the quests are paid, so the 40 diamonds checked at the end are what the three
        // boxes bring together. Boxes count from 0 in the window and from 1 in the record.
        int diamonds = player.Record.GetInt("diamond");
        for (int box = 0; box < 3; box++)
        {
            game.Click("DailyTaskUI", $"BoxList/Box{box}");
            game.WaitFor("DailyBoxUI");
            game.Click("DailyBoxUI", "btn");
            game.Until(() => player.Record.GetBool($"daily_active.box.{box + 1}.status"), what: $"box {box + 1}");
            game.Run(2);
            if (UIMgr.instance.IsUIActive("DailyBoxUI")) UIMgr.instance.CloseUI("DailyBoxUI");
        }
        Assert.Equal(diamonds + 40, player.Record.GetInt("diamond"));
    }
}
