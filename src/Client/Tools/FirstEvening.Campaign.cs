/*
 * Plays the campaign part of the first evening: from the city through the map to a won fight, then
 * back to improve a hero's skill. Play runs PlayCampaign first and RaiseHero after it, because the
 * second begins on the level map where the first ends. Each step waits for its screen and then
 * calls look, which gets a name for what is to be seen.
 */
using System.Diagnostics;

namespace Dravo.Client;

/// <summary>From the city to the first victory, on to the next level, and home to make a hero stronger.</summary>
public sealed partial class FirstEvening
{
    private const string Victory = "LevelCombatSuccessUI";

    private IEnumerator PlayCampaign()
    {
        yield return PlayerHand.Click("MainUI", "Campaign");
        yield return PlayerHand.WaitFor("MainLineUI");
        yield return look("campaign");
        yield return PlayerHand.Click("MainLineUI", "AreaList/11");
        yield return PlayerHand.WaitFor("LevelMapUI");
        yield return look("map");
        yield return Fight(0);
        yield return PlayerHand.Click(Victory, "Back");
        yield return PlayerHand.WaitFor("LevelUpUI");
        yield return look("level-up");
        yield return PlayerHand.ClickBeside("LevelUpUI");
        yield return PlayerHand.WaitFor("LevelInfoUI");
        yield return look("next-level");
        // Closes the next level's window so that the map lies free for RaiseHero, whose first
        // click is the map's "Close".
        yield return PlayerHand.ClickBeside("LevelInfoUI");
    }

    private IEnumerator Fight(int level)
    {
        yield return PlayerHand.Click("LevelMapUI", $"LevelList/{level}/mark");
        yield return PlayerHand.WaitFor("LevelInfoUI");
        yield return look("level");
        yield return PlayerHand.Click("LevelInfoUI", "Combat");
        yield return PlayerHand.WaitFor("CombatUI");
        // Lets the battle get under way, so that look doesn't meet it in its first moment.
        yield return new WaitSeconds(3);
        yield return look("battle");
        yield return PlayerHand.Until(static () => PlayerHand.IsReady(Victory), "the victory");
        // Taken as soon as the victory screen is ready, so the waits for its buttons and the look
        // below don't count.
        LoginToVictory = Stopwatch.GetElapsedTime(m_login).TotalSeconds;
        // The buttons appear later than the screen itself, and PlayCampaign clicks "Back" among
        // the next steps.
        yield return PlayerHand.Until(static () => PlayerHand.Find(Victory, "FuncBtns").ActiveSelf, "the ways on");
        yield return new WaitSeconds(2);
        yield return look("victory");
    }

    private IEnumerator RaiseHero()
    {
        yield return PlayerHand.Click("LevelMapUI", "Close");
        yield return PlayerHand.Click("SystemBar", "back");
        yield return WaitForCity();
        yield return look("city-after");
        yield return PlayerHand.Click("MainUI", "Hero");
        yield return PlayerHand.WaitFor("HeroListUI");
        yield return look("heroes");
        yield return PlayerHand.Click("HeroListUI", "FuncTab/Skill");
        yield return PlayerHand.WaitFor("SkillUI");
        yield return look("skills");
        yield return PlayerHand.Click("SkillUI", "level_up");
        // Gives the click time to take effect before look is called.
        yield return new WaitSeconds(1);
        yield return look("better-skill");
        yield return PlayerHand.Click("HeroListUI", "BackToLastUI");
        // Ends in the city, where Play reads the player's progress before the log-out.
        yield return WaitForCity();
    }
}
