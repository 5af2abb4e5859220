namespace Dravo.Client;

/// <summary>Name and password, or in as a guest.</summary>
[Screen("QarvoLoginUI")]
public sealed class UIQarvoLogin : UIQarvo
{
    public static void Show() => UIMgr.instance.ShowUI("QarvoLoginUI");

    public override void OnStart()
    {
        base.OnStart();
        SubmitWith("Login");
        xButton("Register").SetListener(UIQarvoRegister.Show);
        xButton("Login").SetListener(() => QarvoLoginMgr.instance.RequestLogin(Input("username"), Input("password"), ""));
        xButton("ChangePassword").SetListener(UIQarvoChangePassword.Show);
        xButton("security").SetListener(() => UIQarvoSecurityCode.Show(Input("username")));
        xButton("bind").SetListener(UIQarvoBindActor.Show);
        xButton("guest").SetListener(AskGuest);
    }

    public override void OnShow(XEvent e)
    {
        // What the player has typed stays, unless he is asked whether it is he.
        bool isProving = AccountMgr.instance.isProving;
        if (isProving || Input("username").Length == 0)
        {
            SetInput("username", isProving && QarvoCredentials.login_mode == "guest" ? QarvoCredentials.proved_name : QarvoCredentials.username);
            SetInput("password", isProving ? "" : QarvoCredentials.password);
        }
        base.OnShow(e);
        xLabel("title")!.SetTextKey(isProving ? AccountMgr.instance.purpose : "s_qarvo_login");
        // A new account proves nothing, but it can be linked.
        xSubObject("Register")!.SetActive(!isProving || AccountMgr.instance.purpose == AccountMgr.ForLink);
        xButton("Login")!.SetTextKey(isProving ? "s_prove" : "s_login");
        JsonTree config = ResourceManager.serverConfig;
        bool canBind = config.GetBool("show_qarvo_bind_account");
        xSubObject("bind")!.SetActive(canBind);
        xSubObject("guest")!.SetActive(!canBind && !isProving && !config.GetBool("hide_guest_login"));
    }

    /// <summary>Who has just told name and password needn't type them again.</summary>
    public void FillIn(string username, string password)
    {
        SetInput("username", username);
        SetInput("password", password);
    }

    protected override string Refused => "password";

    private static void AskGuest() => UIMgr.instance.ShowOKCancelMessageBox("s_is_anonymity_login", QarvoLoginMgr.instance.EnterAsGuest, null);
}
