/*
 * Brings the game into set states for pictures, as coroutines named by their Shot attributes.
 * Heroes and NewPlayer each enter with a sample player and open the hero list; the other shots
 * build on one of them and add a window, a page or changed data. Tip and Page hold the steps that
 * several shots share. The order of commands, windows and waits matters, because a screen draws
 * the data it finds when it opens.
 */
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
        // The name carries the first hero's uid, since the points of owned heroes are asked for by
        // uid and not by id.
        GlobalManager.main_actor!.GetGuideController()!.SetRedPromptState($"actor.hero.{GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid")}.skill", true);
        yield return new WaitSeconds(1);
    }

    [Shot("heroes-new-player")]
    public static IEnumerator NewPlayer()
    {
        yield return SamplePlayer.Enter();
        UIMgr.instance.ShowUI("HeroListUI");
        yield return new WaitSeconds(1);
    }

    [Shot("hero-feeding")]
    public static IEnumerator Feeding()
    {
        // The feeding window places itself over the hero list's experience bar, so the list has to
        // be open first.
        yield return Heroes();
        UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", GlobalManager.main_actor!.GetHeroController()!.First()));
    }

    [Shot("hero-filter")]
    public static IEnumerator Filter()
    {
        yield return Heroes();
        UIHeroFilter.Show();
    }

    [Shot("hero-intro")]
    public static IEnumerator Introduction()
    {
        yield return NewPlayer();
        // Takes the second hero in the controller's own order, not in the sorted order of the
        // list; there have to be at least two.
        UIHeroIntro.Show(GlobalManager.main_actor!.GetHeroController()!.GetNoActivateHeros(static _ => true)[1]);
    }

    [Shot("hero-new")]
    public static IEnumerator NewHero()
    {
        yield return NewPlayer();
        UIGetHero.Show(JsonTree.Create("id", "101", "instant", true));
    }

    [Shot("hero-tip")]
    public static IEnumerator HeroTip() => Tip(static at => Hold("hero", GlobalManager.main_actor!.GetHeroController()!.First(), at));

    [Shot("item-tip")]
    public static IEnumerator ItemTip() => Tip(static at => UITip.dealyTips(at, GlobalManager.main_actor!.GetItemController()!.GetItemByID("5004")!));

    [Shot("equipment-tip")]
    public static IEnumerator EquipmentTip() => Tip(static at =>
    {
        ItemRecord armour = JsonTree.Create("id", "harbour_armour", "enhance_level", 13, "gem", JsonTree.Create("1", "GHP1"));
        // The tree holds just an id, a level and a gem, so the table row is attached by hand as
        // its prototype.
        armour.Tree.prototype = ConfigManager.tables.Row<ItemRow>("harbour_armour");
        UITip.dealyTips(at, armour, true);
    });

    /// <summary>
    /// HeroDetailUI can be searched because the hero list opens it with its first tab.
    /// </summary>
    [Shot("skill-tip")]
    public static IEnumerator SkillTip() => Tip(static at => Hold("skill", JsonTree.Create("skill", ConfigManager.tables.Row<SkillRow>("1003")), at), "HeroDetailUI", "Skills");

    /// <summary>
    /// Finds the object named at within an open screen and hands it to show as the place for the
    /// tip. Both lookups have to succeed; the defaults lead to the box of an owned hero's card.
    /// </summary>
    private static IEnumerator Tip(Action<SceneObject> show, string screen = "HeroListUI", string at = "hero_viewbox")
    {
        yield return Heroes();
        show(UIMgr.instance.FindUI(screen)!.FindSubObjectRecursive(at)!);
    }

    private static void Hold(string type, JsonTree content, SceneObject at) =>
        UIMgr.instance.ShowUI("TipUI", JsonTree.Create("pos_object", at, "object", content, "type", type));

    [Shot("hero-skills")]
    public static IEnumerator Skills()
    {
        yield return Page("Skill");
        // With a level to learn, the page tells its price.
        yield return SamplePlayer.Command("setHeroLevel", "level", 50);
        // The new level brings up LevelUpUI, so it is awaited and closed before the page is
        // changed further.
        yield return PlayerHand.WaitFor("LevelUpUI");
        UIMgr.instance.CloseUI("LevelUpUI");
        yield return SamplePlayer.Command("setHeroQuality", "quality", 5);
        yield return new WaitSeconds(3);
    }

    [Shot("hero-memories")]
    public static IEnumerator Memories() => Page("Memory");

    [Shot("hero-runes")]
    public static IEnumerator Runes() => Page("Rune");

    [Shot("hero-bonds")]
    public static IEnumerator Bonds() => Page("Karma");

    [Shot("hero-halo")]
    public static IEnumerator Halo()
    {
        yield return Heroes();
        yield return SamplePlayer.Command("setHeroQuality", "quality", 6);
        yield return SamplePlayer.Command("setAureole", "level", 3);
        yield return SamplePlayer.SetLevel(60);
        // Opened anew after the commands, so that UIStrengthen.OpenStateOf works on the new
        // quality, aureole and level when the tab's page is shown.
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", GlobalManager.main_actor!.GetHeroController()!.GetHeroByID("101"), "param_1", "Strengthen"));
        yield return new WaitSeconds(1);
    }

    [Shot("hero-awakening")]
    public static IEnumerator Awakening()
    {
        yield return Heroes();
        yield return SamplePlayer.SetLevel(66); // with a deed that is worth a star
        UIHeroAwake.Show("101");
    }

    [Shot("hero-appraisals")]
    public static IEnumerator Appraisals()
    {
        yield return Heroes();
        foreach (string text in (string[])["A wall with good manners.", "Never argue about soup with her."])
            Server.Ask("hero_appraise/appraise", JsonTree.Create("hero_id", "101", "text", text));
        // Leaves time for both requests to be answered before the window opens.
        yield return new WaitSeconds(1);
        UIEvaluate.Show("101");
        yield return new WaitSeconds(1);
    }

    [Shot("hero-skill-battle")]
    public static IEnumerator SkillBattle()
    {
        yield return Heroes();
        GlobalManager.main_actor!.GetSkillController()!.StartHeroSkillPreview("101");
        yield return new WaitSeconds(12);
    }

    [Shot("hero-quality-up")]
    public static IEnumerator QualityUp()
    {
        yield return Heroes();
        HeroRecord hero = GlobalManager.main_actor!.GetHeroController()!.GetHeroByID("100")!;
        // His present combat values are passed together with next_cp, which his tree has to
        // contain.
        UIHeroQualityLevelup.Show(hero, 4, 0, 4, 1, HeroController.GetCombatProps(hero), hero.Tree.GetSubJsonTree("next_cp")!);
    }

    private static IEnumerator Page(string tab)
    {
        yield return Heroes();
        // Goes through the list's OnShow, which turns param_1 into the tab and opens that page for
        // hero 101.
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", GlobalManager.main_actor!.GetHeroController()!.GetHeroByID("101"), "param_1", tab));
    }
}
