namespace Dravo.Client;

/// <summary>What the account platform's screens have in common: reading fields and complaining about empty ones.</summary>
public abstract class UIQarvo : XUI
{
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        FocusEmptyField();
    }

    /// <summary>The player can type at once, or close with Escape what he hasn't begun to fill in.</summary>
    protected virtual bool FocusEmptyField()
    {
        if (Object.GetComponentsInChildren<InputField>().FirstOrDefault(static field => field.Text.Length == 0) is not { } empty) return false;
        return empty.TakesKeys = empty.IsFocused = true;
    }

    /// <summary>The next try fills in what is missing, or overwrites what was refused.</summary>
    public void TypeAgain()
    {
        if (FocusEmptyField() || Input(Refused).Length == 0) return;
        InputField refused = xWidget<InputField>(Refused)!;
        refused.IsFocused = true;
        refused.SelectAll();
    }

    /// <summary>The field that was wrong if all are filled in.</summary>
    protected virtual string Refused => "username";

    /// <summary>Enter in any field does what this button does.</summary>
    protected void SubmitWith(string button)
    {
        foreach (InputField field in Object.GetComponentsInChildren<InputField>())
        {
            field.Submitted = _ =>
            {
                field.IsFocused = false; // a second Enter is meant for what opens now
                UiInput.Current?.Click(xSubObject(button)!);
            };
        }
    }

    protected string Input(string name) => xWidget<InputField>(name)!.Text;

    protected void SetInput(string name, string text) => xWidget<InputField>(name)!.Text = text;

    /// <returns>False after telling the player which of the two is missing.</returns>
    protected bool HasNameAndPassword(string username, params ReadOnlySpan<string> passwords)
    {
        string complaint = username.Length == 0 ? "s_username_can_not_empty" : passwords.Contains("") ? "s_password_can_not_empty" : "";
        if (complaint.Length == 0) return true;
        UIMgr.instance.ShowMessage(complaint);
        FocusEmptyField();
        return false;
    }

    /// <summary>The next login needs the new one, in the fields below this window, too.</summary>
    protected void PasswordChanged(string username, string password)
    {
        QarvoCredentials.ReplacePassword(username, password);
        UIMgr.instance.FindUI("QarvoLoginUI")?.GetComponent<UIQarvoLogin>()?.FillIn(username, password);
        UIMgr.instance.ShowMessage("s_change_psw_success");
        CloseUI();
    }

    /// <summary>Sends a request whose errors the player sees at once; it logs in on success.</summary>
    protected static void RequestAccount(string path, JsonTree body, Action? done = null) =>
        Server.Ask("/qarvoUserMgr/" + path, body, reply =>
        {
            QarvoCredentials.Remember(body.GetString("username"), body.GetString("password"), "");
            done?.Invoke();
            QarvoLoginMgr.instance.OnLoginReturn("ok", reply.GetString("userID"), reply.GetString("token"));
        });
}
