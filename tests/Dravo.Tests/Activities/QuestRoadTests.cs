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
}
