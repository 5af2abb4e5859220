using Dravo.Engine.Ui;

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
        // What the player has typed stays.
        bool isProving = AccountMgr.instance.isProving;
        if (Input("username").Length == 0 && !(isProving && QarvoCredentials.login_mode == "guest"))
        {
            SetInput("username", QarvoCredentials.username);
            SetInput("password", QarvoCredentials.password);
        }
        base.OnShow(e);
        JsonTree config = ResourceManager.serverConfig;
        bool canBind = config.GetBool("show_qarvo_bind_account");
        xSubObject("bind")!.SetActive(canBind);
        xSubObject("guest")!.SetActive(!canBind && !isProving && !config.GetBool("hide_guest_login"));
    }

    /// <summary>The next try overwrites the password.</summary>
    [Message]
    public void TypeAgain()
    {
        if (UIMgr.instance.FrontUI != this) return; // a new account was refused
        InputField password = xWidget<InputField>("password")!;
        password.IsFocused = true;
        password.SelectAll();
    }

    private static void AskGuest() => UIMgr.instance.ShowOKCancelMessageBox("s_is_anonymity_login", QarvoLoginMgr.instance.EnterAsGuest, null);
}
