/*
 * Shows the login screen and passes each way of entering to the UserPlatformLoginState that opened
 * it. Show hands that state over as a parameter of the event, and OnShow keeps it for the buttons.
 * SwitchAccount logs the player out through the platform's adapter and then starts a login that
 * asks who he is. Beside this, SmartUpdate watches a tap counter that can send the client to the
 * test server.
 */
namespace Dravo.Client;

/// <summary>The door of the game: enter, play as a guest, or change the account.</summary>
[Screen("PlatformLoginUI")]
public sealed class UIPlatformLogin : XUI
{
    private const float TapTime = 5;
    private const int TapsForTest = 8;

    private UserPlatformLoginState? m_state;
    private int clickTimer;
    private double lastInterval;

    public UIPlatformLogin() => uiType = UI_TYPE.FULL_SCREEN;

    public static void Show(UserPlatformLoginState state) => UIMgr.instance.ShowUI("PlatformLoginUI", JsonTree.Create("state", state));

    [Message] public void HideSwitchAccount() => xSubObject("switch_account")!.SetActive(false);

    public override void OnStart()
    {
        base.OnStart();
        xLabel("publish_copyright")!.SetTextKey(ResourceManager.serverConfig.GetString("publish_copyright"));
        xLabel("copyright")!.SetTextKey(ResourceManager.serverConfig.GetString("copyright"));
        xButton("switch_account").SetListener(() => GlobalManager.instance.StartRoutine(SwitchAccount()));
        xButton("select_language").SetListener(static () => UISelectLang.Show(null));
        xButton("gotoTest").SetListener(() => clickTimer++);
        xButton("enter_game").SetListener(StartLogin);
        xButton("guest").SetListener(() => StartLoginIn("1"));
        xButton("enter_game_2").SetListener(() => StartLoginIn("2"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (clickTimer, lastInterval) = (0, World.Current.Clock.RealTime);
        StartSmartUpdate();
        m_state = e.ps.GetObject("state") as UserPlatformLoginState;
        JsonTree config = ResourceManager.serverConfig;
        xLabel("core_version")!.Text = VersionNo.core_version_string;
        xSubObject("switch_account")!.SetActive(config.GetBool("show_switch_account_ui", true));
        xButton("select_language")!.SetTextKey("s_" + LocalizationMgr.language);
        xSubObject("select_language")!.SetActive(LocalizationMgr.GetLanguageList().Count > 1);
        // Exactly one of the two is visible: the guest area where the server offers guest login,
        // the plain enter button otherwise.
        bool hasGuestButton = config.GetBool("show_guest_login");
        xSubObject("guestArea")!.SetActive(hasGuestButton);
        xSubObject("enter_game")!.SetActive(!hasGuestButton);
        // This has to follow the assignment of m_state, because StartLogin does nothing while that
        // is null.
        if (config.GetBool("auto_enter_game")) StartLogin();
    }

    /// <summary>Eight quick taps on a hidden place lead to the test server.</summary>
    public override void SmartUpdate()
    {
        // A window brings a ribbon of its own.
        xSubObject("motto")!.SetActive(UIMgr.instance.FrontUI is not { } front || front.depth <= depth);
        double now = World.Current.Clock.RealTime;
        // Taps are counted in fixed windows of five seconds. Five taps at second 4 and three at
        // second 6 don't add up, because the reset between them drops the first five.
        if (now - lastInterval > TapTime)
        {
            (clickTimer, lastInterval) = (0, now);
        }
        else if (clickTimer >= TapsForTest)
        {
            // Taps that still come in now count up from far below zero and don't reach eight.
            // OnShow sets the counter back and starts the updates again.
            clickTimer = -9999;
            StopSmartUpdate();
            GlobalManager.instance.StartRoutine(GoToTestServer());
        }
    }

    private static IEnumerator GoToTestServer()
    {
        AsyncRoutine<string> change = GlobalManager.instance.StartRoutine<string>(ResourceManager.instance.GoToTestServer());
        if (!change.isOver) yield return change.routineHandle;
        // Any answer but "ok" leaves the player where he is, without a message.
        if (change.Value != "ok") yield break;
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        UIMgr.instance.ShowMessage("goto test server success");
    }

    private void StartLogin() => m_state?.StartLogin();

    private void StartLoginIn(string mode)
    {
        // The mode must be in place before the login starts. It is static, so it outlives this
        // screen, and SwitchAccount reads it later.
        QarvoCredentials.login_mode = mode;
        StartLogin();
    }

    private IEnumerator SwitchAccount()
    {
        if (UserPlatformMgr.instance.currentLoginAdapter is not { } adapter) yield break;
        if (UserPlatformMgr.instance.curLoginPlatformName == "qarvo" && QarvoCredentials.login_mode == "guest")
        {
            AsyncRoutine<string> answer = GlobalManager.instance.StartRoutine<string>(
                UIMgr.instance.ShowOKCancelMessageBoxAsync("s_qarvo_guest_login_cannot_switch_account"));
            if (!answer.isOver) yield return answer.routineHandle;
            // Only "cancel" stops here; any other answer goes on to the logout.
            if (answer.Value == "cancel") yield break;
        }
        yield return GlobalManager.instance.StartRoutine(adapter.StartLogout());
        yield return new WaitSeconds(1);
        m_state?.StartLogin(asksWho: true);
    }
}
