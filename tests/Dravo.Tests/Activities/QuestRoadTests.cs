namespace Dravo.Tests.Activities;

[Collection("client")]
[TakesLong]
public sealed class QuestRoadTests
{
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
            if (step.NeedFacebook || step.TargetValue == 0 || !tried.Add(road)) continue;
            UIMgr.instance.CloseUI(s_screens.GetValueOrDefault(road, road));
            TaskController.GotoTask(JsonTree.Create("action_script", type.ActionScript), step);
            player.Game.WaitFor(s_screens.GetValueOrDefault(road, road));
        }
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
