/*
 * Links the game to FacebookSdk: it forwards game events as app events, signs players in, and runs
 * dialogs and graph queries. StartInitSocial must come first, because it fills m_cfg and fbAppId,
 * on which the support checks and IsReadyFor depend. Share and Invite pass through Open, which
 * signs the player in if needed; the queries need somebody signed in already. Their answers come
 * back through Ask and HandleResult, which drop those that failed, were cancelled, are empty or
 * belong to a player who has gone.
 */
namespace Dravo.Client;

/// <summary>
/// Facebook: reports what players reach, signs them in, knows their friends and opens its dialogs. Callbacks run only when all
/// went well.
/// </summary>
public sealed class SocialFacebookQarvo : SdkBridge, ISocialSystem
{
    public enum STATE { NOT_INITED = 0, INITING = 1, READY = 2 }

    /// <summary>What the game tells of itself: event, its name over there, and which of its values go along.</summary>
    private static readonly (string Event, string Name, (string From, string To)[] Values)[] s_events =
    [
        ("role_create", "role_create", []),
        ("tutorial_begin", "tutorial_begin", []),
        ("tutorial_completed", "fb_mobile_tutorial_completion", [("id", "fb_content_id")]),
        ("main_task_completed", "", [("name", "fb_description")]),
        ("start_login", "start_login", []),
        ("third_platform_login", "login_ok", []),
        ("role_level_up", "fb_mobile_level_achieved", [("level", "fb_level")]),
    ];

    private JsonTree? m_cfg;
    private string fbAppId = "";

    public static SocialFacebookQarvo instance => GlobalManager.sdk_node.CheckAddComponent<SocialFacebookQarvo>();

    public STATE m_state { get; private set; }

    public static bool isLoggedIn => FacebookSdk.instance.isLoggedIn;

    public void StartInitSocial(JsonTree ps)
    {
        m_state = STATE.INITING;
        JsonTree settings = ResourceManager.serverConfig;
        m_cfg = settings.GetSubJsonTree("social_system");
        if (m_cfg is null)
        {
            Log.Error("social_system is not found");
            // m_state stays INITING here, so Open refuses the dialogs, and no event listener is
            // set.
            return;
        }
        // The kit's own id wins over the one in the settings. It must be set before ActivateApp,
        // since IsReadyFor rejects an empty id.
        fbAppId = FacebookSdk.appId is { Length: > 0 } own ? own : settings.GetString("facebookAppID");
        if (FacebookSdk.isInitialized)
        {
            Log.Info("facebook is initialized");
            ActivateApp();
            m_state = STATE.READY;
        }
        else
        {
            Log.Info("start init facebook " + fbAppId);
            if (fbAppId.Length > 0)
            {
                FacebookSdk.instance.Ask("init", JsonTree.Create(
                    "app_id", fbAppId, "client_token", settings.GetString("facebookClientToken"), "cookie", true, "logging", true, "status", true, "xfbml", false,
                    "frictionless_requests", true, "locale", "en_US"), _ => InitCallback());
                // READY is set without waiting for the answer; whether the kit is up is asked anew
                // by IsReadyFor for each app event and sign-in.
                m_state = STATE.READY;
            }
        }
        // An empty name in the table means that the event's own id is the name:
        // main_task_completed with id "q7" is reported as "q7", while role_level_up has the fixed
        // name fb_mobile_level_achieved.
        foreach ((string game, string name, (string From, string To)[] values) in s_events)
            GlobalManager.instance.eventService.SetEventListener(game, this, e => Report(name.Length > 0 ? name : e.ps.GetString("id"), e.ps, values), false);
    }

    public bool IsSupportShare() => m_cfg?.GetSubJsonTree("share") is not null;

    public bool IsSupportInvite() => m_cfg?.GetSubJsonTree("invite") is not null;

    /// <summary>
    /// m_cfg can't be null inside the dialog's code, because Open runs it only when IsSupportShare
    /// has found the share settings.
    /// </summary>
    public void Share(Action<JsonTree> cb) => Open("Share", IsSupportShare(), "is not support share", () =>
    {
        Log.Info("__FBShare");
        JsonTree dialog = new JsonTree();
        foreach (string text in (string[])["to", "link", "title", "caption", "description", "image", "media_source"])
            dialog.SetString(text, m_cfg!.GetString($"share.{text}"));
        Ask("share", dialog, cb);
    });

    public void Invite(List<string> to, Action<JsonTree> cb) => Open("Invite", IsSupportInvite(), "is not support invite", () =>
    {
        Log.Info("__FBInvite");
        Ask("invite", JsonTree.Create("message", m_cfg!.GetString("invite.msg"), "to", to, "data", "", "title", ""), cb);
    });

    public void LogAppEvent(string logEvent, float? valueToSum, JsonTree? parameters)
    {
        if (IsReadyFor("LogAppEvent")) FacebookSdk.Tell("logAppEvent", JsonTree.Create("name", logEvent, "value", valueToSum ?? 0, "parameters", parameters ?? new JsonTree()));
    }

    public void ActivateApp()
    {
        if (IsReadyFor("ActivateApp")) FacebookSdk.Tell("activateApp");
    }

    public void CallFBReadPermissionsLogin(Action<JsonTree> cb) => LogIn("CallFBReadPermissionsLogin", ["public_profile", "email"], false, cb);

    public void CallFBPublishPermissionsLogin(Action<JsonTree> cb) => LogIn("CallFBPublishPermissionsLogin", ["publish_actions"], true, cb);

    public void GetFBUserProfile(string userId, Action<JsonTree> cb) => Query("GET", userId, cb);

    public void GetFBUserGameFriends(Action<JsonTree> cb) => Query("GET", "/me/friends?fields=id,name&limit=500", cb);

    public void GetFBUserInviteFriends(Action<JsonTree> cb) => Query("GET", "/me/invitable_friends?fields=id,name&limit=500", cb);

    public void GetFBUserAllRequest(Action<JsonTree> cb) => Query("GET", "/me/apprequests", cb);

    public void DeleteFBUserAllRequest(string request_id, Action<JsonTree> cb) => Query("DELETE", request_id, cb);

    /// <summary>Only a return from the background counts, not the way there.</summary>
    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused) return;
        // The answer to init is not looked at, because ActivateApp itself asks whether the kit is
        // initialised and only logs when it is not.
        if (FacebookSdk.isInitialized) ActivateApp();
        else FacebookSdk.instance.Ask("init", new JsonTree(), _ => ActivateApp());
    }

    /// <summary>The network's own screen lies over the game, or has gone ("false").</summary>
    [Message] private void FacebookHidesGame(string isHidden) => World.Current.Clock.TimeScale = isHidden == "true" ? 0 : 1;

    /// <summary>
    /// Runs after the init that StartInitSocial has asked for, and judges success by asking the kit
    /// again, not by the answer's error.
    /// </summary>
    private void InitCallback()
    {
        if (FacebookSdk.isInitialized) OnFacebookInited();
        else Log.Info("Failed to Initialize the Facebook SDK");
    }

    private void OnFacebookInited()
    {
        Log.Info("facebook inited callback");
        LogAppEvent("game_start", 1, null);
        m_state = STATE.READY;
        ActivateApp();
    }

    /// <summary>
    /// Copies the listed values under their new names: role_level_up with level 12 sends fb_level
    /// 12. The event's own value is 1 whatever happened, so it works as a count.
    /// </summary>
    private void Report(string name, JsonTree told, (string From, string To)[] values)
    {
        JsonTree parameters = new JsonTree();
        foreach ((string from, string to) in values) parameters.SetObject(to, told.GetObject(from));
        LogAppEvent(name, 1, parameters);
    }

    private bool IsReadyFor(string operation)
    {
        bool isInitialized = FacebookSdk.isInitialized;
        if (fbAppId.Length > 0 && isInitialized) return true;
        Log.Info($"Facebook SDK init failue {fbAppId} {isInitialized}");
        // The exception is only logged, not thrown, so callers just skip the operation.
        Log.Exception(new InvalidOperationException($"Facebook {operation} failue"));
        return false;
    }

    private void LogIn(string operation, List<string> permissions, bool toPublish, Action<JsonTree> cb)
    {
        if (!IsReadyFor(operation)) return;
        // FacebookSdk calls back only after a successful sign-in during which no player was
        // forgotten; otherwise cb doesn't run.
        FacebookSdk.instance.LogIn(permissions, toPublish, user =>
        {
            Log.Info("FaceBook UserID:" + user.userID);
            foreach (string permission in user.permissions) Log.Info("permission:" + permission);
            cb(JsonTree.Create("error", "ok", "id", user.userID));
        });
    }

    /// <summary>
    /// Only the first test that fails is logged. When nobody is signed in, the dialog waits for the
    /// sign-in, and if that fails or is cancelled it doesn't open at all.
    /// </summary>
    private void Open(string dialog, bool isSupported, string complaint, Action open)
    {
        Log.Info(dialog);
        if (m_state != STATE.READY) Log.Error("not ready");
        else if (!isSupported) Log.Error(complaint);
        else if (isLoggedIn) open();
        else CallFBReadPermissionsLogin(_ => open());
    }

    private static void Query(string method, string query, Action<JsonTree> cb)
    {
        // When nobody is signed in or the query is empty, nothing is sent and cb doesn't run, so
        // callers can't count on an answer.
        if (isLoggedIn && query.Length > 0) Ask("graph", JsonTree.Create("method", method, "query", query), cb);
    }

    /// <summary>Whoever asks may have left before the answer comes.</summary>
    private static void Ask(string method, JsonTree arguments, Action<JsonTree> cb)
    {
        SceneObject? player = GlobalManager.main_actor;
        FacebookSdk.instance.Ask(method, arguments, result =>
        {
            // No player at all is a valid case too: a question asked before there was a main actor
            // is answered only if there is still none.
            if (player == GlobalManager.main_actor && player?.IsDestroyed != true) HandleResult(result, cb);
        });
    }

    private static void HandleResult(FacebookSdk.Result result, Action<JsonTree> cb)
    {
        if (result.error.Length > 0) Log.Info("Error Response:\n" + result.error);
        else if (result.cancelled) Log.Info("Cancelled Response:\n" + result.text);
        else if (result.text.Length == 0) Log.Info("Empty Response\n");
        else
        {
            Log.Info("Success Response:\n" + result.text);
            // Text that isn't JSON still counts as success and gives cb an empty tree, never null.
            cb(JsonTree.Parse(result.text) ?? new JsonTree());
            Log.Info("handle_result success");
        }
    }
}
