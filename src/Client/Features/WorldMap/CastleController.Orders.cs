namespace Dravo.Client;

/// <summary>What the player orders his teams to do. The server answers each order with the march as it is then.</summary>
public sealed partial class CastleController
{
    /// <summary>For roads: a team to a place of which only the kind and the uid are known.</summary>
    [Road("march", Feature = "WorldMapUI")]
    private static void OpenMarch(JsonTree ps) => GlobalManager.main_actor!.GetCastleController()!.StartOutManyTeamCastle(
        (CASTLE_TYPE)ps.GetInt("castle_type"), ps.GetString("castle_uid"), ps.GetString("req_id"), ps.GetUIEventCallback("cb"));

    /// <param name="rallyTo">What a rally is to go to, if the player still has a try for that today. Else he is told, and nobody is called.</param>
    public void IsWorkQueueFull(string castle_uid, Action<JsonTree> cb, CASTLE_TYPE? rallyTo = null) =>
        Server.Ask("/castle/isWorkQueueFull", JsonTree.Create("castle_uid", castle_uid, "rally_to", (int)(rallyTo ?? 0)), cb);

    /// <summary>Lets the player choose a team and sends it.</summary>
    /// <param name="cb">Gets the reply with the march.</param>
    public void StartOutManyTeamCastle(CASTLE_TYPE castle_type, string castle_uid, string req_id, Action<JsonTree>? cb)
    {
        // Nobody should choose a team in vain.
        if (MarchTo(castle_uid) is not null) UIMgr.instance.ShowMessage("s_march_on_its_way");
        else WithFreeTeam(() => GetAllHeroState((int)castle_type, states =>
            UIAdjustTeam.ShowAdjustTeamUI(new JsonTree(), states, _ => SendTeam(castle_uid, req_id, cb), null, null)));
    }

    /// <summary>Lets the player choose teams for a rally that waits for others first.</summary>
    /// <param name="timeType">The number of the waiting time, from 0.</param>
    public void CreateJijie(string target_uid, int type, int timeType, Action<JsonTree>? cb)
    {
        if (MarchTo(target_uid) is not null) UIMgr.instance.ShowMessage("s_march_on_its_way");
        else if (m_allMyRelations.Values.OfType<JsonTree>().Any(march => march.As<MarchRecord>() is { Type: (int)RELATION_TYPE.RALLY } rally && rally.AUid == m_uid))
            UIMgr.instance.ShowMessage("s_rally_have_one");
        else WithTeams(type, teams => Server.Ask("/castle/createJijie", JsonTree.Create("target_uid", target_uid, "time_type", timeType, "teams", teams), reply =>
        {
            cb?.Invoke(reply);
            NoticeRelationUIUpdate(reply);
        }));
    }

    public void JoinJijie(int castle_type, string uid, Action<JsonTree>? cb) => WithTeams(castle_type, teams =>
        Server.Ask("/castle/JoinRally", JsonTree.Create("jijie_uid", uid, "teams", teams), reply =>
        {
            cb?.Invoke(reply);
            NoticeRelationUIUpdate(reply);
            NoticeRelationUIUpdate(reply.GetString("rally_uid"), reply.GetSubJsonTree("rally"));
        }));

    public static void GetAllJijieList(Action<JsonTree> cb, AskOptions options = AskOptions.None) => AskGuild("/castle/getAllJijie", options, reply =>
    {
        MarkRallies(reply);
        cb(reply);
    });

    /// <summary>The guild's button tells of rallies that the player may still join.</summary>
    public static void LookForRallies()
    {
        if (GuildController.IsMember) GetAllJijieList(static _ => { }, AskOptions.Silent | AskOptions.Beside | AskOptions.Once);
        else MarkRallies(JsonTree.Empty);
    }

    /// <summary>For lists of the player's guild. Only one that is asked for beside other things may be overtaken; whoever has left the guild meanwhile is told nothing.</summary>
    internal static void AskGuild(string list, AskOptions options, Action<JsonTree> take)
    {
        if (!options.HasFlag(AskOptions.Beside)) Server.Ask(list, new JsonTree(), take, options: options);
        else GlobalManager.main_actor!.GetCastleController()!.Lists.Ask(answer =>
        {
            if (GuildController.IsMember) Server.Ask(list, new JsonTree(), answer, options: options);
        }, take);
    }

    private static void MarkRallies(JsonTree reply)
    {
        if (GlobalManager.main_actor is not { } actor) return;
        string me = actor.GetMainActorController()!.uid;
        actor.GetGuideController()!.SetRedPromptState("actor.jijie", (reply.GetSubJsonTree("rallies") ?? JsonTree.Empty).Values.OfType<JsonTree>().Any(rally => WorldHelper.CanJoin(rally, me)));
    }

    public void CancelJijie(string jijieUID, Action<JsonTree>? cb) => AskBack("s_make_sure_cancel_rally", jijieUID, reply => cb?.Invoke(reply));

    /// <summary>A whole rally leaves with its leader, and a mine gives its sugar only at the end; so the question says what it costs.</summary>
    public void Withdraw(string relationUID, Action<JsonTree>? cb) => AskBack(
        GetRelation(relationUID)?.As<MarchRecord>() is not { Type: (int)RELATION_TYPE.RALLY } rally ? "s_make_sure_withdraw"
            : WorldHelper.StateOf(rally) == ATTACK_STATE.GUARD ? "s_make_sure_withdraw_mine" : "s_make_sure_cancel_rally", relationUID, cb);

    public void WithdrawResource(string relationUID, Action<JsonTree>? cb) => AskBack("s_make_sure_withdraw_resource", relationUID, cb);

    /// <summary>Makes a march shorter by one item, which the server sells when there is none.</summary>
    public void Accelerate(MarchRecord relation, string itemID) => Server.Ask("/castle/accelerate",
        JsonTree.Create("castle_uid", relation.TUid, "item_id", itemID, "relation_uid", relation.Uid), NoticeRelationUIUpdate);

    private void WithFreeTeam(Action go, CASTLE_TYPE? rallyTo = null) => IsWorkQueueFull(m_uid, reply =>
    {
        if (reply.GetBool("is_full")) UIMgr.instance.ShowMessage("s_castle_work_queue_is_max");
        else go();
    }, rallyTo);

    private void WithTeams(int castle_type, Action<JsonTree> send) => WithFreeTeam(() => GetAllHeroState(castle_type, states =>
        UIWorldMapTeamList.ShowPrivate(states, _ =>
        {
            if (UIWorldMapTeamList.IsTeamEmpty())
            {
                UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
                return;
            }
            JsonTree teams = UIWorldMapTeamList.teams;
            UIWorldMapTeamList.CloseUI();
            send(teams);
        })), (CASTLE_TYPE)castle_type);

    private void SendTeam(string castle_uid, string req_id, Action<JsonTree>? cb)
    {
        JsonTree team = new JsonTree();
        foreach (string hero in UIAdjustTeam.GetTeam().Keys) team[hero] = new JsonTree();
        HeroController heroes = Object.GetHeroController()!;
        string answer = FormationReqMgr.CheckTeamReq([.. team.Keys.Where(heroes.IsOwnHeroByUID).Select(uid => heroes.GetHeroByUID(uid)!)], req_id);
        if (answer != "ok")
        {
            UIMgr.instance.ShowOKMessageBox(answer, null);
            return;
        }
        UIAdjustTeam.CloseUI();
        Server.Ask("/castle/startOutCastle", JsonTree.Create("castle_uid", castle_uid, "teams", JsonTree.Create("0", team)), reply =>
        {
            cb?.Invoke(reply);
            NoticeRelationUIUpdate(reply);
        });
    }

    private void AskBack(string question, string relationUID, Action<JsonTree>? cb) => UIMgr.instance.ShowOKCancelMessageBox(question, () =>
        Server.Ask("/castle/withdraw", JsonTree.Create("relation_uid", relationUID), reply =>
        {
            cb?.Invoke(reply);
            NoticeRelationUIUpdate(reply);
        }), null);
}
