namespace Dravo.Client;

/// <summary>The teams that a player keeps by name: numbers from 1 in the property "formation".</summary>
internal static class SavedTeams
{
    public static JsonTree All => GlobalManager.main_actor?.GetPropController()?.GetSubJsonTree("formation") ?? JsonTree.Empty;

    public static int Limit => ConfigManager.misc.EditTeamMaxCount;

    public static bool IsFull => All.Count >= Limit;

    /// <summary>The heroes of a team whom the player still has.</summary>
    public static List<JsonTree> HeroesOf(int number)
    {
        HeroController? heroes = GlobalManager.main_actor?.GetHeroController();
        string[] uids = All.GetSubJsonTree($"{number}.team")?.GetKeysArray() ?? [];
        return [.. uids.Where(uid => heroes?.IsOwnHeroByUID(uid) == true).Select(uid => heroes!.GetHeroByUID(uid)!)];
    }

    /// <summary>Says why not when a team is too large.</summary>
    /// <param name="name">None leaves the name as it is.</param>
    public static void Save(int number, JsonTree team, string? name, string thanks, Action saved)
    {
        if (team.Count > UIAdjustTeam.TEAM_HERO_COUNT_MAX)
        {
            Tell("s_team_max_tip_2", UIAdjustTeam.TEAM_HERO_COUNT_MAX);
            return;
        }
        JsonTree body = JsonTree.Create("no", number, "team", team);
        if (name is not null) body.SetString("name", name);
        Server.Ask("formation/updateFormation", body, () =>
        {
            UIMgr.instance.ShowMessage(thanks);
            saved();
        });
    }

    public static void TellFull() => Tell("s_edit_team_count", Limit);

    private static void Tell(string key, int number) => UIMgr.instance.ShowMessage(Localization.Get(key, number));
}
