/*
 * Asks for a name and a password typed twice, and binds them to the user id given to Show; the
 * device is marked as bound only in the callback that runs after the server has accepted.
 */
namespace Dravo.Client;

/// <summary>Gives somebody who came through another platform an account here.</summary>
[Screen("QarvoBindActor2UI")]
public sealed class UIQarvoBindActor2 : UIQarvo
{
    /// <summary>
    /// Filled by OnShow and sent by Bind, so it belongs to the latest opening of the window.
    /// </summary>
    private string m_platformUserID = "";

    public static void Show(string oldPlatformUserID) => UIMgr.instance.ShowUI("QarvoBindActor2UI", JsonTree.Create("userID", oldPlatformUserID));

    public override IEnumerator Test()
    {
        Show("test");
        yield break;
    }

    public override void OnStart()
    {
        base.OnStart();
        SubmitWith("Bind");
        xButton("Bind").SetListener(Bind);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_platformUserID = e.ps.GetString("userID");
        xLabel("Tip")!.SetTextKey(ResourceManager.serverConfig.GetString("bind_qarvo_account_tip"));
    }

    private void Bind()
    {
        string password = Input("password");
        string repeated = Input("password_make_sure");
        // Both passwords go in, so one empty repeat is reported as a missing password and not as a
        // mismatch.
        if (!HasNameAndPassword(Input("username"), password, repeated)) return;
        // Two empty passwords would be equal too; the check above has already turned them away.
        if (password != repeated)
        {
            UIMgr.instance.ShowMessage("s_password_make_sure_not_correct");
            return;
        }
        // The other platform's token proves that its user is ours.
        RequestAccount("bindQarvoAccount", JsonTree.Create("userID", m_platformUserID, "username", Input("username"), "password", password,
            "token", GlobalManager.instance.userInfo.GetString("token"), "login_platform_id", GlobalManager.instance.userInfo.GetString("login_platform_id")), static () => World.Current.Device.Store.SetInt("had_bind_qarvo_accout", 1));
    }
}
