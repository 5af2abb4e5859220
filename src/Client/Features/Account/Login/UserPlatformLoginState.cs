namespace Dravo.Client;

/// <summary>
/// The player signs in: the login screen, the platform's own login, then the account's roles, which decide whether the
/// player goes on to the choice of a role, into the world, or to the story that begins every new castle.
/// </summary>
[GameState(GlobalManager.SN_PLATFORM_LOGIN)]
public sealed class UserPlatformLoginState(string name, XSmartBehaviour owner) : GameState(name, owner), ILoadLevelCallback
{
    /// <summary>The castle at dusk, behind the first screens.</summary>
    public const string Scene = "Empty";

    private const float AdviceTime = 2.5f;

    private static readonly string[] s_secrets = ["token", "sign"];

    /// <summary>The user on the login platform; empty when nobody is logged in.</summary>
    public static string platformUID { get; private set; } = "";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_startOK = false;
        Log.Info("clear platformUID");
        platformUID = "";
        // A platform may tell of the next one before the door is there.
        GlobalManager.instance.userInfo = new JsonTree();
        FacebookSdk.instance.ForgetPlayer();
        LoadingMgr.instance.LoadScene(Scene, this);
        // Stays after the state has ended: a platform may answer late.
        GlobalManager.instance.eventService.SetEventListener("third_party_login_on_success", m_owner, OnLoginEvent, false);
    }

    public IEnumerator OnLoadOver(string name, JsonTree ps)
    {
        GlobalManager.instance.PlayBackGroundMusic(ConfigManager.misc.BgmLogin);
        m_startOK = true;
        UIMgr.instance.DropQuestions();
        UIMgr.instance.ResetAllUI();
        // Whoever stands at the door has left: no more questions in his name, whose session may have ended.
        if (GlobalManager.main_actor.IsAlive()) GlobalManager.main_actor.Destroy();
        // The server knows whoever has no good token by his session, and would open the last player's castle to the next one.
        GlobalManager.instance.globalProperties.__GetJsonTree().Clear();
        CameraStillState.Show($"/{Scene}_logic/camera_pos", $"/{Scene}_logic/look_at");
        UIPlatformLogin.Show(this);
        Log.Info("the login is open");
        m_owner.StartRoutine(ExpectCity());
        KeyValueStore store = World.Current.Device.Store;
        if (ResourceManager.serverConfig.GetBool("show_select_lang") && !store.Has("had_select_lang"))
        {
            store.SetText("had_select_lang", "selected");
            UISelectLang.Show(null);
        }
        yield break;
    }

    /// <summary>Building it takes all processors, and the player waits for the picture of the login.</summary>
    private static IEnumerator ExpectCity()
    {
        for (int i = 0; i < 4; i++) yield return null;
        ResourceManager.ExpectLevel(CityStateV2.Scene, isNear: true);
    }

    /// <param name="asksWho">The player wants to say who he is, though the platform may know him.</param>
    public void StartLogin(bool asksWho = false)
    {
        if (GlobalManager.instance.currentState != this) return; // he is in already, and this page stays until the city is there
        m_owner.StartRoutine(Login(asksWho ? JsonTree.Create("asks_who", true) : new JsonTree()));
    }

    /// <summary>Goes on with what the platform told of the player.</summary>
    public IEnumerator OnThirdPartyLoginReturn(JsonTree platform_login_result)
    {
        if (AccountMgr.instance.loginActionType != AccountMgr.enLoginActionType.Login) yield break;
        // The last player's things are taken away when the door comes, and nobody else's may lie among them.
        while (!m_startOK && GlobalManager.instance.currentState == this) yield return null;
        yield return null; // he may be known before the door has opened altogether
        if (IsPlaying(platform_login_result))
        {
            GlobalManager.instance.userInfo = platform_login_result;
            yield break;
        }
        JsonTree before = GlobalManager.instance.userInfo;
        yield return GlobalDataMgr.instance.GlobalDataStartUp();
        if (GlobalManager.instance.userInfo != before) yield break; // meanwhile he was sent back to the door
        platformUID = platform_login_result.GetString("userID");
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        Log.Info("third party return " + WithoutSecrets(platform_login_result));
        if (platformUID.Length == 0)
        {
            Log.Error(UserPlatformMgr.instance.curLoginPlatformName + " login return invalid user id");
            yield break;
        }
        if (UserPlatformMgr.instance.IsTestAccount(platformUID))
        {
            Log.Info(platformUID + " belongs to device.");
            World.Current.Device.Store.SetInt("test_device", 1);
        }
        GlobalManager.instance.eventService.FireEvent("third_platform_login", JsonTree.Empty);
        GlobalManager.instance.userInfo = platform_login_result;
        if (ResourceManager.serverConfig.GetBool("show_advice"))
        {
            yield return UIMgr.instance.ShowUIAsync("GameAdviceUI", new JsonTree());
            yield return new WaitSeconds(AdviceTime);
        }
        UIMgr.instance.ShowMessage("s_login_success");
        yield return FindRoles(platform_login_result);
    }

    /// <summary>Some platforms repeat their answer, and he may be in a fight by then.</summary>
    private static bool IsPlaying(JsonTree user) => GlobalManager.main_actor.IsAlive()
        && Array.TrueForAll(["userID", "login_platform_id"], key => user.GetString(key) == GlobalManager.instance.userInfo.GetString(key));

    private void OnLoginEvent(XEvent e)
    {
        // The platform reuses its record; what we keep must not change under us.
        JsonTree result = e.ps.Clone();
        m_owner.StartRoutine(OnThirdPartyLoginReturn(result));
    }

    private IEnumerator Login(JsonTree request)
    {
        Log.Info("start login");
        World.Current.Device.Store.SetInt("in_login", 1);
        GlobalManager.instance.eventService.FireEvent("start_login", JsonTree.Empty);
        AccountMgr.instance.loginActionType = AccountMgr.enLoginActionType.Login;
        if (UserPlatformMgr.instance.currentLoginAdapter is not { } adapter) yield break;
        AsyncRoutine<JsonTree> login = m_owner.StartRoutine<JsonTree>(adapter.StartLogin(request));
        if (!login.isOver) yield return login.routineHandle;
        if (login.Value is not { } result) yield break;
        switch (result.GetString("error"))
        {
            case "ok": yield return OnThirdPartyLoginReturn(result); break;
            case "state_error" or "login_cancelled" or "event_mode": Log.Info(result.GetString("error")); break;
            case "initing" or "init_error": UIMgr.instance.ShowMessage("s_login_platform_not_inited"); break;
            case string other: UIMgr.instance.ShowMessage(other); break;
        }
    }

    private IEnumerator FindRoles(JsonTree user)
    {
        // The token proves that the user id is ours.
        JsonTree request = JsonTree.Create("login_platform_id", user.GetString("login_platform_id"), "userID", user.GetString("userID"),
            "token", user.GetString("token"));
        AsyncRoutine<ReqResult> answer = m_owner.StartRoutine<ReqResult>(
            GlobalManager.requestMgr.RequestAsync("userMgr/getActorInfoListAsync", request));
        if (!answer.isOver) yield return answer.routineHandle;
        if (answer.Value is not { error: "ok" } result)
        {
            if (answer.Value?.error != RequestManager.Cancelled)
                UIMgr.instance.ShowOKMessageBox(answer.Value?.error ?? "s_network_exception_try_again", () => Start(user));
            yield break;
        }
        GoOnWith(result.res?.GetSubJsonTreeList("actor_list") ?? []);
    }

    /// <summary>The road from an account's roles into the world.</summary>
    internal static void GoOnWith(List<JsonTree> roles)
    {
        GlobalManager root = GlobalManager.instance;
        if (roles.Count > 1) root.GotoState(GlobalManager.SN_ROLE_SELECT, false, JsonTree.Create("actor_list", roles));
        else if (roles.Count == 1) root.GotoState(GlobalManager.SN_ENTER_SERVER, false, roles[0]);
        else root.GotoState(GlobalManager.SN_APP_BACKGROUND, false, null);
    }

    internal static string WithoutSecrets(JsonTree record)
    {
        JsonTree shown = record.Clone();
        Hide(shown);
        string device = World.Current.Device.Id;
        return shown.ToString().Replace(device, DeviceProof.Short(device));
    }

    private static void Hide(JsonTree record)
    {
        foreach (string key in record.GetKeys().ToList())
            if (s_secrets.Contains(key)) record.SetString(key, "***");
            else if (record.GetSubJsonTree(key) is { } inner) Hide(inner);
    }
}
