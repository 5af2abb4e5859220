/*
 * Shows the castle's owner and a row for each platform, with a button that links or unlinks it.
 * ShowUI asks the server first and opens the screen from the reply, so AccountController.Links is
 * already filled when OnShow draws the rows. Every later change takes the same way round: Changed
 * asks again, and UpdateUI redraws from the fresh links.
 */
namespace Dravo.Client;

/// <summary>Which accounts lead to this castle, and what is to be done about it.</summary>
[Screen("LinkUI")]
public sealed class UILink : XUI
{
    private MainActorController? m_mainActorCtrl;
    private AccountController? m_accountCtrl;

    /// <summary>
    /// Without a player's object or its AccountController nothing is asked and no screen opens.
    /// </summary>
    public static void ShowUI() =>
        GlobalManager.main_actor?.GetComponent<AccountController>()?.GetLinkInfo(static res => UIMgr.instance.ShowUI("LinkUI", res));

    public override void OnStart()
    {
        base.OnStart();
        m_mainActorCtrl = GlobalManager.main_actor?.GetMainActorController();
        m_accountCtrl = GlobalManager.main_actor?.GetComponent<AccountController>();
        xButton("switchBtn").SetListener(UISwitch.ShowUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    public void ReqUpdateUI() => m_accountCtrl?.GetLinkInfo(_ => UpdateUI());

    public void UpdateUI()
    {
        // The controllers were looked up once in OnStart; if either was missing then, the screen
        // stays as it is.
        if (m_mainActorCtrl is not { } actor || m_accountCtrl is not { } account) return;
        SceneObject info = xSubObject("Info")!;
        info.GetWidget<SpriteWidget>("head")!.SetSpriteName(actor.head_img);
        info.GetWidget<Label>("name")!.Text = actor.actor_name;
        info.GetWidget<Label>("server")!.Text = actor.nation_name;
        foreach (SceneObject row in xSubObject("links")!.Children) Fill(row, account);
        xLabel("account_state/label")!.SetTextKey(account.Links.Count > 0 ? "" : "s_mobile_danger");
    }

    private void Fill(SceneObject row, AccountController account)
    {
        // The row's name in the layout is the platform's id: a row "google" reads
        // "google.link_uid". Renaming a row therefore cuts it off from its account.
        string platform = row.Name;
        row.SetActive(AccountMgr.IsOffered(platform));
        string link_uid = account.Links.GetString(platform + ".link_uid");
        bool isLinked = link_uid.Length > 0;
        row.GetWidget<Label>("status")!.SetTextKey(isLinked ? "s_already_binding" : "s_account_not_linked");
        Button link = row.FindSubObjectRecursive("link")!.GetComponent<Button>()!;
        link.SetTextKey(isLinked ? "s_unlink" : "s_binding");
        // The listener keeps the link_uid and state of this drawing, so the rows must be filled
        // again after each change, or the button would act on the old link.
        link.SetListener(() =>
        {
            if (!isLinked) account.Link(platform, _ => Changed("s_mobile_bind_success"));
            else UIMgr.instance.ShowOKCancelMessageBox("s_mobile_ensure_unbind", () => account.UnLink(link_uid, platform, _ => Changed("s_mobile_unbind_success")), null);
        });
        // Rows without a "safe_email" button end here, so anything meant for all rows belongs
        // above this line.
        if (row.FindSubObjectRecursive("safe_email")?.GetComponent<Button>() is not { } email) return;
        email.IsInteractable = isLinked;
        email.SetListener(UIQarvoEamil.Show);
    }

    private void Changed(string message)
    {
        UIMgr.instance.ShowMessage(message);
        // The reply can come after the screen has gone. The message is shown all the same, but
        // only a living screen is refreshed.
        if (this.IsAlive()) ReqUpdateUI();
    }
}
