/*
 * Offers to bind a Facebook account and shows the reward for it. OnShow asks for the current state
 * first and then sets the button. StartBinding checks the platform, logs in to Facebook and asks
 * for consent, and Bind sends the id and token to the server.
 */
namespace Dravo.Client;

/// <summary>Links a Facebook account to the castle, for a reward.</summary>
[Screen("FacebookUI")]
public sealed class UIFacebook : XUI
{
    private const string Reward = "13220";

    private static readonly string[] s_withNewLogin = ["google-play-marsef", "google-play"];

    public UIFacebook() => isNeedGoBack = true;

    private static FacebookController Facebook => GlobalManager.main_actor!.GetFacebookController()!;

    private static string Platform => ResourceManager.serverConfig.GetString("login_platform");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Facebook.GetFacebookInfo(new JsonTree(), () =>
        {
            // The answer may arrive after the screen is gone.
            if (!Object.IsAlive()) return;
            xWidget<XRewardRow>("RewardList")!.SetRewards(FacebookController.GetMailReward(Reward));
            ShowButton(Facebook.FB_Info.GetBool("is_bind"));
        });
    }

    private void ShowButton(bool isBound)
    {
        Button bind = xButton("Gobinding")!;
        bind.SetText(Localization.Get(isBound ? "s_already_binding" : "s_binding"));
        bind.IsInteractable = !isBound;
        bind.SetListener(StartBinding);
    }

    private void StartBinding()
    {
        // Binding goes ahead on "facebook" and on the platforms in s_withNewLogin; others get a
        // message only.
        if (Platform != "facebook" && !s_withNewLogin.Contains(Platform)) UIMgr.instance.ShowMessage("s_facebook_is_not_support");
        else SocialFacebookQarvo.instance.CallFBReadPermissionsLogin(user =>
            UIMgr.instance.ShowOKCancelMessageBox("s_facebook_bind_tip", () => Bind(user.GetString("id")), null));
    }

    /// <summary>The token proves to the server whose account it is.</summary>
    private void Bind(string user) => Facebook.FacebookBind(JsonTree.Create("fid", user, "token", FacebookSdk.instance.access?.token ?? ""), () =>
    {
        // Only the button depends on the screen; the message and the steps below run without it,
        // too.
        if (Object.IsAlive()) ShowButton(true);
        UIMgr.instance.ShowMessage("s_facebook_tip");
        if (FacebookController.IsInviting && FacebookController.IsDesktopOrWebBuild) GlobalManager.instance.eventService.FireEvent("invite_update", JsonTree.Empty);
        // On these platforms the player is sent back to the login state once the account is bound.
        if (s_withNewLogin.Contains(Platform)) GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
    });
}
