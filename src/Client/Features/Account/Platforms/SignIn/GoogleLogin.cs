/*
 * Signs the player in through a service class of the phone or, in anonymous mode, with the device
 * id and DeviceProof.Token. StartLogin chooses the way from QarvoCredentials.login_mode and yields
 * "event_mode"; an account from the phone arrives later as JSON text in a subclass's [Message]
 * method, which passes it to OnSignedIn. Both ways meet in LoginSuccess, which saves the mode and
 * fires third_party_login_on_success. The subclasses name the service and the platform, and change
 * how signing in or out is asked for where theirs differs.
 */
namespace Dravo.Client;

/// <summary>Signs in with an account of the phone, or with the phone itself when the player wants to stay unknown.</summary>
public abstract class GoogleLogin : SdkBridge, ILoginAdapter
{
    private const string Anonymous = "1", SignIn = "2";

    /// <summary>
    /// The mode of the login under way; it reaches QarvoCredentials only in LoginSuccess, so an
    /// attempt that fails leaves the saved mode alone.
    /// </summary>
    private string m_loginMode = "0";
    private bool m_isReady;

    /// <summary>As the phone has told it last.</summary>
    public JsonTree m_account { get; private set; } = JsonTree.Empty;

    protected static KeyValueStore Store => World.Current.Device.Store;

    /// <summary>The class of the phone that does it.</summary>
    protected abstract string Service { get; }

    /// <summary>Whether nobody waits for the account that has just come.</summary>
    protected virtual bool IsUnasked => false;

    public abstract string GetLoginPlatformName();

    public IEnumerator StartInitLogin(JsonTree ps)
    {
        m_isReady = true;
        yield return null;
    }

    public IEnumerator StartLogin(JsonTree req)
    {
        // An empty saved mode becomes "0", which is not Anonymous and so leads to the phone's
        // sign-in.
        m_loginMode = QarvoCredentials.login_mode is { Length: > 0 } mode ? mode : "0";
        if (m_loginMode == Anonymous)
        {
            AsyncRoutine<string> answer = this.StartRoutine<string>(UIMgr.instance.ShowOKCancelMessageBoxAsync("s_is_anonymity_login"));
            // The answer may be there already, and then there is nothing to wait for.
            if (!answer.isOver) yield return answer.routineHandle;
            // Whoever declines to stay anonymous goes on to the phone's sign-in in the same
            // attempt, and "2" is saved if that succeeds.
            if (answer.Value != "ok") m_loginMode = SignIn;
        }
        if (m_loginMode == Anonymous) AnonymityLogin();
        else
        {
            Log.Info("Connecting to Play Service...");
            sign_in();
        }
        yield return JsonTree.Create("error", "event_mode");
    }

    public IEnumerator StartLogout()
    {
        // Before StartInitLogin has run, logging out does nothing and keeps the saved mode.
        if (!m_isReady) yield break;
        // Otherwise a saved "1" would make the next StartLogin offer the anonymous login again.
        QarvoCredentials.login_mode = "0";
        sign_out();
    }

    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield return null;
    }

    protected virtual void sign_in() => Ask("SignIn", PhoneHost.Activity);

    protected virtual void sign_out() => Ask("SignOut", PhoneHost.Activity);

    protected void Ask(string method, params ReadOnlySpan<object?> arguments)
    {
        // The receiver is named before each request, because the answer comes back as a message
        // and not as a return value.
        PhoneHost.Call(Service, "ReceiverObjectName", "/Root/Sdk");
        PhoneHost.Call(Service, method, arguments);
    }

    protected void OnSignedIn(string text)
    {
        // Text that doesn't parse is dropped, and m_account keeps the previous account.
        if (JsonTree.Parse(text) is not { } account) return;
        m_account = account;
        string id = account.GetString("Id");
        Log.Info("connected, userID," + DeviceProof.Short(id));
        // Comes after m_account is set: an unasked account is remembered but logs nobody in.
        if (IsUnasked) return;
        LoginSuccess(JsonTree.Create("error", "ok", "userID", id, "login_d_uid", World.Current.Device.Id, "user_name", account.GetString("DisplayName"),
            "token", account.GetString("Token"), "login_platform_id", GetLoginPlatformName()));
    }

    /// <summary>
    /// Only "ok" leads back to the login state; any other error is shown and the player stays where
    /// he is.
    /// </summary>
    protected static void OnSignedOut(string text)
    {
        if (JsonTree.Parse(text) is not { } told) return;
        string error = told.GetString("error");
        if (error == "ok") GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
        else UIMgr.instance.ShowMessage(error);
    }

    private void AnonymityLogin()
    {
        string id = World.Current.Device.Id;
        Log.Info("Device ID:" + DeviceProof.Short(id));
        // The device id serves as user id and as login_d_uid, with the device's secret token as
        // proof; m_account is not touched.
        LoginSuccess(JsonTree.Create("error", "ok", "userID", id, "login_d_uid", id, "token", DeviceProof.Token, "login_platform_id", GetLoginPlatformName()));
    }

    private void LoginSuccess(JsonTree result)
    {
        // Cleared before the event fires, so that GooglePlayGameAdapter treats accounts arriving
        // from now on as unasked.
        Store.SetInt("in_login", 0);
        QarvoCredentials.login_mode = m_loginMode;
        GlobalManager.instance.eventService.FireEvent("third_party_login_on_success", result);
    }
}

/// <summary>
/// Uses the sign-in service that needs a client id from the server config; it returns to the login
/// state only when the sign-out callback reports "ok".
/// </summary>
public sealed class GoogleAuthAdapter : GoogleLogin
{
    public static GoogleAuthAdapter instance => GlobalManager.sdk_node.CheckAddComponent<GoogleAuthAdapter>();

    protected override string Service => "com.qarvo.mobrika.GoogleSignInFragment";

    public override string GetLoginPlatformName() => "google";

    protected override void sign_in() => Ask("SignIn", PhoneHost.Activity, ResourceManager.serverConfig.GetString("google_client_id"));

    [Message] private void GoogleSignInSuccessCallback(string text) => OnSignedIn(text);

    [Message] private void GoogleSignInErrorCallback(string text) => Log.Error(text);

    [Message] private void GoogleSignOutCallback(string text) => OnSignedOut(text);
}

/// <summary>The phone may sign the player in by itself, so an account only counts while the login waits for it.</summary>
public sealed class GooglePlayGameAdapter : GoogleLogin
{
    public static GooglePlayGameAdapter instance => GlobalManager.sdk_node.CheckAddComponent<GooglePlayGameAdapter>();

    protected override string Service => "com.qarvo.mobrika.XGameServiceFragment";

    /// <summary>
    /// Anything but 1 counts as unasked; LoginSuccess puts it back to 0, so one login takes one
    /// account.
    /// </summary>
    protected override bool IsUnasked => Store.GetInt("in_login") != 1;

    public override string GetLoginPlatformName() => "google-play";

    /// <summary>
    /// Goes to the login state at once, without waiting for the phone's sign-out callback.
    /// </summary>
    protected override void sign_out()
    {
        base.sign_out();
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    }

    [Message] private void XPlayGameServiceSigninSuccessCallback(string text) => OnSignedIn(text);

    [Message] private void XPlayGameServiceSigninErrorCallback(string text) => Log.Error(text);

    [Message] private void XPlayGameServiceSignOutCallback(string text) => OnSignedOut(text);
}
