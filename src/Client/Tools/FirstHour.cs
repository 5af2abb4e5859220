/*
 * Plays levels 2 to 8 of the first dungeon through the user interface, then sweeps level 1 and
 * opens a star box. Play fights a level until it is won; after a defeat it strengthens the
 * player's figure, fills the team and tries again. The helpers hand over at known screens: most
 * begin and end on the level map, and ReadNews clears windows that pop up in between. Each stage
 * calls look with a name, and too many defeats end the run with an exception.
 */
namespace Dravo.Client;

/// <summary>
/// What follows a player's first evening: the rest of the first dungeon, with lost fights and new heroes, then stronger heroes,
/// sweeps and a box of stars. Begins in the city.
/// </summary>
public sealed class FirstHour(Func<string, IEnumerator> look)
{
    private const string Victory = "LevelCombatSuccessUI";
    private const string Defeat = "LevelCombatFailUI";
    private const string Map = "LevelMapUI";
    private const int Levels = 8;
    /// <summary>
    /// Counts over the whole run, not for each level: the seventh defeat throws, whichever levels
    /// the others were on.
    /// </summary>
    private const int MostDefeats = 6;

    /// <summary>
    /// The order decides which window is closed first when several are open, since ReadNews takes
    /// the first active one. A name added here also needs its way of closing there.
    /// </summary>
    private static readonly string[] s_news = ["LevelUpUI", "NewFunctionUI", "GetHeroUI"];

    private static HeroController Heroes => GlobalManager.main_actor!.GetHeroController()!;

    public IEnumerator Play()
    {
        yield return OpenMap();
        int defeats = 0;
        // There is no step in the header, because only a victory moves on; a lost level comes
        // round again.
        for (int level = 2; level <= Levels;)
        {
            yield return Fight(level);
            // Fight returns only when one of the two end screens is ready, so no victory here
            // means a defeat.
            if (UIMgr.instance.IsUIActive(Victory))
            {
                yield return PlayerHand.Click(Victory, "Back");
                yield return ReadNews(Map);
                level++;
            }
            else
            {
                if (++defeats > MostDefeats) throw new InvalidOperationException($"level {level} can't be won");
                yield return PlayerHand.Click(Defeat, "Back");
                yield return ReadNews(Map);
                // Has to come before CallEverybody: it leaves for the city and returns to the map,
                // where the team can then be changed.
                yield return GrowStronger();
                yield return CallEverybody(level);
            }
        }
        yield return Sweep();
        yield return OpenBox();
    }

    private static IEnumerator OpenMap()
    {
        yield return PlayerHand.Click("MainUI", "Campaign");
        yield return PlayerHand.Click("MainLineUI", "AreaList/11");
        yield return PlayerHand.WaitFor(Map);
    }

    private static IEnumerator GoHome()
    {
        // The level's window may still lie over the map and has to go before the map's own button
        // is clicked.
        if (PlayerHand.IsReady("LevelInfoUI")) yield return PlayerHand.ClickBeside("LevelInfoUI");
        yield return PlayerHand.Click(Map, "Close");
        yield return PlayerHand.Click("SystemBar", "back");
        yield return PlayerHand.WaitFor("MainUI");
    }

    /// <summary>After a fight for a new level it stands open already.</summary>
    private static IEnumerator OpenLevel(int level)
    {
        // The marks are numbered from 0, so level 2 is "LevelList/1/mark". If the window is
        // already open, the click is left out.
        if (!PlayerHand.IsReady("LevelInfoUI")) yield return PlayerHand.Click(Map, $"LevelList/{level - 1}/mark");
        yield return PlayerHand.WaitFor("LevelInfoUI");
    }

    private IEnumerator Fight(int level)
    {
        yield return OpenLevel(level);
        yield return look($"level-{level}");
        yield return PlayerHand.Click("LevelInfoUI", "Combat");
        yield return PlayerHand.WaitFor("CombatUI");
        yield return new WaitSeconds(6);
        yield return look($"battle-{level}");
        // Either outcome ends the wait; waiting for the victory alone would hang on a lost fight.
        yield return PlayerHand.Until(static () => PlayerHand.IsReady(Victory) || PlayerHand.IsReady(Defeat), "the end of the battle");
        yield return new WaitSeconds(5);
        yield return look($"end-{level}");
    }

    /// <summary>Closes what comes uninvited, until the screen below can be used.</summary>
    private IEnumerator ReadNews(string screen)
    {
        yield return PlayerHand.WaitFor(screen);
        // A short pause for windows that open just after the screen below; without it the loop
        // could find nothing and end too early.
        yield return new WaitSeconds(0.5f);
        // Looks anew after each window, since closing one may bring up the next. It ends when none
        // of the listed windows is active.
        while (Array.Find(s_news, UIMgr.instance.IsUIActive) is { } news)
        {
            yield return new WaitSeconds(3);
            yield return look(news);
            // Each window closes in its own way: one by "OK", one by "Close", and the level-up by
            // a click beside it.
            if (news == "NewFunctionUI") yield return PlayerHand.Click(news, "OK");
            else if (news == "GetHeroUI") yield return PlayerHand.Click(news, "Close");
            else yield return PlayerHand.ClickBeside(news);
            yield return new WaitSeconds(0.5f);
        }
    }

    /// <summary>Calls whom the player has the pieces of, and spends food and memories on his own figure.</summary>
    private IEnumerator GrowStronger()
    {
        yield return GoHome();
        yield return look("city-with-points");
        yield return PlayerHand.Click("MainUI", "Hero");
        yield return PlayerHand.WaitFor("HeroListUI");
        yield return look("heroes");
        yield return PlayerHand.Click("HeroListUI", "level_up");
        yield return PlayerHand.WaitFor("SimpleLevelUpUI");
        yield return PlayerHand.Click("SimpleLevelUpUI", "exp_list/0");
        yield return look("feeding");
        // The feeding window has to be gone before the tabs of the hero list below are used.
        yield return PlayerHand.ClickBeside("SimpleLevelUpUI");
        yield return new WaitSeconds(0.7f);
        yield return look("fed");
        yield return PlayerHand.Click("HeroListUI", "FuncTab/Memory");
        yield return PlayerHand.WaitFor("MemoryUI");
        yield return look("memories");
        yield return PlayerHand.Click("MemoryUI", "take");
        yield return new WaitSeconds(2);
        yield return look("remembered");
        // This window doesn't have to appear after "take", so it is closed only if it is there;
        // waiting for it could hang.
        if (UIMgr.instance.IsUIActive("HeroQualityLevelupUI")) yield return PlayerHand.ClickBeside("HeroQualityLevelupUI");
        yield return PlayerHand.Click("HeroListUI", "BackToLastUI");
        yield return PlayerHand.WaitFor("MainUI");
        // Back to the map, which CallEverybody and the next Fight expect.
        yield return OpenMap();
    }

    private IEnumerator CallEverybody(int level)
    {
        yield return OpenLevel(level);
        yield return PlayerHand.Click("LevelInfoUI", "ChangeTeam");
        yield return PlayerHand.WaitFor("AdjustTeamUI");
        yield return look("team");
        // Heroes already in the team are passed over, so only the missing ones are clicked. The
        // list entries are found by the hero's Id.
        foreach (HeroRecord hero in Heroes)
            if (!UIAdjustTeam.IsInTeam(hero)) yield return PlayerHand.Click("AdjustTeamUI", "MyHeroList/" + hero.Id);
        yield return new WaitSeconds(1);
        yield return look("larger-team");
        yield return PlayerHand.Click("AdjustTeamUI", "OK");
        yield return PlayerHand.WaitFor("LevelInfoUI");
        // "OK" leads back to the level's window. Closing it leaves the map, and the next Fight
        // opens the level again by its mark.
        yield return PlayerHand.ClickBeside("LevelInfoUI");
    }

    private IEnumerator Sweep()
    {
        // Mark 0 is level 1, which Play itself doesn't fight, as its loop starts at 2; it must
        // have been won before.
        yield return PlayerHand.Click(Map, "LevelList/0/mark");
        yield return PlayerHand.WaitFor("LevelInfoUI");
        yield return look("level-with-sweeps");
        yield return PlayerHand.Click("LevelInfoUI", "Sweeps");
        yield return PlayerHand.WaitFor("SweepsLevelRewardUI");
        // "Close" becomes active only later than the window, so its appearance serves as the sign
        // that the sweeps are through.
        yield return PlayerHand.Until(static () => PlayerHand.Find("SweepsLevelRewardUI", "Close").ActiveSelf, "the last reward");
        yield return look("swept");
        yield return PlayerHand.Click("SweepsLevelRewardUI", "Close");
        // Sweeps return to the level's window, not to the map, so that is the screen to wait for.
        yield return ReadNews("LevelInfoUI");
        yield return PlayerHand.ClickBeside("LevelInfoUI");
    }

    private IEnumerator OpenBox()
    {
        // Leaves the map for the area screen, where the boxes are.
        yield return PlayerHand.Click(Map, "Close");
        yield return PlayerHand.WaitFor("MainLineUI");
        yield return look("area");
        yield return PlayerHand.Click("MainLineUI", "BoxList/Box0");
        yield return PlayerHand.WaitFor("TakeBabelBigBoxRewardUI");
        yield return look("box");
        yield return PlayerHand.ClickBeside("TakeBabelBigBoxRewardUI");
    }
}
