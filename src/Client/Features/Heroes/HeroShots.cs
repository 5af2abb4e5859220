using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the hero screens.</summary>
public static class HeroShots
{
    [Shot("heroes")]
    public static IEnumerator Heroes()
    {
        yield return SampleScenes.RichPlayer();
        yield return SamplePlayer.Command("setHeroQuality", "quality", 4);
        UIMgr.instance.ShowUI("HeroListUI");
        GlobalManager.main_actor!.GetGuideController()!.SetRedPromptState($"actor.hero.{GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid")}.skill", true);
    }

    [Shot("heroes-new-player")]
    public static IEnumerator NewPlayer()
    {
        yield return SamplePlayer.Enter();
        UIMgr.instance.ShowUI("HeroListUI");
    }

    [Shot("hero-feeding")]
    public static IEnumerator Feeding()
    {
        yield return Heroes();
        yield return new WaitSeconds(1);
        UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", GlobalManager.main_actor!.GetHeroController()!.First()));
    }

    [Shot("hero-filter")]
    public static IEnumerator Filter()
    {
        yield return Heroes();
        yield return new WaitSeconds(1);
        UIHeroFilter.Show();
    }
}
