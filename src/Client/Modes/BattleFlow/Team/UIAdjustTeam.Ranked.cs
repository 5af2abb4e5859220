/*
 * Leads the player through the teams 0 to 2, showing the screen again for each with m_curIndex as
 * the team in hand. OK saves and goes on to the next team, or closes after the last. A tab leads
 * to another team directly, with a question first if the team in hand differs from the saved one.
 * Both ways meet in SetNextWorldRankMatchTeam, which sets m_curIndex before it asks for that team
 * and its heroes.
 */
namespace Dravo.Client;

/// <summary>The three teams of the world rank match, one after the other or by their tabs.</summary>
public sealed partial class UIAdjustTeam
{
    private const int LastTeam = 2;

    private static WorldRankMatchController? Match => GlobalManager.main_actor?.GetWorldRankMatchController();

    public static void SetNextWorldRankMatchTeam(string index)
    {
        if (Match is not { } match) return;
        m_curIndex = int.Parse(index, CultureInfo.InvariantCulture);
        ShowAdjustTeamUIByHeroList(match.GetTeam(m_curIndex), JsonTree.Create("team_param", RankMatch), match.GetCanSelectHeros(m_curIndex), _ => SaveAndGoOn(), null);
    }

    /// <summary>Whether the team in hand is another than the saved one.</summary>
    public static bool IsRankarenaTeamChange()
    {
        JsonTree saved = Match?.GetTeam(m_curIndex) ?? new JsonTree();
        // Compares members, not their order. With equal counts one missing uid is enough: saved a
        // and b against a and c differ, because b is not in hand.
        return saved.Count != s_team.Count || !saved.Keys.TrueForAll(s_team.ContainsKey);
    }

    private static void SaveAndGoOn()
    {
        JsonTree team = GetTeam();
        // The index moves on in the callback, so the save still goes to the team that was edited.
        // From 1 it becomes 2 and that team opens; from 2 it becomes 3 and the screen closes.
        Match?.UpdateTeam2(team, m_curIndex, _ =>
        {
            TellMatchScreen();
            if (++m_curIndex > LastTeam) CloseUI();
            else EditTeam(m_curIndex);
        });
    }

    private void ShowTeamTabs()
    {
        bool hasTabs = s_teamParam is KingArena or RankMatch;
        m_three_team_tabs.Object.SetActive(hasTabs);
        if (hasTabs) LightTeamTab();
    }

    private void LightTeamTab() => m_three_team_tabs.SetTab(m_curIndex.ToString(CultureInfo.InvariantCulture), false);

    private void OnTeamTab()
    {
        int next = int.Parse(m_three_team_tabs.currentTab!.Name, CultureInfo.InvariantCulture);
        if (next == m_curIndex) return;
        // Until the other team is really in hand, its tab must not be lit.
        LightTeamTab();
        IsSureChangeTeam(next);
    }

    private static void IsSureChangeTeam(int next)
    {
        // With nobody chosen the click has no effect, so an empty team is not offered for saving.
        if (s_teamParam != RankMatch || GetTeam().IsEmpty()) return;
        if (!IsRankarenaTeamChange()) EditTeam(next);
        else UIMgr.instance.ShowOKCancelMessageBox("s_save_current_squad", () => SaveAndEdit(next), () => EditTeam(next));
    }

    private static void SaveAndEdit(int next)
    {
        JsonTree team = GetTeam();
        if (team.IsEmpty()) return;
        Match?.UpdateTeam2(team, m_curIndex, _ =>
        {
            EditTeam(next);
            TellMatchScreen();
        });
    }

    private static void EditTeam(int index) => SetNextWorldRankMatchTeam(index.ToString(CultureInfo.InvariantCulture));

    private static void TellMatchScreen() => UIMgr.instance.OnEvent("WorldRankMatchUI", "UpdateIntegralTeam", null);
}
