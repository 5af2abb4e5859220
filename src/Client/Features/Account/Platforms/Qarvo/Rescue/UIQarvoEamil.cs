/*
 * Sets or changes the address for rescue codes, once the player has proved his account. Show gets
 * that proof from AccountMgr, OnShow keeps its user id and token, and Send puts both into the
 * screen's requests. The player types the address twice, has a code mailed to it, and sends
 * address and code together through SetAddress.
 */
namespace Dravo.Client;

/// <summary>The address to which a code goes when the password is forgotten. The player has logged in once more to get here.</summary>
[Screen("QarvoEmailUI")]
public sealed class UIQarvoEamil : UIQarvo
{
    private string platform_user_id = "";
    private string m_token = "";
    /// <summary>
    /// The address the server has on record; empty until it answers, or if there is none, and then
    /// the texts ask for a first address.
    /// </summary>
    private string emailStr = "";

    public static void Show() => AccountMgr.instance.RequestThirdPlatformAuth("qarvo", static proof => UIMgr.instance.ShowUI("QarvoEmailUI", proof), "s_prove_address");

    public override void OnStart()
    {
        base.OnStart();
        xButton("GetRescueBtn").SetListener(AskForCode);
        xButton("SetBtn").SetListener(SetAddress);
    }

    public override void OnShow(XEvent e)
    {
        (platform_user_id, m_token, emailStr) = (e.ps.GetString("userID"), e.ps.GetString("token"), "");
        foreach (string field in new[] { "email1", "email2", "rescue" }) SetInput(field, "");
        ShowTexts();
        // The button may be pressed without an address, as AskForCode checks the fields itself.
        CodeLetter.SetCountDown(this, true);
        base.OnShow(e);
        // Without a token there is nothing to prove the account with, so the screen stays as for a
        // first address.
        if (m_token.Length == 0) return;
        Send("getUserEamil", JsonTree.Create(), res =>
        {
            emailStr = res.GetString("email");
            ShowTexts();
        });
    }

    private void ShowTexts()
    {
        bool isNew = emailStr.Length == 0;
        xWidget<InputField>("email1")!.Hint = Localization.Get(isNew ? "s_input_email" : "s_input_new_email");
        xWidget<InputField>("email2")!.Hint = Localization.Get(isNew ? "s_input_eamil_again" : "s_input_new_email_again");
        xLabel("emailLbl")!.Text = isNew ? Localization.Get("s_set_security_eamil") : Localization.Get("s_my_security_eamil", emailStr);
    }

    /// <summary>The token proves whose account it is; its id is known to others.</summary>
    private void Send(string path, JsonTree body, Action<JsonTree> done)
    {
        // Writes into the caller's tree, so each call passes a new one.
        body.SetString("platform_user_id", platform_user_id);
        body.SetString("token", m_token);
        Ask("/qarvoUserMgr/" + path, body, done);
    }

    private void AskForCode()
    {
        // The code field is left out of the check here, since the player has no code yet.
        if (IsAddressGiven(needsCode: false))
            Send("sendRandomEmailCode", JsonTree.Create("email", Input("email1"), "sendChinese", CodeLetter.sendChinese, "language", LocalizationMgr.language,
                "player_name", GlobalManager.main_actor?.GetPropController()?.GetString("name")), res => CodeLetter.Sent(this, res));
    }

    private void SetAddress()
    {
        if (!IsAddressGiven(needsCode: true)) return;
        Send("setEmail", JsonTree.Create("email", Input("email1"), "security_code", Input("rescue")), _ =>
        {
            UIMgr.instance.ShowMessage("s_success_set_email");
            CloseUI();
        });
    }

    private bool IsAddressGiven(bool needsCode)
    {
        // The first complaint that fits is shown: "a" and "b" without a code ask for the code if
        // one is needed, and only then for equal addresses. Capitals count as a difference.
        string complaint = Input("email1").Length == 0 || Input("email2").Length == 0 ? "s_input_email"
            : needsCode && Input("rescue").Length == 0 ? "s_input_security_code"
            : Input("email1") != Input("email2") ? "s_email_sure_not_correct" : "";
        if (complaint.Length > 0) UIMgr.instance.ShowMessage(complaint);
        return complaint.Length == 0;
    }
}
