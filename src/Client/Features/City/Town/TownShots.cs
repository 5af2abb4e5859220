/*
 * Takes pictures of the castle at three stages of a sample player. Each shot gives its stage to
 * Take, which enters that stage, brings up the city and then goes through the screens one by one,
 * waiting before it calls look with the picture's name. Only the middle stage goes on to the last
 * two pictures.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the castle and of all its buildings, for players who have come differently far.</summary>
public static class TownShots
{
    /// <summary>
    /// Each name both opens the screen and names its picture; the order here is the order of the
    /// pictures.
    /// </summary>
    private static readonly string[] s_screens =
        ["PlayerCastleUI", "UpgradeStoreUI", "CityWallUI", "NatureTempleUI", "BloodPoolUI", "PrisonUI", "WarCollegeUI", "BattleTempleUI", "BattleSkillUI", "AlchemyUI", "MaxStroeLevelUI"];

    [Shot("town-new")]
    public static Film New() => new(static look => Take(look, SamplePlayer.New));

    [Shot("town-middle")]
    public static Film Middle() => new(static look => Take(look, SamplePlayer.Middle));

    [Shot("town-complete")]
    public static Film Complete() => new(static look => Take(look, SamplePlayer.Complete));

    private static IEnumerator Take(Func<string, IEnumerator> look, string stage)
    {
        yield return SamplePlayer.Enter(stage);
        if (stage == SamplePlayer.New) yield return SamplePlayer.SetLevel(16);
        yield return SampleScenes.City();
        yield return new WaitSeconds(1);
        yield return look("city");
        foreach (string screen in s_screens)
        {
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI(screen, new JsonTree());
            yield return new WaitSeconds(1.5f);
            yield return look(screen);
        }
        UIMgr.instance.ResetAllUI();
        UIWorldBuildUpgrade.Show((int)BUILD_TYPE.CITY_WALL);
        yield return new WaitSeconds(1);
        yield return look("upgrade");
        // The other stages end here with 13 pictures: the city, eleven screens and the upgrade.
        // The middle one reaches 15.
        if (stage != SamplePlayer.Middle) yield break;
        UIMgr.instance.ResetAllUI();
        UIAccelerateMore.ShowUpgradeBuild((int)BUILD_TYPE.STORE);
        yield return new WaitSeconds(1);
        yield return look("hurry");
        UIMgr.instance.ResetAllUI();
        CastleController map = GlobalManager.main_actor!.GetCastleController()!;
        // SearchList is read only when the search calls back, and needs at least one entry then.
        // The wait below holds the routine until the castle's screen is there.
        map.SearchCastle(["player"], 40, _ => UIPlayerCastle.Show(map.SearchList[0].GetString("uid"), main: false));
        yield return PlayerHand.WaitFor("PlayerCastleUI");
        yield return new WaitSeconds(1);
        yield return look("neighbour");
    }
}
