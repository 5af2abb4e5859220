/*
 * Leads from the chosen floor to its battle. Fight checks stamina and level and opens the line-up
 * screen, whose callbacks lead to Confirm or, for each team, to ShowAdjust. SaveTeam stores a
 * changed team through the controller and then refreshes the line-ups. The number of teams follows
 * from m_target_level on each call.
 */
namespace Dravo.Client;

/// <summary>From the floor to the fight: the line-ups side by side, and the three teams to be changed there.</summary>
public sealed partial class UIBabel
{
    private const int Teams = 3;

    private int ShownTeams => BabelController.Is3v3Level(m_target_level) ? Teams : 1;

    private void Fight()
    {
        // Having exactly the needed stamina or level is enough.
        if (m_propCtrl.GetInt("stamina") < m_babel_level_cfg.NeedStamina) UIMgr.instance.ShowMessage("s_stamina_not_enough");
        else if (m_propCtrl.GetInt("level") < m_babel_level_cfg.NeedLevel) UIMgr.instance.ShowMessage("s_team_level_no_enough");
        else UISelectHeroList.ShowHeroListUI(ShownTeams, GetAFormation(), GetBFormation(), _ => Confirm(), _ => ShowAdjust(0), _ => ShowAdjust(1), _ => ShowAdjust(2));
    }

    private void Confirm()
    {
        // On a floor for one team this may be the campaign team, while the tower's own is still
        // empty. It is then saved first, and the battle starts in the callback, because
        // StartBattle checks the stored formation.
        JsonTree first = TeamOf(0);
        if (first.IsEmpty()) UIMgr.instance.ShowMessage("s_union_mine_start_battle_team_tip");
        else if (ShownTeams == Teams && m_babelCtrl.team1.IsEmpty() && m_babelCtrl.team2.IsEmpty()) UIMgr.instance.ShowMessage("s_rank_arena_team_need_all_set");
        else if (m_babelCtrl.team.IsEmpty()) m_babelCtrl.UpdateTeam(first, 0, new XUIEventCallback(this, _ => m_babelCtrl.StartBattle(m_target_level)));
        else m_babelCtrl.StartBattle(m_target_level);
    }

    /// <summary>Whoever climbs for the first time takes those along who fight in the campaign.</summary>
    private JsonTree TeamOf(int index) => ShownTeams == 1 && index == 0 ? UIAdjustTeam.OrCampaignTeam(m_babelCtrl.team) : m_babelCtrl.TeamOf(index);

    /// <summary>Where one team fights, the heroes of the two others can join it.</summary>
    private void ShowAdjust(int index)
    {
        // The index is static and shared with the team screen, so it is set before that screen
        // opens.
        UIAdjustTeam.m_curIndex = index;
        UIAdjustTeam.ShowAdjustTeamUIByHeroList(TeamOf(index), JsonTree.Create("team_param", "babel_arena"),
            ShownTeams == Teams ? m_babelCtrl.GetCanSelectHeros(index) : [.. GlobalManager.main_actor!.GetHeroController()!], _ => SaveTeam(index), null);
    }

    private void SaveTeam(int index)
    {
        // Read before the team screen is closed below.
        JsonTree team = UIAdjustTeam.GetTeam();
        // The refresh waits for the save, since GetAFormation reads the teams back from the
        // controller.
        m_babelCtrl.UpdateTeam(team, index, new XUIEventCallback(this, _ => UIMgr.instance.OnEvent("BabelSelectHeroListUI", "SetMessageAndUpdata",
            UISelectHeroList.CreateAllHeroListInfo(ShownTeams, GetAFormation(), GetBFormation()))));
        UIAdjustTeam.CloseUI();
        UIAdjustTeam.m_curIndex = index + 1;
    }

    private JsonTree GetAFormation()
    {
        JsonTree formation = new JsonTree();
        // Fills the keys "0" to "2" even where one team fights; ShownTeams tells the screen how
        // many count.
        for (int i = 0; i < Teams; i++) formation[BabelController.Key(i)] = JsonTree.Create("heroes", TeamOf(i));
        return formation;
    }

    private JsonTree GetBFormation()
    {
        JsonTree formation = new JsonTree();
        // The number of enemy teams follows the list itself, and each one carries the monster
        // quality of the floor.
        for (int i = 0; i < m_enemy_heros.Count; i++)
            formation[BabelController.Key(i)] = JsonTree.Create("heroes", BattleHelper.HeroListToCompleteJsonTree(m_enemy_heros[i], JsonTree.Empty),
                "monsterQuality", m_babel_level_cfg.MonsterQuality);
        return formation;
    }
}
