/*
 * Offers a button for each platform in a fixed list, hides those that AccountMgr does not offer,
 * and hands the chosen one to AccountController.Switch.
 */
namespace Dravo.Client;

/// <summary>On to another account, through the platform that knows it.</summary>
[Screen("SwitchUI")]
public sealed class UISwitch : XUI
{
    private static readonly string[] s_platforms = ["facebook", "google", "qarvo"];

    private AccountController? m_accountCtrl;

    public static void ShowUI() => UIMgr.instance.ShowUI("SwitchUI");

    public override void OnStart()
    {
        base.OnStart();
        m_accountCtrl = GlobalManager.main_actor?.GetComponent<AccountController>();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        foreach (string platform in s_platforms)
        {
            Button button = xButton(platform + "Btn")!;
            button.Object.SetActive(AccountMgr.IsOffered(platform));
            // Each pass has its own platform variable, so each button keeps its own. The callback
            // is empty because Switch itself goes on to the login.
            button.SetListener(() => m_accountCtrl?.Switch(platform, static _ => { }));
        }
    }
}
