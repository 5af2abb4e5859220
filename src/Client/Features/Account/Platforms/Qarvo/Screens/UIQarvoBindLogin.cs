namespace Dravo.Client;

/// <summary>A guest comes back: on as a guest, or with an account of their own from now on.</summary>
[Screen("QarvoBindLoginUI")]
public sealed class UIQarvoBindLogin : UIQarvo
{
    public static void Show() => UIMgr.instance.ShowUI("QarvoBindLoginUI");

    public override void OnStart()
    {
        base.OnStart();
        SubmitWith("Register");
        xButton("Register").SetListener(() =>
        {
            if (HasNameAndPassword(Input("username"), Input("password")))
                QarvoLoginMgr.instance.RequestRegister(Input("username"), Input("password"), "named");
        });
        xButton("Login").SetListener(static () =>
            QarvoLoginMgr.instance.RequestLogin(QarvoCredentials.username, QarvoCredentials.password, "guest"));
    }

    /// <summary>Most guests stay guests: nothing waits to be typed.</summary>
    protected override bool FocusEmptyField() => false;
}
