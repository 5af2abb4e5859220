namespace Dravo.Client;

/// <summary>How a platform's sign-in ended.</summary>
public static class LoginReturn
{
    /// <summary>Tells the login who has signed in, or the player why nobody has.</summary>
    public static void Tell(string platform, string error, string userID, string token, string loginDUid = "")
    {
        if (error != "ok")
        {
            UIMgr.instance.ShowMessage(error);
            return;
        }
        GlobalManager.instance.eventService.FireEvent("third_party_login_on_success", JsonTree.Create(
            "error", error, "userID", userID, "token", token, "user_name", "", "login_platform_id", platform, "login_d_uid", loginDUid));
    }
}
