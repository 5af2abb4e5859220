/*
 * Brings a sample player into the sample city, lifts the guide's mute and lets its lessons run so
 * that they can be pictured. Begin starts one named lesson over a chosen screen, while Follow lets
 * a GuidedPlayer press its way on and calls look for a picture at each step.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>The first lessons as a new player sees them, a picture for each.</summary>
public static class GuideShots
{
    [Shot("guide-first-battle")]
    public static IEnumerator FirstBattle() => Begin("first_battle");

    [Shot("guide-new-feature")]
    public static IEnumerator NewFeature() => Begin("new_friend", "FriendMainUI");

    /// <summary>All that the hand shows somebody who follows it to level 8.</summary>
    [Shot("guide-first-minutes")]
    public static Film FirstMinutes() => new(static look => Follow(look));

    private static IEnumerator Follow(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        GuideManager.instance.isMuted = false;
        GlobalManager.main_actor!.GetGuideController()!.OnMainUIShow();
        int clicks = 0;
        // The counter rises before it is used, so names begin with 001-, 002- and so on, and sort
        // in the order they were taken.
        yield return new GuidedPlayer(what => look($"{++clicks:000}-{what}")).Play(static () => GlobalManager.main_actor!.GetMainActorController()!.level >= 8);
    }

    [Shot("guide-boss")]
    public static IEnumerator Boss() => Begin("beaten_93");

    private static IEnumerator Begin(string lesson, string screen = "MainUI")
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        UIMgr.instance.ShowUI(screen);
        // The screen gets a second to open before the lesson starts on it; the second wait gives
        // the lesson time to appear before the routine ends.
        yield return new WaitSeconds(1);
        GuideManager guide = GuideManager.instance;
        guide.isMuted = false;
        guide.StartGuide(lesson, new JsonTree(), null);
        yield return new WaitSeconds(1);
    }
}
