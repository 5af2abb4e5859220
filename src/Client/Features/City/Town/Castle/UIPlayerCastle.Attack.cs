/*
 * Shows another player's castle with its loot, the cost of an attack, and the buttons for marching
 * alone or calling a rally. Both buttons pass their last step as an action through the same
 * checks: the owner's protection, the difference in level, then the player's own protection. The
 * details of the castle in m_castle_info are shared with the rest of the screen, and Hold replaces
 * them and redraws.
 */
namespace Dravo.Client;

/// <summary>Somebody else's castle: what an attack takes and brings.</summary>
public sealed partial class UIPlayerCastle
{
    private void __update_other_player_view()
    {
        // Resources that are missing or 0 are left out, so an empty list means that there is
        // nothing to take.
        List<(string Resource, int Count)> loot = [.. ((string[])["wood", "water", "crystal"]).Select(resource => (resource, m_castle_info.GetInt(resource))).Where(static one => one.Item2 > 0)];
        xSubObject("nothing")!.SetActive(loot.Count == 0);
        xWidget<XList>("rewardList")!.Fill(loot, static (row, one) =>
        {
            row.GetWidget<SpriteWidget>("icon")!.SetSpriteName($"icon_{one.Resource}");
            row.GetWidget<Label>("count")!.SetInt(one.Count);
        });
        xWidget<XItemNeeds>("consume_layout")!.SetNeeds(JsonTree.ToID_CountArray(m_castle_info.GetStringList("need_item")));
        ATTACK_STATE march = (ATTACK_STATE)m_castle_info.GetInt("relation.state");
        Button attack = xButton("war_btn")!;
        // A march that is on its way, has arrived or is going home blocks another one; the rally
        // button isn't bound to this.
        attack.IsInteractable = march is not (ATTACK_STATE.START_OUT or ATTACK_STATE.ARRIVE or ATTACK_STATE.RETURN_HOME);
        attack.SetListener(() => __on_march_to_player(March));
        xSubObject("rally")!.SetActive(m_actorCtrl.gid.Length > 0);
        xButton("rally").SetListener(() => __on_march_to_player(() => UILaunchRally.Show(castleUID, CASTLE_TYPE.PLAYER)));
    }

    private void __on_march_to_player(Action go)
    {
        // The details at hand are enough when they show no protection. Only a protected castle is
        // asked for again, and the fresh answer decides.
        if (!CastleController.IsCastleInProtect(m_castle_info)) AskAboutOwnUmbrella(go);
        else Ask("/castle/getCastleDetailInfo", JsonTree.Create("castle_uid", castleUID), info => // the owner may have folded his umbrella since
        {
            Hold(info);
            if (CastleController.IsCastleInProtect(info)) UIMgr.instance.ShowMessage("s_error_castle_in_protect");
            else AskAboutOwnUmbrella(go);
        }, Leave);
    }

    /// <summary>Whoever may attack is asked about his own umbrella first, whether he goes alone or with friends.</summary>
    private void AskAboutOwnUmbrella(Action go)
    {
        Ask("/castle/getCastleDetailInfo", JsonTree.Create("castle_uid", m_actorCtrl.uid), mine =>
        {
            (int above, int most) = (m_castle_info.GetInt("lvl") - m_actorCtrl.level, ConfigManager.misc.ResourceMaxLevelDiff);
            // With a limit of 10, an owner of level 45 against a player of level 30 is 15 above
            // and gets the tip for too high; a difference of exactly 10 passes either way.
            if (Math.Abs(above) > most)
                UIMgr.instance.ShowMessage(Localization.Get(above > 0 ? "s_resource_max_level_tip" : "s_resource_min_level_tip", most));
            else if (CastleController.IsCastleInProtect(mine))
                UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_my_castle_protect"), go, null);
            else
                go();
        });
    }

    private void March() => Roads.Open("march", JsonTree.Create("castle_type", (int)CASTLE_TYPE.PLAYER, "castle_uid", castleUID, "cb", new Action<JsonTree>(_ =>
    {
        // Asks for the castle again, so the attack button is set anew from what the server now
        // tells of the march.
        SyncData();
        UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_startout_go"), 3, "flow_tip", "");
    })));
}
