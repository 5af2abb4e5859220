/*
 * Plays prepared players through the growth screens and takes pictures on the way. Three films
 * differ only in the stage they hand to Take, which enters the game, goes to the city and opens
 * one screen after another, waiting before each picture so that the screen can settle. Battle goes
 * its own way: it dresses a team through server requests, saves it and enters a level.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of all ways in which heroes grow, for players who have come differently far.</summary>
public static class GrowthShots
{
    private static readonly string[] s_screens = ["HeroAwakeUI", "HeroFormUI", "SkinUI", "MountUI", "TitleUI", "SacrificeUI", "PantheonUI", "ActorDetailUI"];
    /// <summary>
    /// Handed to HeroListUI as param_1. Strengthen has to stay last, because the steps after the
    /// loop click in StrengthenUI and rely on the page that was left open.
    /// </summary>
    private static readonly string[] s_pages = ["Detail", "Skill", "Memory", "Karma", "Strengthen"];

    [Shot("growth-new")]
    public static Film New() => new(static look => Take(look, SamplePlayer.New));

    [Shot("growth-middle")]
    public static Film Middle() => new(static look => Take(look, SamplePlayer.Middle));

    [Shot("growth-complete")]
    public static Film Complete() => new(static look => Take(look, SamplePlayer.Complete));

    /// <summary>What was put on at home, a moment after the next battle has begun.</summary>
    [Shot("growth-battle")]
    public static IEnumerator Battle()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        JsonTree team = new JsonTree();
        // Pairs of hero id and form id; an empty form sends no request, so 139 and 125 join the
        // team as they are.
        foreach ((string id, string form) in (ReadOnlySpan<(string, string)>)[("139", ""), ("100", "1"), ("101", "2"), ("117", "3"), ("125", "")])
        {
            string uid = heroes.GetHeroByID(id)!.GetString("uid");
            team[uid] = new JsonTree();
            if (form.Length > 0) Server.Ask("/hero_form/reqActivateHeroForm", JsonTree.Create("hero_uid", uid, "form_id", form));
        }
        Server.Ask("/skin/selectSkin", JsonTree.Create("skin_id", "3"));
        bool isSaved = false;
        MainlineController campaign = GlobalManager.main_actor!.GetMainlineController()!;
        // The answer comes by callback, so the loop below gives up one frame at a time until it is
        // there; the level is entered only after that.
        campaign.UpdateTeam(team, _ => isSaved = true);
        while (!isSaved) yield return null;
        campaign.EnterMainlineLevel(JsonTree.Create("area_id", "2", "dungeon_id", "21", "level_id", "2108"));
        yield return PlayerHand.WaitFor("CombatUI");
        yield return new WaitSeconds(1);
    }

    private static IEnumerator Take(Func<string, IEnumerator> look, string stage)
    {
        yield return SamplePlayer.Enter(stage);
        yield return SampleScenes.City();
        yield return new WaitSeconds(1);
        yield return look("city");
        foreach (string screen in s_screens)
        {
            UIMgr.instance.ResetAllUI();
            if (screen == "HeroAwakeUI") UIHeroAwake.Show(Hero.Id);
            else UIMgr.instance.ShowUI(screen, JsonTree.Create("hero_uid", Hero.Uid));
            yield return new WaitSeconds(1.5f);
            yield return look(screen);
            // Only a screen with a GrowthShelf gets a second picture, taken after a click on the
            // last entry of its shelf.
            if (UIMgr.instance.FindUI(screen)!.GetComponent<GrowthShelf>() is null) continue;
            UiInput.Current!.Click(PlayerHand.Find(screen, "shelf").Children.Last());
            yield return new WaitSeconds(1.5f);
            yield return look(screen + "-last");
        }
        UIMgr.instance.ResetAllUI();
        foreach (string page in s_pages)
        {
            UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", Hero, "param_1", page));
            yield return new WaitSeconds(1.5f);
            yield return look(page);
        }
        // Where the pages have not left AureoleMainUI open, the film ends here, without the
        // rehearsal pictures.
        if (!UIMgr.instance.IsUIActive("AureoleMainUI")) yield break;
        yield return PlayerHand.Click("StrengthenUI", "refine");
        yield return new WaitSeconds(1);
        yield return look("rehearsal");
        yield return PlayerHand.Click("RefineUI", "fast");
        yield return new WaitSeconds(0.5f);
        // The question does not have to appear, so it is answered only when it is there.
        if (UIMgr.instance.IsUIActive("MessageBox")) yield return PlayerHand.ClickAnswer(0);
        yield return new WaitSeconds(1);
        UiInput.Current!.Click(PlayerHand.Find("RefineFastUI", "times").Child(1));
        yield return PlayerHand.Click("RefineFastUI", "fastRefine");
        yield return new WaitSeconds(9);
        yield return look("rehearsals");
    }

    /// <summary>
    /// Looked up anew at each use, so a player must have been entered first.
    /// </summary>
    private static HeroRecord Hero => GlobalManager.main_actor!.GetHeroController()!.Last();
}
