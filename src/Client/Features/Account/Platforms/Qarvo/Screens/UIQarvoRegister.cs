/*
 * Checks a new name and password on the client, asks the player to confirm the name, and only then
 * requests the registration.
 */
namespace Dravo.Client;

/// <summary>A new account.</summary>
[Screen("RegisterUI")]
public sealed class UIQarvoRegister : UIQarvo
{
    public static void Show() => UIMgr.instance.ShowUI("RegisterUI");

    public override void OnStart()
    {
        base.OnStart();
        SubmitWith("register");
        xButton("register").SetListener(Register);
    }

    private void Register()
    {
        string username = Input("username");
        string password = Input("password");
        if (!HasNameAndPassword(username, password)) return;
        // Only ASCII letters, digits and these three signs pass: "a.b@c" is accepted, "a-b" or an
        // accented letter is not.
        if (!username.All(static c => char.IsAsciiLetterOrDigit(c) || c is '@' or '.' or '_'))
        {
            UIMgr.instance.ShowMessage("s_username_format_error");
            xWidget<InputField>("username")!.IsFocused = true;
            return;
        }
        // Somebody may look over the shoulder: the password is not shown.
        string question = Localization.Get("s_register_tip", username);
        // The callback uses the two values read above, so the name registered is the one the
        // question showed.
        UIMgr.instance.ShowOKCancelMessageBox(question, () => QarvoLoginMgr.instance.RequestRegister(username, password, "named"), null);
    }
}
