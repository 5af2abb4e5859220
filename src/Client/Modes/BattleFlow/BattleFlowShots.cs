using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the screens around a battle.</summary>
public static class BattleFlowShots
{
    [Shot("team")]
    public static IEnumerator Team()
    {
        yield return Player();
        UIAdjustTeam.ShowAdjustTeamUI(TeamOf("139", "101", "125", "117", "133"), static _ => { }, null);
    }

    /// <summary>After some fights: hurt, fainted and away.</summary>
    [Shot("team-worn")]
    public static IEnumerator WornTeam()
    {
        yield return Player();
        JsonTree team = TeamOf("139", "101"), away = TeamOf("137", "125", "117", "109");
        string[] uids = away.GetKeysArray();
        JsonTree states = JsonTree.Create(
            uids[0], JsonTree.Create("hp_percent", 0.35f, "rage_percent", 0.8f), uids[1], JsonTree.Create("hp_percent", 0f),
            uids[2], JsonTree.Create("start_out", true), uids[3], JsonTree.Create("hp_percent", 0.7f, "rage_percent", 0.2f));
        UIAdjustTeam.ShowAdjustTeamUI(team, states, null, static _ => { }, null);
    }

    private static IEnumerator Player()
    {
        yield return SampleScenes.RichPlayer();
        yield return SamplePlayer.Command("setHeroQuality", "quality", 4);
        yield return SampleScenes.City();
        yield return new WaitSeconds(1);
    }

    private static JsonTree TeamOf(params ReadOnlySpan<string> ids)
    {
        var team = new JsonTree();
        foreach (string id in ids)
            if (GlobalManager.main_actor!.GetHeroController()!.GetHeroByID(id) is { } hero) team[hero.GetString("uid")] = hero;
        return team;
    }
}
