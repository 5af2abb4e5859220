using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>A floor of the tower and a battle of the march, played from the door to what they bring.</summary>
public static class ChallengeShots
{
    private const string March = "BloodBattleUI";

    [Shot("tower")]
    public static Film Tower() => new(static look => Climb(look));

    [Shot("march")]
    public static Film OneMarch() => new(static look => Walk(look));

    private static IEnumerator Climb(Func<string, IEnumerator> look)
    {
        yield return City();
        yield return PlayerHand.Click("MainUI", "PveEntryUI");
        yield return PlayerHand.WaitFor("PveEntryUI");
        yield return look("1-door");
        yield return PlayerHand.Click("PveEntryUI", "Babel/join");
        yield return PlayerHand.WaitFor("BabelUI");
        yield return new WaitSeconds(1);
        yield return look("2-floors");
        yield return PlayerHand.Click("BabelUI", "btn");
        yield return PlayerHand.WaitFor("BabelSelectHeroListUI");
        yield return PlayerHand.Click("BabelSelectHeroListUI", "s_hero_area/Group_0/Ajuest");
        yield return PlayerHand.WaitFor("AdjustTeamUI");
        LineUpBest();
        yield return PlayerHand.Click("AdjustTeamUI", "OK");
        yield return PlayerHand.WaitFor("BabelSelectHeroListUI");
        yield return look("3-teams");
        yield return PlayerHand.Click("BabelSelectHeroListUI", "btn_Confirm");
        yield return Fight(look, "LevelCombatSuccessUI");
        yield return PlayerHand.Until(static () => PlayerHand.Find("LevelCombatSuccessUI", "FuncBtns").ActiveSelf, "the way back");
        yield return look("6-won");
        yield return PlayerHand.Click("LevelCombatSuccessUI", "Back");
        yield return PlayerHand.WaitFor("BabelUI");
        yield return new WaitSeconds(1);
        yield return look("7-next-floor");
    }

    private static IEnumerator Walk(Func<string, IEnumerator> look)
    {
        yield return City();
        yield return PlayerHand.Click("MainUI", "ArenaEntryUI");
        yield return PlayerHand.WaitFor("ArenaEntryUI");
        yield return look("1-door");
        yield return PlayerHand.Click("ArenaEntryUI", March + "/join");
        yield return PlayerHand.WaitFor(March);
        yield return new WaitSeconds(1);
        yield return look("2-road");
        yield return PlayerHand.Click(March, "ResetBtn");
        yield return PlayerHand.WaitFor("BloodBattleResetUI");
        yield return look("3-anew");
        yield return PlayerHand.Click("BloodBattleResetUI", "ResetNormal");
        yield return PlayerHand.ClickAnswer(0);
        yield return PlayerHand.WaitFor(March);
        yield return PlayerHand.Click(March, "LevelList/0");
        yield return PlayerHand.WaitFor("BloodBattleHeroListUI");
        yield return look("3-opponent");
        yield return PlayerHand.Click("BloodBattleHeroListUI", "GoNext");
        yield return PlayerHand.WaitFor("AdjustTeamUI");
        LineUpBest();
        yield return look("3-team");
        yield return PlayerHand.Click("AdjustTeamUI", "GoNext");
        yield return Fight(look, "BloodBattleSuccessBoxUI");
        yield return look("6-won");
        yield return PlayerHand.Click("BloodBattleSuccessBoxUI", "Box");
        yield return PlayerHand.WaitFor("BloodBattleSuccessUI");
        yield return look("7-box");
        yield return PlayerHand.Click("BloodBattleSuccessUI", "GoNext");
        yield return PlayerHand.WaitFor(March);
        yield return new WaitSeconds(1);
        yield return look("8-next-level");
    }

    private static IEnumerator City()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        yield return SampleScenes.City();
    }

    private static void LineUpBest() => UIAdjustTeam.SetTeam(
        [.. GlobalManager.main_actor!.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(UIAdjustTeam.TEAM_HERO_COUNT_MAX)], null);

    private static IEnumerator Fight(Func<string, IEnumerator> look, string end)
    {
        yield return PlayerHand.Until(static () => GlobalManager.instance.isBattleStart, "the battle");
        yield return new WaitSeconds(6);
        yield return look("4-battle");
        while (!UIMgr.instance.IsUIActive(end) && !UIMgr.instance.IsUIActive("LevelCombatFailUI")) yield return null;
        yield return new WaitSeconds(2);
        yield return look("5-end");
    }
}
