/*
 * Fills the panels for looking only, with the clear buttons hidden. ShowOwn looks up the player's
 * heroes once their states have come; ShowMarch takes heroes and states from pk_data, or shows a
 * price while that is empty. Both end in ShowTeams, which hands m_heroUseState to each panel, so
 * the states must be set before it.
 */
namespace Dravo.Client;

/// <summary>Looking at teams that are set already.</summary>
public sealed partial class UIWorldMapTeamList
{
    private void ShowOwn(JsonTree formation)
    {
        m_formation = formation;
        // The states come later by reply; until then no panels of an earlier showing should stand
        // here.
        Panels.Clear();
        m_castleCtrl.GetAllHeroState((int)CASTLE_TYPE.PLAYER, WhileShown<JsonTree>(states =>
        {
            m_heroUseState = states;
            // Teams are found by the keys "0" to Count - 1; a number that is missing gives a panel
            // without heroes.
            ShowTeams([.. Enumerable.Range(0, formation.Count).Select(i => (Own(formation.GetSubJsonTree(Number(i)) ?? JsonTree.Empty), ""))]);
        }).Invoke);
    }

    /// <summary>The teams of a march, or what it costs to see them.</summary>
    private void ShowMarch(JsonTree what)
    {
        // The tree comes from OnShow or is the reply to the detect button; pk_data lies at the
        // same place in both.
        JsonTree data = what.GetSubJsonTree("pk_data") ?? JsonTree.Empty;
        bool isHidden = data.IsEmpty();
        xSubObject("detect_area")!.GetWidget<Label>("name")!.SetTextKey(m_name);
        xSubObject("detectBtn")!.SetActive(isHidden);
        xSubObject("NeedDiamond")!.SetActive(isHidden);
        SetKnown(!isHidden);
        if (isHidden)
        {
            xSubObject("NeedDiamond")!.GetWidget<Label>("count")!.SetPrice("diamond", ConfigManager.misc.SeeCastleTeamCost);
            ShowTeams([]);
            return;
        }
        m_formation = data.GetSubJsonTree("formation") ?? JsonTree.Empty;
        m_heroUseState = data.GetSubJsonTree("hero_state") ?? new JsonTree();
        // The dots make a path: for i = 0, "0.heroes" is the heroes entry of team "0".
        ShowTeams([.. Enumerable.Range(0, m_formation.Count).Select(i =>
            (HeroController.ConvertToHeroList(m_formation.GetSubJsonTree($"{i}.heroes")), m_formation.GetString($"{i}.actor_info.name")))]);
    }

    /// <summary>Somebody whom one can't see is not nobody.</summary>
    private void SetKnown(bool isKnown)
    {
        Panels.m_empty = isKnown ? "s_march_teams_none" : "s_unknown";
        xSubObject("total")!.SetActive(isKnown);
    }

    private void ShowTeams(List<(List<JsonTree> Heroes, string Name)> shown)
    {
        m_team_power = 0;
        Panels.Fill(shown, (row, team) =>
        {
            XWorldMapTeamPanel panel = PanelOf(row);
            panel.heroUseState = m_heroUseState;
            m_team_power += panel.SetTeam(team.Heroes);
            row.Object.FindSubObjectRecursive("clear")!.SetActive(false);
            Label name = row.GetWidget<Label>("name")!;
            // ShowOwn passes empty names, which hides the label.
            name.Object.SetActive(team.Name.Length > 0);
            name.SetTextKey(team.Name);
        });
        UpdateTeamCountAndPower(shown.Count, m_team_power);
    }
}
