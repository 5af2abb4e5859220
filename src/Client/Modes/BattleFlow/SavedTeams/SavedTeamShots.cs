/*
 * Drives two screens for pictures. Teams prepares a sample player and city, saves two teams and
 * opens the team screen; Name runs Teams first and then opens the naming window.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the teams that a player keeps.</summary>
public static class SavedTeamShots
{
    [Shot("teams")]
    public static IEnumerator Teams()
    {
        yield return SampleScenes.RichPlayer();
        yield return SampleScenes.City();
        // The ranges below need at least eleven heroes: 0 to 5 go to team 1 and 6 to 10 to team 2,
        // so none is in both.
        string[] uids = [.. GlobalManager.main_actor!.GetHeroController()!.Select(static hero => hero.As<HeroRecord>().Uid)];
        yield return Save(1, "Breakfast", uids[..6]);
        yield return Save(2, "The Brave", uids[6..11]);
        UIEditTeam.Show(1, true);
    }

    [Shot("team-name")]
    public static IEnumerator Name()
    {
        yield return Teams();
        yield return new WaitSeconds(1);
        UITeamName.CreateTeamShow(static () => { });
    }

    private static IEnumerator Save(int number, string name, string[] uids)
    {
        JsonTree team = new JsonTree();
        foreach (string uid in uids) team[uid] = new JsonTree();
        bool isSaved = false;
        SavedTeams.Save(number, team, name, "s_set_team_success", () => isSaved = true);
        while (!isSaved) yield return null;
    }
}
