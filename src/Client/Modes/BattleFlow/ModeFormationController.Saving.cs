namespace Dravo.Client;

/// <summary>Changes go to the server as the whole formation of a mode. What it books comes back with the reply.</summary>
public sealed partial class ModeFormationController
{
    /// <summary>Whoever joins a team leaves the one that he was in.</summary>
    /// <param name="team">By uid; only the uids are saved.</param>
    /// <param name="cb">Hears of success only, when the new team is in the player's record.</param>
    public void UpdateModeFormation(string mode, int teamIndex, JsonTree team, XUIEventCallback? cb)
    {
        if (team.IsEmpty())
        {
            UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
            return;
        }
        JsonTree heroes = new JsonTree();
        foreach (string uid in team.Keys) heroes[uid] = new JsonTree();
        JsonTree formation = GetModeFormation(mode)?.Clone() ?? new JsonTree();
        foreach (var (_, others) in Teams(formation))
            foreach (string uid in heroes.Keys) others?.Remove(uid);
        formation[Number(teamIndex)] = JsonTree.Create("heroes", heroes);
        Send(mode, formation, cb);
    }

    /// <summary>The teams after the removed one move down by one.</summary>
    public void RemoveTeam(string mode, int teamIndex, XUIEventCallback? cb)
    {
        if (GetModeFormation(mode) is not { } formation || teamIndex >= formation.Count) return;
        JsonTree left = new JsonTree();
        foreach ((string number, object? team) in formation)
            if (number != Number(teamIndex)) left[Number(left.Count)] = team;
        Send(mode, left, cb);
    }

    private static void Send(string mode, JsonTree formation, XUIEventCallback? cb) =>
        Server.Ask("/formation/update_mode_formation", JsonTree.Create("mode", mode, "formation", formation),
            reply => cb?.Callback(reply));

    private static string Number(int teamIndex) => teamIndex.ToString(CultureInfo.InvariantCulture);
}
