using Dravo.Engine.Scenes;
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the hub.</summary>
public static class HubShots
{
    [Shot("hub")]
    public static IEnumerator Hub()
    {
        yield return SamplePlayer.Enter();
        yield return SamplePlayer.Command("activateAllHeros");
        yield return SamplePlayer.Command("setHeroLevel", "level", 42);
        yield return SamplePlayer.Command("addItem", "id", "5001", "count", 20);
        yield return City();
        UIMgr.instance.ShowUI("MainUI");
        GuideController guide = GlobalManager.main_actor!.GetGuideController()!;
        foreach (string point in (ReadOnlySpan<string>)["actor.hero.one", "actor.daily", "mail", "actor.guild.request_count"]) guide.SetRedPromptState(point, true);
    }

    private static IEnumerator City()
    {
        SceneLoad load = SceneLoad.Start(World.Current, "zhucheng");
        while (!load.IsDone) yield return null;
        GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!.GotoState("City", new JsonTree());
        yield return null;
    }
}
