/*
 * Takes a chosen role from the server's answer to the city in one chain of routines. Start reads
 * the role from the config, RequestEnterWorld asks for the session, and __do_enter_local_world
 * stores the session, builds the player's object and enters the city. Failures lead back to the
 * login state, except a cancelled request, which ends quietly. Since the state can be left while a
 * routine still waits, the chain checks that it is still current before it goes on.
 */
namespace Dravo.Client;

/// <summary>Enters the world with a role: the server opens a session, the player's object is built, the city follows.</summary>
[GameState(GlobalManager.SN_ENTER_SERVER)]
public sealed class EnterWorldState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    /// <summary>Stands among the requests that the player waits for.</summary>
    private const string Building = "main_player";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        JsonTree role = cfg ?? new JsonTree();
        m_owner.StartRoutine(RequestEnterWorld(role.GetString("account_uid"), role.GetString("nation_id"), role.GetString("uid"), role.GetBool("switch_server")));
    }

    public IEnumerator RequestEnterWorld(string account_uid, string nation_id, string actor_uid, bool switch_server)
    {
        JsonTree user = GlobalManager.instance.userInfo;
        JsonTree body = new JsonTree();
        UserPlatformMgr.FillClientContext(body);
        body.SetString("userID", user.GetString("userID"));
        body.SetString("login_platform_id", user.GetString("login_platform_id"));
        body.SetString("token", user.GetString("token"));
        body.SetString("account_uid", account_uid);
        body.SetString("select_uid", actor_uid);
        body.SetString("nation_id", nation_id);
        body.SetBool(GlobalManager.CHANGE_NATION_FLAG, switch_server);
        AsyncRoutine<ReqResult> answer = m_owner.StartRoutine<ReqResult>(GlobalManager.requestMgr.RequestAsync("userMgr/enterWorld", body, msg_block: false));
        // A routine that is already over has nothing left to wait for, so its handle is yielded
        // only while it still runs.
        if (!answer.isOver) yield return answer.routineHandle;
        // Success needs both "ok" and a body. Otherwise the error is shown as the message, or the
        // general network text if there is no answer at all, and its button leads to the login.
        if (answer.Value is { error: "ok", res: { } actorData }) yield return __do_enter_local_world(actorData);
        else if (answer.Value?.error != RequestManager.Cancelled) UIMgr.instance.ShowOKMessageBox(answer.Value?.error ?? "s_network_exception_try_again", GoToLogin);
    }

    public IEnumerator __do_enter_local_world(JsonTree actorData)
    {
        // Taken out of the role's data before the player is built, and passed to the builder
        // separately.
        JsonTree? extData = actorData.GetSubJsonTree("__ext_data");
        if (extData is not null) actorData.Remove("__ext_data");
        PropController session = GlobalManager.instance.globalProperties;
        // The session and node ids are stored before the player is built, so that they are in
        // place for whatever his start hooks ask for.
        session.SetString("session_id", actorData.GetString("session_id"), false);
        session.SetString("node_id", actorData.GetString("node_id"), false);
        // The former player goes at once, so that two player objects do not stand side by side
        // during the building.
        if (GlobalManager.main_actor.IsAlive()) GlobalManager.main_actor.DestroyNow();

        // He is there when the gateway's line stands. Until then the door must not look as if nobody had knocked.
        GlobalManager.requestMgr.UpdateLoadingRequest(Building, add: true);
        AsyncRoutine<SceneObject> player = m_owner.StartRoutine<SceneObject>(ObjectBuilder.CreateMainPlayer(actorData, extData));
        if (!player.isOver) yield return player.routineHandle;
        // Takes back the entry added above. It must stay ahead of the exits below, or the waiting
        // sign would remain after a failure.
        GlobalManager.requestMgr.UpdateLoadingRequest(Building, add: false);
        if (GlobalManager.instance.currentState != this) yield break; // his session has ended meanwhile, and he stands at the door
        if (player.Value is null)
        {
            Log.Error("fail to create main player");
            GoToLogin();
            yield break;
        }
        // Listeners hear of the login when the player's object exists but the city has not yet
        // been entered.
        GlobalManager.instance.eventService.FireEvent("role_login", JsonTree.Empty);
        yield return CityMgr.instance.EnterCityAsync(new JsonTree());
    }

    private static void GoToLogin() => GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
}
