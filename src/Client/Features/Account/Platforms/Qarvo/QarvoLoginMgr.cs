namespace Dravo.Client;

/// <summary>The game's own account platform: opens its screens, sends its requests and tells one listener what came of them.</summary>
public sealed class QarvoLoginMgr
{
    /// <summary>What a server says that doesn't know somebody, or knows him by another password.</summary>
    private const string WrongPassword = "s_error_username_or_password";

    private string m_userID = "";
    private IPlatformListener? m_listener;
    private (string Name, string Password, string Mode) m_proved;

    public static QarvoLoginMgr instance { get; } = new();

    /// <summary>In a world that came with the program and has no other players, a guest is in at once.</summary>
    private static bool isOwnWorld => ResourceManager.serverConfig.GetBool("own_world");

    public void StartLogin(IPlatformListener listener, bool asksWho = false)
    {
        m_listener = listener;
        // A guest who links an account, or changes to another one, needs its name and password.
        asksWho |= AccountMgr.instance.isProving;
        bool isGuest = !asksWho && QarvoCredentials.login_mode == "guest" && QarvoCredentials.username.Length > 0 && QarvoCredentials.password.Length > 0;
        if (isOwnWorld && isGuest) RequestLogin(QarvoCredentials.username, QarvoCredentials.password, "guest");
        else if (isOwnWorld && !asksWho && QarvoCredentials.username.Length == 0 && !QarvoCredentials.has_left_account) EnterAsGuest();
        else if (isGuest) UIQarvoBindLogin.Show();
        else UIQarvoLogin.Show();
    }

    /// <summary>A device has one guest; only the first time makes one.</summary>
    public void EnterAsGuest()
    {
        (string username, string password) = (QarvoCredentials.guest_username, QarvoCredentials.guest_password);
        if (username.Length > 0 && password.Length > 0) RequestLogin(username, password, "guest");
        else RequestRegister("", "", "guest");
    }

    public void StartBind(string platformUserID, IPlatformListener listener)
    {
        m_listener = listener;
        UIQarvoBindActor2.Show(platformUserID);
    }

    /// <summary>A guest's own name and password stay: they are the only way back to that castle.</summary>
    public IEnumerator Logout()
    {
        if (QarvoCredentials.username.Length > 0) QarvoCredentials.has_left_account = QarvoCredentials.login_mode != "guest";
        QarvoCredentials.Remember("", "", "");
        UIMgr.instance.FindUI("QarvoLoginUI")?.GetComponent<UIQarvoLogin>()?.FillIn("", "");
        yield return null;
    }

    public void RequestLogin(string username, string password, string login_mode) =>
        Send("qarvoUserMgr/login", JsonTree.Create("username", username, "password", password), res =>
        {
            QarvoCredentials.NoteKnown(username);
            m_userID = res.GetString("userID");
            string token = res.GetString("token");
            if (AccountMgr.instance.isProving) Prove(username, password, login_mode, token);
            else
            {
                OnLoginReturn("ok", m_userID, token);
                QarvoCredentials.Remember(username, password, login_mode);
            }
            UIMgr.instance.CloseUI("QarvoLoginUI");
        });

    /// <summary>A new account is logged in at once. For a guest the server makes up name and password.</summary>
    public void RequestRegister(string username, string password, string login_mode) =>
        Send("qarvoUserMgr/register", JsonTree.Create("username", username, "password", password, "login_mode", login_mode), res =>
        {
            m_userID = res.GetString("userID");
            if (login_mode == "guest")
            {
                (username, password) = (res.GetString("username"), res.GetString("password"));
                QarvoCredentials.RememberGuest(username, password);
                QarvoCredentials.login_d_uid = m_userID;
            }
            if (AccountMgr.instance.isProving) Prove(username, password, login_mode, res.GetString("token"));
            else
            {
                QarvoCredentials.Remember(username, password, login_mode);
                // Nobody else knows the password that was made up for him.
                if (login_mode == "guest" && !QarvoCredentials.are_saved) UIMgr.instance.ShowOKMessageBox("s_guest_not_saved", GoOn);
                else GoOn();
            }

            void GoOn() => OnLoginReturn("ok", m_userID, res.GetString("token"));
        });

    /// <summary>The next login is that of whoever has just proved an account of his.</summary>
    public void GoOnAsProved() => QarvoCredentials.Remember(m_proved.Name, m_proved.Password, m_proved.Mode);

    /// <summary>Tells whose castle the guest of this device has, and proves that he is here; nothing where there is none.</summary>
    public static void AskForGuest(Action<string, string> cb)
    {
        (string username, string password) = (QarvoCredentials.guest_username, QarvoCredentials.guest_password);
        if (username.Length == 0) cb("", "");
        else Server.Ask("qarvoUserMgr/login", JsonTree.Create("username", username, "password", password), res => cb(res.GetString("userID"), res.GetString("token")), failed: error =>
        {
            // Whoever only has to wait is here all the same.
            if (error == WrongPassword) cb("", "");
            else UIMgr.instance.ShowMessage(error);
        });
    }

    /// <summary>A mere proof doesn't change who plays here: that account may lead to no castle, or to another one.</summary>
    private void Prove(string username, string password, string login_mode, string token)
    {
        m_proved = (username, password, login_mode);
        QarvoCredentials.proved_name = username;
        OnLoginReturn("ok", m_userID, token);
    }

    public void OnLoginReturn(string error, string userID, string tokenStr) => m_listener?.OnLoginReturn(error, userID, tokenStr);

    public void StartPay(JsonTree msg, IPlatformListener listener)
    {
        m_listener = listener;
        Server.Ask("qarvoUserMgr/pay", msg, () => m_listener?.OnPayReturn(m_userID, "ok"), failed: error => m_listener?.OnPayReturn(m_userID, error));
    }

    private void Send(string path, JsonTree body, Action<JsonTree> ok) =>
        Server.Ask(path, body, ok, failed: error =>
        {
            if (error == WrongPassword && QarvoCredentials.IsGuest(body.GetString("username"), body.GetString("password")))
            {
                ReturnForgottenGuest();
                return;
            }
            OnLoginReturn(error, "", "");
            (UIMgr.instance.FrontUI as UIQarvo)?.TypeAgain();
        });

    /// <summary>He has typed nothing that could be wrong: the world has begun anew, or goes on from another time.</summary>
    private void ReturnForgottenGuest()
    {
        (string name, string password) = QarvoCredentials.earlier_guest;
        if (name.Length == 0) BeginAnew();
        else Server.Ask("qarvoUserMgr/login", JsonTree.Create("username", name, "password", password), () =>
        {
            QarvoCredentials.RememberGuest(name, password);
            RequestLogin(name, password, "guest");
        }, failed: error =>
        {
            // Whoever only has to wait may well have his castle there, and would lose the way to it.
            if (error == WrongPassword) BeginAnew();
            else OnLoginReturn(error, "", "");
        });
    }

    private void BeginAnew()
    {
        // At home he is the only player, and a server never knew the guest of an older client.
        if (isOwnWorld || !QarvoCredentials.isGuestOfHere) Register();
        else UIMgr.instance.ShowOKCancelMessageBox("s_guest_is_forgotten", Register, null);

        void Register() => RequestRegister("", "", "guest");
    }
}
