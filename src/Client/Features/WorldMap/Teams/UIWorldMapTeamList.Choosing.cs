/*
 * Builds the teams of a march in s_myTeam. AddTeam opens UIAdjustTeam with m_heroUseState, marks
 * the heroes that come back as placed and stores them as a team; Free takes the marks off when a
 * team goes. Each change ends in Redraw, which fills the panels, adds up the power and hides the
 * add button at the limit.
 */
namespace Dravo.Client;

/// <summary>Putting teams together. A hero stands in one of them only.</summary>
public sealed partial class UIWorldMapTeamList
{
    private const string Placed = "temp_use";

    private void AddTeam() => UIAdjustTeam.ShowAdjustTeamUI(new JsonTree(), m_heroUseState, _ =>
    {
        JsonTree team = UIAdjustTeam.GetTeam();
        UIAdjustTeam.CloseUI();
        JsonTree members = new JsonTree();
        foreach (string hero in team.Keys)
        {
            members[hero] = new JsonTree();
            // A known state only gets the mark added, so that its health isn't lost.
            if (m_heroUseState.GetSubJsonTree(hero) is { } state) state[Placed] = true;
            else m_heroUseState[hero] = JsonTree.Create(Placed, true);
        }
        s_myTeam.Add(JsonTree.Create("team", members));
        Redraw();
    }, null, null);

    private void RemoveTeam(int index)
    {
        // Has to come before RemoveAt, after which the index means another team or none.
        Free(s_myTeam[index]);
        s_myTeam.RemoveAt(index);
        Redraw();
    }

    private void ClearTeams()
    {
        s_myTeam.ForEach(Free);
        s_myTeam.Clear();
        Redraw();
    }

    /// <summary>Its heroes may stand in another team; how they feel stays known.</summary>
    private void Free(JsonTree team)
    {
        foreach (string hero in team.GetSubJsonTree("team")!.Keys) m_heroUseState.GetSubJsonTree(hero)?.Remove(Placed);
    }

    private void Redraw()
    {
        m_team_power = 0;
        int number = 0;
        // Filled from a copy, because the callback writes into s_myTeam.
        Panels.Fill(s_myTeam.ToArray(), (row, team) =>
        {
            // A copy for each row: the click handler captures it, while number goes on counting.
            // Removing a team redraws, which renews the indexes.
            int index = number++;
            XWorldMapTeamPanel panel = PanelOf(row);
            panel.heroUseState = m_heroUseState;
            m_team_power += panel.SetTeam(Own(team.GetSubJsonTree("team")!));
            // The panel's tree replaces the stored one, and teams, Free and the next Redraw read
            // its "team" entry.
            s_myTeam[index] = panel.teamJt;
            SceneObject clear = row.Object.FindSubObjectRecursive("clear")!;
            clear.SetActive(true);
            clear.SetListener(() => RemoveTeam(index));
        });
        xSubObject("hurt")!.SetActive(HeroStates.IsAnyLow(m_heroUseState, s_myTeam.SelectMany(team => Own(team.GetSubJsonTree("team")!))));
        UpdateTeamCountAndPower(s_myTeam.Count, m_team_power);
        xSubObject("addTeamBtn")!.SetActive(s_myTeam.Count < Marching.MostTeams);
    }

    private List<JsonTree> Own(JsonTree team) => [.. team.Keys.Where(m_heroCtrl.IsOwnHeroByUID).Select(uid => m_heroCtrl.GetHeroByUID(uid)!)];

    private static XWorldMapTeamPanel PanelOf(Widget row) => row.Object.GetComponentInChildren<XWorldMapTeamPanel>()!;
}
