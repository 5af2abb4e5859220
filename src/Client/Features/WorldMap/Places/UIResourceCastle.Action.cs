/*
 * Chooses what the player can do about a resource field and what its countdown row tells.
 * ShowAction takes the first case that holds: own team on guard, own team on the march, field held
 * by somebody, field free. ShowTime writes the row in each of these cases. Attack and March both
 * pass the level check of IfInReach before they ask for a team to be sent.
 */
namespace Dravo.Client;

/// <summary>March there, take it from somebody, or wait until all is gathered.</summary>
public sealed partial class UIResourceCastle
{
    private void ShowAction()
    {
        string holder = m_castle_info.GetString("owner_uid");
        string me = m_propCtrl.GetString("uid");
        // Being named as holder is not enough: the relation must be in the guard state, too.
        // Without a relation the empty tree is judged instead of null.
        bool isGuarding = holder == me && WorldHelper.StateOf(m_castle_info.GetSubJsonTree("relation") ?? JsonTree.Empty) == ATTACK_STATE.GUARD;
        Button button = xButton("war_btn")!;
        button.IsInteractable = !isGuarding;
        xSubObject("withdraw")!.SetActive(isGuarding);
        if (isGuarding)
        {
            button.SetTextKey("s_guarding");
            // The relation is looked up when the time is over, not when the row is drawn.
            ShowTime("s_guard_resource_time", SecondsLeft(), () => Refresh(m_castleCtrl.GetRelation(m_castle_info.GetString("relation.uid"))));
            return;
        }
        // This comes before the question of the holder, as a team already on its way to a held
        // field must not be offered a second start.
        if (m_castleCtrl.MarchTo(m_castle_info.GetString("uid")) is { } march)
        {
            ShowMarch(button, march);
            return;
        }
        bool isTaken = holder.Length > 0;
        button.SetTextKey(isTaken ? "s_attack" : "s_startout");
        button.SetListener(isTaken ? Attack : March);
        // Whoever drives him away has the whole time before him.
        if (isTaken) ShowTime("s_guard_resource_time", SecondsLeft(), null);
        else ShowTime("s_resource_can_guard_time", m_castle_info.GetInt("remain_sec"), null, isRunning: false);
    }

    /// <summary>The player's team is on its way, or waits for the word to attack.</summary>
    private void ShowMarch(Button button, MarchRecord march)
    {
        ATTACK_STATE state = WorldHelper.StateOf(march);
        bool isThere = state == ATTACK_STATE.ARRIVE;
        button.SetTextKey(isThere ? "s_attack" : "s_accelerate");
        button.SetListener(isThere ? () => UIContrast.Show(march.Uid, march, false) : () => UIAccelerate.Show(march));
        if (isThere) ShowTime("s_resource_can_guard_time", m_castle_info.GetInt("remain_sec"), null, isRunning: false);
        else ShowTime(XUnionRallyPanel.GetStateStr(state), XDateEx.SecondsTo(march.ArriveTime), () => Refresh(march));
    }

    private void ShowTime(string title, int seconds, Action? over, bool isRunning = true)
    {
        SceneObject row = xSubObject("resourceNeedTime")!;
        row.GetWidget<Label>("title")!.SetTextKey(title);
        XCountdown time = row.GetWidget<XCountdown>("time")!;
        time.StartCountdown(seconds, over);
        // Started first so that the seconds are set, then stopped: the row names a length of time
        // that is not yet running.
        if (!isRunning) time.StopCountDown();
    }

    private void Attack() => IfInReach(() => m_castleCtrl.StartOutManyTeamCastle(CASTLE_TYPE.RESOURCE, m_castle_info.GetString("uid"), m_castle_info.GetString("req_id"), reply =>
    {
        // The attack follows at once only if the reply says that the team has arrived; otherwise
        // nothing more happens here.
        if (reply.GetSubJsonTree("relation")?.As<MarchRecord>() is { } march && WorldHelper.StateOf(march) == ATTACK_STATE.ARRIVE) m_castleCtrl.AttackStart(march);
    }));

    private void March() => IfInReach(() => m_castleCtrl.StartOutManyTeamCastle(CASTLE_TYPE.RESOURCE, m_castle_info.GetString("uid"), m_castle_info.GetString("req_id"), _ =>
    {
        UIMgr.instance.ShowMessage("s_startout_go");
        SyncData();
    }));

    /// <summary>Nobody should choose a team for a field that the server refuses him.</summary>
    private void IfInReach(Action go)
    {
        int level = m_propCtrl.GetInt("level");
        (int above, int below) = (ConfigManager.misc.ResourceMaxLevelDiff, ConfigManager.misc.ResourceMinLevelDiff);
        // Both limits are inclusive. At player level 20 with differences of 5 above and 10 below,
        // fields of level 10 to 25 pass; 26 and 9 only bring a message.
        if (Level > level + above) UIMgr.instance.ShowMessage(Localization.Get("s_resource_max_level_tip", above));
        else if (Level < level - below) UIMgr.instance.ShowMessage(Localization.Get("s_resource_min_level_tip", below));
        else go();
    }
}
