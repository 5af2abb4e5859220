namespace Dravo.Client;

/// <summary>
/// Says what a platform's login is for: to play, or only to prove that an account is the player's. The proof goes to whoever
/// asked for it.
/// </summary>
public sealed class AccountMgr : XSmartBehaviour
{
    public enum enLoginActionType { Login = 0, Verify = 1 }

    /// <summary>The purpose of whoever wants another way into his castle.</summary>
    public const string ForLink = "s_prove_link";

    private static readonly string[] s_loginScreens = ["RegisterUI", "QarvoLoginUI", "QarvoBindLoginUI"];

    private Action<JsonTree>? m_verifyCb;

    public static AccountMgr instance { get; private set; } = null!;

    public enLoginActionType loginActionType { get; set; }

    /// <summary>The player is in the game already, and proves that another account is his.</summary>
    public bool isProving => loginActionType == enLoginActionType.Verify;

    /// <summary>Key of the text that tells what the player proves it for.</summary>
    public string purpose { get; private set; } = "";

    protected override void OnCreated() => instance = this;

    public override void OnStart() =>
        GlobalManager.instance.eventService.SetEventListener("third_party_login_on_success", this, OnLogin, once: false);

    /// <param name="cb">Gets the login's result when it has succeeded.</param>
    public void RequestThirdPlatformAuth(string link_platform, Action<JsonTree> cb, string why)
    {
        purpose = why;
        loginActionType = enLoginActionType.Verify;
        m_verifyCb = cb;
        StartRoutine(GetAccountLoginIDAsync(link_platform));
    }

    public IEnumerator GetAccountLoginIDAsync(string link_platform)
    {
        if (AdapterOf(link_platform) is not { } adapter) yield break;
        yield return adapter.StartInitLogin(new JsonTree());
        yield return adapter.StartLogin(new JsonTree());
    }

    /// <summary>Whether it can prove somebody's account here.</summary>
    public static bool Knows(string platform) => AdapterOf(platform) is not null;

    /// <summary>Whether players of this server can have such an account: a button that leads nowhere is none.</summary>
    public static bool IsOffered(string platform) => platform switch
    {
        "google" => ResourceManager.serverConfig.GetString("google_client_id").Length > 0,
        "facebook" => FacebookController.IsOffered,
        _ => true,
    };

    private static ILoginAdapter? AdapterOf(string platform) => platform switch
    {
        "qarvo" => QarvoPlatformAdapter.instance,
        "google" => GoogleAuthAdapter.instance,
        "facebook" => FBAdapter.instance,
        _ => null,
    };

    private void OnLogin(XEvent e)
    {
        if (!isProving || m_verifyCb is not { } callback) return;
        Log.Info("get account info:" + UserPlatformLoginState.WithoutSecrets(e.ps));
        // The login road takes its screens away by itself; here the game goes on behind them.
        foreach (string screen in s_loginScreens)
            if (UIMgr.instance.IsUIActive(screen)) UIMgr.instance.CloseUI(screen);
        // The server may end all logins but this one.
        JsonTree user = GlobalManager.instance.userInfo;
        if (user.GetString("userID") == e.ps.GetString("userID")) user.SetString("token", e.ps.GetString("token"));
        callback(e.ps.Clone());
    }
}
