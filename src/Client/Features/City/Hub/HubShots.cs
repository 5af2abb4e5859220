/*
 * Stages the hub for pictures: each routine brings a sample player into the city, then opens a
 * window or feeds in data for the picture. NewPlayer is the plain start that the other routines
 * yield first, except News, which builds on Hub. Way is a film: it hands TakeWay a callback, and
 * TakeWay decides itself when a picture is taken.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the hub and of what appears over it.</summary>
public static class HubShots
{
    [Shot("hub")]
    public static IEnumerator Hub()
    {
        yield return SampleScenes.RichPlayer();
        yield return SampleScenes.City();
        GuideController guide = GlobalManager.main_actor!.GetGuideController()!;
        // The hub asks its guide controller for actor.daily and mail by these very names, but for
        // actor.hero and actor.guild only by the parent node, so two of the points are set one
        // level below what it asks for.
        foreach (string point in (string[])["actor.hero.one", "actor.daily", "mail", "actor.guild.request_count"]) guide.SetRedPromptState(point, true);
    }

    [Shot("hub-new-player")]
    public static IEnumerator NewPlayer()
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        yield return new WaitSeconds(1);
    }

    /// <summary>What one sees while the camera glides to a house.</summary>
    [Shot("hub-way")]
    public static Film Way() => new(static look => TakeWay(look));

    [Shot("hub-news")]
    public static IEnumerator News()
    {
        yield return Hub();
        // The id 1 is not among the ids that UIMain keeps for one nation, so SmartUpdate shows
        // this line without comparing nations.
        JsonTree line = JsonTree.Create("sn", 1_000_000, "id", 1, "prama", new List<string> { "Marigold", "Two Spoons" }, "time", GlobalManager.serverUTCTime);
        GlobalManager.main_actor!.GetChatController()!.RefreshChatList(JsonTree.Create("system", new List<object?> { line }));
        // Called by hand, because the hub's own ticker comes round only every 20 seconds.
        UIMgr.instance.FindUI("MainUI")!.GetComponent<UIMain>()!.SmartUpdate();
        // At 90 units a second the line has moved 450 units by then, from its start beyond the
        // right edge into the strip.
        yield return new WaitSeconds(5);
    }

    [Shot("level-up")]
    public static IEnumerator LevelUp()
    {
        yield return NewPlayer();
        UIMgr.instance.ShowUI("LevelUpUI", JsonTree.Create("lastLevel", 9, "curLevel", 10, "lastStamina", 31, "curStamina", 51));
    }

    [Shot("flow-tips")]
    public static IEnumerator FlowTips()
    {
        yield return NewPlayer();
        JsonTree rewards = JsonTree.Create("money", 1200, "item_list", new List<string> { "5004", "3", "5060", "1" });
        UIFlowTip.FlowGetRewards(Vector3.Zero, rewards, "flow_item", 1.5f, null);
        UIFlowTip.FlowPowerTip(Vector3.Zero, "1840", "+265", "flow_power_tip", "");
        UIFlowTip.FlowTip(Vector3.Zero, "Attack +24", "flow_tip", "", 0);
        yield return new WaitSeconds(0.3f);
    }

    [Shot("flow-list")]
    public static IEnumerator FlowList()
    {
        yield return NewPlayer();
        UIFlowList.FlowGetRewards(["5004", "3", "5060", "1", "5005", "12"], "flow_item_2", 6);
    }

    [Shot("test-console")]
    public static IEnumerator Console()
    {
        yield return NewPlayer();
        UITest.Show();
    }

    [Shot("server-time")]
    public static IEnumerator Time()
    {
        yield return NewPlayer();
        UIMgr.instance.ShowUI("TimeUI");
    }

    [Shot("new-function")]
    public static IEnumerator NewFunction()
    {
        yield return NewPlayer();
        UINewFunction.ShowNewFunctionTip(["Babel"]);
    }

    [Shot("settings")]
    public static IEnumerator Settings()
    {
        yield return NewPlayer();
        UIMgr.instance.ShowUI("SettingUI");
    }

    private static IEnumerator TakeWay(Func<string, IEnumerator> look)
    {
        yield return NewPlayer();
        // The house is found by its path in the city scene, so NewPlayer has to finish first.
        GlobalManager.FindObject("/zhucheng_logic/goblin")!.GetComponent<CityBuildingController>()!.OnClick();
        // The pictures are named 1 to 4 and fall about 0.2, 0.4, 0.6 and 0.8 seconds after the
        // click, plus whatever time look itself takes.
        for (int i = 1; i <= 4; i++)
        {
            yield return new WaitSeconds(0.2f);
            yield return look($"{i}");
        }
    }
}
