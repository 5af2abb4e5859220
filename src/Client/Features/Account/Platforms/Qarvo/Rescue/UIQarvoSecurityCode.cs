/*
 * Leads through two steps to a new password. Show fetches the address on record before it opens
 * the screen, so OnShow can decide at once whether a code can be mailed. CheckCode has the server
 * check the typed code and opens the second step, where ChangePassword sends that code again with
 * the new password. The name, address and code are kept in fields between the steps.
 */
namespace Dravo.Client;

/// <summary>The way back in for somebody who has forgotten the password: a mailed code, then a new password.</summary>
[Screen("QarvoSecurityCodeUI")]
public sealed class UIQarvoSecurityCode : UIQarvo
{
    private string username = "";
    private string email = "";
    /// <summary>
    /// Set by CheckCode and sent again by ChangePassword, which doesn't read the input field; so
    /// the code that was checked is the one that is used.
    /// </summary>
    private string rescueStr = "";

    public static void Show(string username)
    {
        if (username.Length == 0)
        {
            UIMgr.instance.ShowMessage("s_please_input_account");
            return;
        }
        Send("getUserEamilByUsername", JsonTree.Create("username", username), res =>
            UIMgr.instance.ShowUI("QarvoSecurityCodeUI", JsonTree.Create("username", username, "email", res.GetString("email"))));
    }

    public override void OnStart()
    {
        base.OnStart();
        // Sends the name but no address; the one on the screen is only shown.
        xButton("GetRescueBtn").SetListener(() => Send("sendRandomRescueCode",
            JsonTree.Create("username", username, "sendChinese", CodeLetter.sendChinese, "language", LocalizationMgr.language), res => CodeLetter.Sent(this, res)));
        xButton("ChangeBtn").SetListener(CheckCode);
        xButton("btn").SetListener(ChangePassword);
    }

    public override void OnShow(XEvent e)
    {
        (username, email, rescueStr) = (e.ps.GetString("username"), e.ps.GetString("email"), "");
        // Both steps are active while their fields and labels are filled; GoTo hides the second
        // one afterwards.
        xSubObject("step1")!.SetActive(true);
        xSubObject("step2")!.SetActive(true);
        foreach (string field in new[] { "rescue", "password1", "password2" }) SetInput(field, "");
        bool hasEmail = email.Length > 0;
        string address = hasEmail ? Localization.Get("s_my_security_eamil", email) : Localization.Get("s_please_set_security_eamil");
        xLabel("emailLbl")!.Text = xLabel("emailLbl2")!.Text = address;
        xLabel("username")!.Text = username;
        // Without an address no code can arrive, so both ways onward are shut. SetCountDown gets
        // the same flag, or the letter button would open again when its time is up.
        xButton("ChangeBtn")!.IsInteractable = hasEmail;
        xButton("btn")!.IsInteractable = hasEmail;
        GoTo("step1");
        CodeLetter.SetCountDown(this, hasEmail);
        base.OnShow(e);
    }

    private static void Send(string path, JsonTree body, Action<JsonTree> done) =>
        Server.Ask("/qarvoUserMgr/" + path, body, done);

    private void GoTo(string step)
    {
        xSubObject("step1")!.SetActive(step == "step1");
        xSubObject("step2")!.SetActive(step == "step2");
    }

    private void CheckCode()
    {
        rescueStr = Input("rescue");
        // The second step opens only in the answer to this request.
        if (rescueStr.Length == 0) UIMgr.instance.ShowMessage("s_input_security_code");
        else Send("checkRescueCode", JsonTree.Create("username", username, "security_code", rescueStr), _ => GoTo("step2"));
    }

    private void ChangePassword()
    {
        string password = Input("password1");
        // Emptiness is checked first, because two empty fields would pass as equal: "abc" and ""
        // ask for a password, "abc" and "abd" are told they differ.
        string complaint = password.Length == 0 || Input("password2").Length == 0 ? "s_input_password"
            : password != Input("password2") ? "s_password_make_sure_not_correct" : "";
        if (complaint.Length > 0)
        {
            UIMgr.instance.ShowMessage(complaint);
            return;
        }
        // The name is the one the screen was opened with, so it belongs to the code that was
        // checked.
        Send("useRescueCodeChangePassword", JsonTree.Create("username", username, "security_code", rescueStr, "password", password),
            _ => PasswordChanged(username, password));
    }
}
