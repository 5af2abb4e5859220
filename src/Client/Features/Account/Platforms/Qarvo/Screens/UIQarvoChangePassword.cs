/*
 * Sends the old and the new password for an account to the server and, on success, lets
 * PasswordChanged update the remembered credentials and the login window before it closes this
 * one.
 */
namespace Dravo.Client;

/// <summary>A new password for an account whose old one is known.</summary>
[Screen("QarvoChangePasswordUI")]
public sealed class UIQarvoChangePassword : UIQarvo
{
    private static readonly string[] s_passwords = ["old_password", "new_password", "new_password_again"];

    public static void Show() => UIMgr.instance.ShowUI("QarvoChangePasswordUI");

    public override void OnStart()
    {
        base.OnStart();
        SubmitWith("ChangeBtn");
        SetInput("username", QarvoCredentials.username);
        xButton("ChangeBtn").SetListener(Change);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The window can be shown again after a change, so passwords are emptied at each show,
        // while the username is set once in OnStart and stays.
        foreach (string field in s_passwords) SetInput(field, "");
    }

    private void Change()
    {
        if (Input("new_password") != Input("new_password_again"))
        {
            UIMgr.instance.ShowMessage("s_password_make_sure_not_correct");
            return;
        }
        // The callback reads name and password from this body, so what is remembered is what was
        // sent, even if the fields change before the reply.
        JsonTree body = JsonTree.Create("username", Input("username"), "old_password", Input("old_password"), "new_password", Input("new_password"));
        Server.Ask("/qarvoUserMgr/changePassword", body, () => PasswordChanged(body.GetString("username"), body.GetString("new_password")));
    }
}
