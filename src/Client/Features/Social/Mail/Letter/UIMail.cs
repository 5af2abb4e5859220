/*
 * Shows the letter passed in the event and lets the player take it. Afterwards it closes and leads
 * back to the box, or closes the box, too, when no letter is left.
 */
namespace Dravo.Client;

/// <summary>A single letter.</summary>
[Screen("MailUI")]
public sealed class UIMail : XUI
{
    private MailRecord m_mail = JsonTree.Empty;

    public static void ShowMail(MailRecord mail) => UIMgr.instance.ShowUI("MailUI", JsonTree.Create("mail", mail));

    [Sample]
    private static void OpenSample()
    {
        MailRecord mail = JsonTree.Create("uid", "m0", "id", "welcome", "ps_0", "Rowan");
        // Fetched letters get their template in MailController.GetMailList; this one never goes
        // through it.
        mail.Tree.prototype = ConfigManager.tables.Row<MailTemplateRow>("welcome");
        ShowMail(mail);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_mail = e.ps.GetSubJsonTree("mail") ?? JsonTree.Empty;
        xLabel("title_text")!.SetTextKey(m_mail.Title);
        xLabel("sender_name")!.SetTextKey(m_mail.SenderName);
        xLabel("text_text")!.Text = Letters.TextOf(m_mail);
        Letters.ShowGifts(this, m_mail, Letters.RewardOf(m_mail));
        MailController mails = GlobalManager.main_actor!.GetMailController()!;
        xButton("take").SetListener(() => mails.TakeMail(m_mail, null, () =>
        {
            CloseUI();
            // TakeMail removes the letter before it calls back, so the count is already without
            // it.
            if (mails.mailList.Count == 0) UIMgr.instance.CloseUI("MailBoxUI");
            else UIMailBox.ShowMailBox(false);
        }));
    }
}
