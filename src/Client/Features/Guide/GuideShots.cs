using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>The first lessons as a new player sees them, a picture for each.</summary>
public static class GuideShots
{
    [Shot("guide-first-battle")]
    public static IEnumerator FirstBattle() => Begin("first_battle");

    [Shot("guide-new-feature")]
    public static IEnumerator NewFeature() => Begin("way_1102");

    [Shot("guide-boss")]
    public static IEnumerator Boss() => Begin("beaten_93");

    private static IEnumerator Begin(string lesson)
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        yield return new WaitSeconds(1);
        GuideManager guide = GlobalManager.instance.guideMgr;
        guide.isMuted = false;
        guide.StartGuide(lesson, new JsonTree(), null);
        yield return new WaitSeconds(1);
    }
}
