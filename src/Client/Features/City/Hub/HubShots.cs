using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the hub.</summary>
public static class HubShots
{
    [Shot("hub")]
    public static IEnumerator Hub()
    {
        yield return SampleScenes.RichPlayer();
        yield return SampleScenes.City();
        UIMgr.instance.ShowUI("MainUI");
        GuideController guide = GlobalManager.main_actor!.GetGuideController()!;
        foreach (string point in (string[])["actor.hero.one", "actor.daily", "mail", "actor.guild.request_count"]) guide.SetRedPromptState(point, true);
    }

    [Shot("hub-new-player")]
    public static IEnumerator NewPlayer()
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        UIMgr.instance.ShowUI("MainUI");
    }
}
