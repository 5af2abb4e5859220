/*
 * Draws one rally and offers the single action that fits the player's part in it. Setting
 * rallyInfo redraws the whole panel; ShowButton first finds out whether the player leads or has
 * joined, then leaves the choice to ShowOrders or ShowJoining. Orders and joins go to the castle
 * controller. Cancelling, withdrawing, joining and the end of the countdown lead to Reload, which
 * has the guild's screen fetch the list again and so fill the panels anew.
 */
namespace Dravo.Client;

/// <summary>One rally of the guild: who calls it against whom, how far it is, and what the player can do about it.</summary>
public sealed class XUnionRallyPanel : XUIBehaviour
{
    /// <summary>
    /// Starts as an empty record, so that the properties below have something to read before the
    /// first rally is set.
    /// </summary>
    private MarchRecord m_rallyInfo = JsonTree.Empty;
    /// <summary>
    /// Key of the player's own march among the rally's relations, or null if he has not joined.
    /// ShowButton sets it before ShowJoining reads it.
    /// </summary>
    private string? m_my_relation_uid;

    public JsonTree rallyInfo
    {
        get => m_rallyInfo;
        set
        {
            m_rallyInfo = value;
            UpdateUI();
        }
    }

    private static CastleController Castle => GlobalManager.main_actor!.GetCastleController()!;

    private static string Me => GlobalManager.main_actor!.GetMainActorController()!.uid;

    private bool IsMine => m_rallyInfo.AUid == Me;

    private ATTACK_STATE State => WorldHelper.StateOf(m_rallyInfo);

    private CASTLE_TYPE Target => (CASTLE_TYPE)m_rallyInfo.TCastleType;

    /// <summary>
    /// Gives text keys, not texts. UIResourceCastle uses them for its marches, too; a state not
    /// named here gives an empty key.
    /// </summary>
    public static string GetStateStr(ATTACK_STATE state) => state switch
    {
        ATTACK_STATE.START_OUT => "s_in_rally_start_out",
        ATTACK_STATE.ARRIVE => "s_daoda",
        ATTACK_STATE.RETURN_HOME => "s_jiesan",
        ATTACK_STATE.GUARD => "s_guarding",
        ATTACK_STATE.GATHER => "s_in_rally",
        _ => "",
    };

    /// <summary>
    /// Targets of other kinds get an empty icon name.
    /// </summary>
    public string GetIconByType() => Target is CASTLE_TYPE.PLAYER or CASTLE_TYPE.UNION_MINE or CASTLE_TYPE.UNION_BOSS
        ? CastleIcons.OfPlace(Target, m_rallyInfo.TQualityType) : "";

    public void UpdateUI()
    {
        bool isGoingHome = State == ATTACK_STATE.RETURN_HOME;
        SceneObject leader = xSubObject("a")!;
        Label name = leader.GetWidget<Label>("name")!;
        name.SetActorName(m_rallyInfo.AName);
        name.TextColour = IsMine ? new SkiaSharp.SKColor(0, 255, 0) : null;
        // On the way home the two ends change places: the leader's icon then leads to posx and
        // posy, the target's to a_posx and a_posy. In the other states it is the reverse.
        ShowPlace(leader, "chengbao_1", isGoingHome ? "" : "a_");
        leader.FindSubObjectRecursive("desc")?.SetActive(false);
        SceneObject target = xSubObject("t")!;
        target.GetWidget<Label>("name")!.Text = Localization.Get(m_rallyInfo.TName);
        ShowPlace(target, GetIconByType(), isGoingHome ? "a_" : "");
        xSubObject("border")!.SetActive(Target == CASTLE_TYPE.UNION_BOSS);
        ShowButton();
        xLabel("state")!.SetTextKey(GetStateStr(State));
        ShowTime();
        xLabel("teams")!.Text = Localization.Get("s_union_rally_total_teams", m_rallyInfo.Relations?.Count ?? 0);
    }

    private void ShowPlace(SceneObject side, string icon, string place)
    {
        side.GetWidget<SpriteWidget>("icon")!.SetSpriteName(icon);
        // The coordinates are read at the click, from the rally that the panel holds then.
        side.FindSubObjectRecursive("icon")!.SetListener(() => UIWorldMap.ShowAndMove(m_rallyInfo.Tree.GetInt($"{place}posx"), m_rallyInfo.Tree.GetInt($"{place}posy")));
    }

    private void ShowTime()
    {
        (DateTime start, DateTime end) = State == ATTACK_STATE.GUARD
            ? (m_rallyInfo.GuardStartTime, m_rallyInfo.GuardEndTime)
            : (m_rallyInfo.StartTime, m_rallyInfo.ArriveTime);
        // On guard and after arrival the total is measured between the two times chosen above; in
        // the other states the record brings its own total. The remaining time always runs to the
        // same end.
        int total = State is ATTACK_STATE.GUARD or ATTACK_STATE.ARRIVE ? XDateEx.GetSecondsBetween2(start, end, true) : m_rallyInfo.TotalSec;
        int remaining = XDateEx.SecondsTo(end);
        XCountDownSlideBar bar = xWidget<XCountDownSlideBar>("progress")!;
        bar.StartCountDown(remaining, total, false);
        // At the end the relation is synced first and the list reloaded only afterwards, so that
        // the reload can show the new state.
        bar.Object.GetComponentInChildren<XCountdown>()!.StartCountdown(end, () => Castle.SyncRelation(m_rallyInfo, Reload));
    }

    private static void Reload() => UIMgr.instance.OnEvent("UnionMainUI", "UpdateUnionRally", null);

    private void ShowButton()
    {
        SceneObject button = xSubObject("btn")!;
        // Hidden first, and only Offer shows it again. A state without an action thus leaves no
        // button from the rally shown before.
        button.SetActive(false);
        JsonTree members = m_rallyInfo.Relations ?? JsonTree.Empty;
        // The keys are uids of marches, so the player is sought by a_uid inside each of them.
        m_my_relation_uid = members.Keys.FirstOrDefault(uid => members.GetSubJsonTree(uid)!.GetString("a_uid") == Me);
        xSubObject("Join")!.SetActive(IsMine || m_my_relation_uid is not null);
        // The leader comes first, as he has orders in several states; others can act only while
        // the rally gathers.
        if (IsMine) ShowOrders();
        else if (State == ATTACK_STATE.GATHER) ShowJoining();
    }

    private void ShowOrders()
    {
        // A state without a case offers nothing, and the button stays hidden.
        switch (State)
        {
            case ATTACK_STATE.START_OUT or ATTACK_STATE.RETURN_HOME:
                Offer("s_accelerate", () => UIAccelerate.Show(m_rallyInfo));
                break;
            case ATTACK_STATE.ARRIVE:
                Offer("s_attack", () => UIContrast.Show(m_rallyInfo.Uid, m_rallyInfo, false));
                break;
            case ATTACK_STATE.GUARD:
                Offer("s_land_withdraw", () => Castle.Withdraw(m_rallyInfo.Uid, static _ => Reload()));
                break;
            case ATTACK_STATE.GATHER:
                Offer("s_cancel_rally", () => Castle.CancelJijie(m_rallyInfo.Uid, _ => Told("s_cancel_rally_success")));
                break;
        }
    }

    private void ShowJoining()
    {
        // Who has not joined may join. A member can hasten his team only while it is marching.
        if (m_my_relation_uid is null) Offer("s_in_join_rally", AskToJoin);
        // Who is there waits with the others.
        else if (m_rallyInfo.Relations!.GetSubJsonTree(m_my_relation_uid)!.As<MarchRecord>() is var march && WorldHelper.IsMarching(march)) Offer("s_accelerate", () => UIAccelerate.Show(march));
    }

    /// <summary>Whoever comes along to a castle attacks it, too.</summary>
    private void AskToJoin()
    {
        // Asked only if the target is a player's castle and the player's own protection still
        // lasts; other targets go straight to the check of the time.
        bool isOpen = Target == CASTLE_TYPE.PLAYER && GlobalManager.main_actor!.GetPropController()!.GetTime("town.protect_time") > GlobalManager.serverUTCTime;
        if (isOpen) UIMgr.instance.ShowOKCancelMessageBox("s_my_castle_protect", CheckJoin, null);
        else CheckJoin();
    }

    private void CheckJoin()
    {
        int need = Castle.CalArriveNeedSecAsync(m_rallyInfo.APosx, m_rallyInfo.APosy);
        int left = XDateEx.SecondsTo(m_rallyInfo.ArriveTime);
        // With 300 seconds left and 240 needed he joins at once, and an exact match is enough.
        // With 200 left he is shown both times and may still join.
        if (left >= need) Join();
        else UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("s_gather_no_time_prompt", LocalizationMgr.FormatTime(left), LocalizationMgr.FormatTime(need)), Join, null);
    }

    /// <summary>Who takes his time over the teams may miss a rally that he could have reached.</summary>
    private void Join() => Castle.JoinJijie((int)Target, m_rallyInfo.Uid, static reply =>
        Told(reply.GetTime("relation.arrive_time") > reply.GetTime("rally.arrive_time") ? "s_join_rally_late" : "s_join_rally_success"));

    /// <summary>
    /// Asks for the new list before the message, for cancelling as well as for joining.
    /// </summary>
    private static void Told(string message)
    {
        Reload();
        UIMgr.instance.ShowMessage(message);
    }

    /// <summary>
    /// The text goes to the Button inside, the listener to the object around it. A later call
    /// replaces both.
    /// </summary>
    private void Offer(string text, Action act)
    {
        SceneObject button = xSubObject("btn")!;
        button.SetActive(true);
        button.GetComponentInChildren<Button>()!.SetTextKey(text);
        button.SetListener(act);
    }
}
