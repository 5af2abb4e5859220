/*
 * Lists hero teams with their combat power and a button that reports which one to change.
 * ShowArenaSetDefenseTeamUI packs the teams and the callback into a tree, which reaches
 * SetMesAndUpdata through OnShow when the window is closed and as a message when it is open. Each
 * call replaces the earlier data entirely, so a caller can use it again to refresh the window.
 */
namespace Dravo.Client;

/// <summary>Teams in a list; whoever opens it is told which one is to be changed.</summary>
[Screen("ArenaSetDefenseTeamUI")]
public sealed class UIArenaSetDefenseTeam : XUI
{
    private const string ScreenName = "ArenaSetDefenseTeamUI";

    private List<JsonTree> m_heroTeams = [];
    private object? m_artifacts;
    private Action<JsonTree>? m_cb;

    public UIArenaSetDefenseTeam() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="teams">Each a tree whose keys are uids of heroes.</param>
    /// <param name="cb">Gets {"index"}.</param>
    public static void ShowArenaSetDefenseTeamUI(List<JsonTree> teams, object? artifacts, Action<JsonTree>? cb)
    {
        JsonTree ps = JsonTree.Create("teams", teams, "cb", cb, "artifacts", artifacts);
        // The message is found by its text, which has to stay equal to the method name
        // SetMesAndUpdata.
        if (UIMgr.instance.IsUIActive(ScreenName)) UIMgr.instance.OnEvent(ScreenName, "SetMesAndUpdata", ps);
        else UIMgr.instance.ShowUI(ScreenName, ps);
    }

    /// <summary>Owned heroes, front row first.</summary>
    public static List<JsonTree> GetTeamHero(JsonTree? heroUids)
    {
        HeroController owned = GlobalManager.main_actor!.GetHeroController()!;
        // Uids the player doesn't own drop out, and a null tree gives an empty list. The sort is
        // stable, so heroes of the same line keep the order of the keys.
        return [.. (heroUids ?? JsonTree.Empty).Keys.Where(owned.IsOwnHeroByUID).Select(owned.GetHeroByUID).OfType<JsonTree>().OrderBy(HeroController.GetHeroLineUpType)];
    }

    [Sample]
    private static void OpenSample()
    {
        ModeFormationController formations = GlobalManager.main_actor!.GetModeFormationController()!;
        ShowArenaSetDefenseTeamUI([formations.GetHeroTeam("nobility", 0), formations.GetHeroTeam("nobility", 1)], null, null);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        SetMesAndUpdata(e.ps);
    }

    [Message]
    public void SetMesAndUpdata(JsonTree mes)
    {
        // The teams may be a real list, as ShowArenaSetDefenseTeamUI passes it, or lie in the tree
        // as sub trees; the cast yields null in the second case.
        m_heroTeams = mes.GetObject("teams") as List<JsonTree> ?? mes.GetSubJsonTreeList("teams");
        m_cb = mes.GetObject("cb") as Action<JsonTree>;
        m_artifacts = mes.GetObject("artifacts");
        UpdateUI();
    }

    private void UpdateUI()
    {
        // With no team there is nothing to choose, so the window closes itself, even when an
        // update empties it.
        if (m_heroTeams.Count == 0)
        {
            CloseUI();
            return;
        }
        int number = 0;
        Object.GetWidget<XList>("team_area")!.Fill(m_heroTeams, (row, team) => Fill(row, number++, GetTeamHero(team)));
    }

    private void Fill(Widget row, int index, List<JsonTree> heroes)
    {
        row.GetWidget<XHeroViewList>("defense_team")!.hero_list = heroes;
        row.GetWidget<Label>("team_index")!.Text = Localization.Get("s_defense_team", index + 1);
        row.GetWidget<Label>("XLabel")!.SetInt(HeroController.GetTeamCombatPower(heroes));
        // The callback gets the index from 0, while the label above counts from 1: the row called
        // team 1 reports 0. Without a callback the button does nothing.
        row.GetWidget<Button>("adjust_defense_team").SetListener(() => m_cb?.Invoke(JsonTree.Create("index", index)));
    }
}
