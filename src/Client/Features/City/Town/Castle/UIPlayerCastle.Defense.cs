/*
 * Shows the heroes of the castle's first formation and lets its owner change them. EditDefense
 * first asks for the state of all heroes, then opens the team screen with the present defenders;
 * its confirmation leads to SaveDefense, which sends the team and fetches the castle anew.
 */
namespace Dravo.Client;

/// <summary>Who defends the castle.</summary>
public sealed partial class UIPlayerCastle
{
    /// <summary>
    /// A castle without a formation gives an empty tree, so the callers need no check for null.
    /// </summary>
    private JsonTree Defenders => m_castle_info.GetSubJsonTree("pk_data.formation.0.heroes") ?? JsonTree.Empty;

    public void UpdateDefenseTeam()
    {
        List<JsonTree> team = [.. Defenders.Values.OfType<JsonTree>()];
        xSubObject("adjust_defense_team")!.SetActive(IsMine);
        xSubObject("defense")!.SetActive(team.Count > 0);
        xSubObject("NoDefenseTip")!.SetActive(team.Count == 0);
        if (team.Count == 0) return;
        XCastleHeroViewList row = xWidget<XCastleHeroViewList>("defense_team")!;
        row.heroListState = m_castle_info.GetSubJsonTree("pk_data.hero_state");
        row.heroList = team;
        xLabel("XLabel")!.SetInt(HeroController.GetTeamCombatPower(team));
    }

    private void EditDefense() => m_castleCtrl.GetAllHeroState((int)CASTLE_TYPE.PLAYER, WhileShown<JsonTree>(states =>
    {
        needHeal = NeedHeal(states);
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in Defenders.Values.OfType<JsonTree>())
        {
            string uid = hero.Uid;
            // Who defends already is free to go on defending.
            states.GetSubJsonTree(uid)?.SetBool("defense", false);
            // The hero's record comes from the player's own heroes, not from the castle's details;
            // a defender he no longer owns drops out.
            if (m_heroCtrl.IsOwnHeroByUID(uid)) team[uid] = m_heroCtrl.GetHeroByUID(uid);
        }
        UIAdjustTeam.ShowAdjustTeamUI(team, states, _ => SaveDefense(), null, null);
    }));

    private void SaveDefense()
    {
        // Sorted by uid, so the same heroes are sent in the same order however they were picked.
        List<string> team = [.. UIAdjustTeam.GetTeam().Keys.Order(StringComparer.Ordinal)];
        m_townCtrl.UpdateTeamConfig(isAttact: false, team, () =>
        {
            UIAdjustTeam.CloseUI();
            // The details at hand still hold the old formation, so they are fetched again before
            // the team is redrawn.
            CastleController.GetCastleDetailInfo(castleUID, info =>
            {
                m_castle_info = info;
                UpdateDefenseTeam();
            });
        });
    }
}
