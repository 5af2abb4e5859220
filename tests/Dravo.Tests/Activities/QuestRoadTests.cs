/*
 * Drives a running game client through its quest screens and checks what the player gets to see. A
 * test starts a PlayingClient from a sample player, prepares the state through the tables,
 * commands or the player's record, and opens a screen with UIMgr or TaskController. The GameDriver
 * then waits for the screen before anything is read from it.
 */
namespace Dravo.Tests.Activities;

[Collection("client")]
[TakesLong]
public sealed class QuestRoadTests
{
    /// <summary>
    /// Keyed by the "cmd" of a quest type's action script. A command that is missing here is taken
    /// as the name of its own screen.
    /// </summary>
    private static readonly Dictionary<string, string> s_screens = new()
    {
        ["friend"] = "FriendMainUI",
        ["twm"] = "ArenaEntryUI",
        ["alchemy"] = "AlchemyUI",
        ["endless"] = "EndlessForestUI",
        ["goblin"] = "ShopUI",
        ["world_chat"] = "ChatMainUI",
        ["babel"] = "BabelUI",
        ["level"] = "LevelMapUI",
        ["college"] = "WarCollegeUI",
    };

    [Fact]
    public void Each_quest_leads_to_its_place()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        HashSet<string> tried = [];
        foreach (QuestRow step in ConfigManager.tables.Rows<QuestRow>())
        {
            QuestTypeRow type = ConfigManager.tables.Row<QuestTypeRow>(step.TaskType)!;
            string road = type.ActionScript!.GetString("cmd");
            // The set comes last in the condition, so a step that is passed over for another
            // reason does not use up its road for later steps.
            if (step.NeedFacebook || step.TargetValue == 0 || !tried.Add(road)) continue;
            // Closed first, or a screen left from an earlier step would satisfy the wait below.
            UIMgr.instance.CloseUI(s_screens.GetValueOrDefault(road, road));
            TaskController.GotoTask(JsonTree.Create("action_script", type.ActionScript), step);
            player.Game.WaitFor(s_screens.GetValueOrDefault(road, road));
        }
    }

    [Fact]
    public void A_page_that_stays_open_over_six_o_clock_tells_the_time_and_has_no_holes()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        DateTimeOffset newDay = GlobalManager.todayResetTime;
        // Today's reset may have passed already; then the next one is a day later.
        if (newDay < GlobalManager.serverLocalTime) newDay = newDay.AddDays(1);
        player.WakeUp(newDay.AddMinutes(-3)); // still the day on which this player has done some quests
        UIMgr.instance.ShowUI("DailyTaskUI");
        game.WaitFor("DailyTaskUI");
        string time = game.TextOf("DailyTaskUI", "server_time_area/server_time_desc");
        XList quests = game.Widget("DailyTaskUI", "task_list").GetComponent<XList>()!;
        string[] yesterday = [.. Names()];
        player.Actor.GetTaskController()!.TakeTaskReward(player.Actor.GetTaskController()!.GetDailyTasks()[0], static () => { });
        // From three minutes before the reset this leads to about two before it, still the old
        // day. The 150 seconds further down then cross it by about half a minute.
        Pass(seconds: 60);
        Assert.NotEqual(time, game.TextOf("DailyTaskUI", "server_time_area/server_time_desc"));
        Pass(seconds: 150);
        game.Until(() => !Names().SequenceEqual(yesterday), what: "the new day");
        // Names() leaves hidden rows out, so the comparison above would not notice a hole.
        Assert.DoesNotContain(quests, static row => !row.Object.ActiveSelf);

        void Pass(int seconds)
        {
            player.Command("modify_time", "seconds", seconds);
            GlobalManager.requestMgr.SyncPlayerData();
            game.Run(2);
        }

        // The query runs anew with each call; only the array made from it keeps yesterday's names.
        IEnumerable<string> Names() => quests.Where(static row => row.Object.ActiveSelf).Select(static row => row.GetWidget<Label>("name")!.Text);
    }

    [Fact]
    public void Whoever_has_achieved_all_is_promised_no_more()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        foreach (QuestTypeRow type in ConfigManager.tables.Rows<QuestTypeRow>().Where(static type => type is { Category: 1, SubCategory: "5" }))
            player.Record.SetString($"tasks.{type.Id}.status", "over");
        UIMgr.instance.ShowUI("AchievementUI");
        player.Game.Click("AchievementUI", "category/5");
        Assert.Equal(Localization.Get("s_growth_complete"), player.Game.Widget("AchievementUI", "task_list/empty/Text").GetComponent<Label>()!.Text);
    }
}
