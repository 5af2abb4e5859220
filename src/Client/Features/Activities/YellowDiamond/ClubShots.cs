/*
 * Films the club's screens twice, for level 0 and for a yearly member of level 6. Take prepares a
 * sample player and the city, sets the membership by command and hands each view to look under a
 * name such as "daily-6". That makes five pictures a level, ten in all.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>The club of a platform, as a stranger and as a member see it.</summary>
public static class ClubShots
{
    [Shot("club")]
    public static Film Club() => new(static look => Take(look));

    private static IEnumerator Take(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        // Set before the player's components are checked, so that they find this platform.
        ResourceManager.serverConfig.SetString("login_platform", "tencent");
        ObjectBuilder.CheckInitMainPlayerComponents(GlobalManager.main_actor!);
        yield return SampleScenes.City();
        foreach (int level in (int[])[0, 6])
        {
            yield return SamplePlayer.Command("setMembership", "level", level, "year", level > 0);
            // The waits give the membership and the screens time to settle before a picture.
            yield return new WaitSeconds(1);
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI("MainUI");
            yield return new WaitSeconds(1);
            yield return look($"hub-{level}");
            foreach (string tab in (string[])["novice", "daily", "level"])
            {
                UIMgr.instance.ResetAllUI();
                UIMgr.instance.ShowUI("YellowDiamondMainUI", JsonTree.Create("tab", tab));
                yield return new WaitSeconds(1.5f);
                yield return look($"{tab}-{level}");
            }
            UITencentYellowDiamond.Show(true);
            yield return new WaitSeconds(1.5f);
            yield return look($"levels-{level}");
        }
    }
}
