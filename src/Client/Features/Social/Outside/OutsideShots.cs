/*
 * Films the Facebook, invitation and sharing screens against a simulated phone whose answers come
 * from a file. Friends installs the phone and prepares the settings before the film starts; Take
 * logs in, shows one screen after another and gives the phone up at the end.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Friends from outside the game, on a phone that knows some.</summary>
public static class OutsideShots
{
    private static readonly JsonTree s_phone = JsonTree.Parse(File.ReadAllText(ContentFolder.At("phones/facebook.json")))!;

    [Shot("outside-friends")]
    public static Film Friends()
    {
        // Copies are changed, not s_phone itself, which is shared and is read from the file only
        // once.
        JsonTree script = s_phone.Clone();
        script.SetString("login", "ok");
        PhoneHost.Current = new SimulatedPhone(script, ""); // the game looks for it in its first moment
        JsonTree settings = s_phone.GetSubJsonTree("settings")!.Clone();
        settings.SetString("login_platform", "qarvo");
        return new Film(static look => Take(look), settings);
    }

    private static IEnumerator Take(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        yield return SampleScenes.City();
        SocialFacebookQarvo.instance.CallFBReadPermissionsLogin(static _ => { });
        // The login's callback does nothing, so this second is all that the answer gets before the
        // screens open.
        yield return new WaitSeconds(1);
        foreach (string screen in (string[])["FacebookUI", "FBInviteUI", "FBInviteRuleUI", "ShareUI"])
        {
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI(screen);
            yield return new WaitSeconds(2);
            yield return look(screen);
        }
        // ShareUI came last in the loop and is still open, which FindUI needs here.
        UIMgr.instance.FindUI("ShareUI")!.GetComponent<XUI>()!.xWidget<UIToggleEx>("Category")!.SetTab("Nobility", true);
        yield return new WaitSeconds(1);
        yield return look("levels");
        UIMgr.instance.ResetAllUI();
        Roads.Open("FriendMainUI");
        yield return new WaitSeconds(1);
        UIMgr.instance.FindUI("FriendMainUI")!.GetComponent<XUI>()!.xWidget<UIToggleEx>("FuncBtns")!.SetTab("AddFriend", true);
        yield return new WaitSeconds(1);
        yield return look("doors");
        // The host is static and would otherwise stay in place for whatever runs next.
        PhoneHost.Current = null;
    }
}
