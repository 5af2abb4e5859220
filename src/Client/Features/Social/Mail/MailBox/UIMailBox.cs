/*
 * Shows the list of letters together with the text and gifts of the chosen one. UpdateUI copies
 * MailController's list into m_shown, picks the letter and fills both parts; Choose changes only
 * the selection. FetchNews asks for the letters again when "mail_count" exceeds the list, and runs
 * on opening, on a change of that count and after a letter has been taken.
 */
namespace Dravo.Client;

/// <summary>All letters, and the chosen one with what is enclosed.</summary>
[Screen("MailBoxUI")]
public sealed class UIMailBox : XUI
{
    private MailController m_mailCtrl = null!;

    /// <summary>The letters on the screen. The player's own list changes while news or an answer is on its way.</summary>
    private IReadOnlyList<JsonTree> m_shown = [];

    private MailRecord? m_selectMail;
    private JsonTree m_mailReward = JsonTree.Empty;

    public UIMailBox() => isNeedGoBack = true;

    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    /// <summary>
    /// The count comes with the player's properties, the letters only on request: a count of 5 with
    /// 3 letters in the list means that a fetch is due.
    /// </summary>
    private bool IsBehind => Player.GetInt("mail_count") > m_mailCtrl.mailList.Count;

    /// <param name="sync_with_server">Fetches the letters first.</param>
    public static void ShowMailBox(bool sync_with_server)
    {
        if (sync_with_server) GlobalManager.main_actor!.GetMailController()!.GetMailList(static () => UIMgr.instance.ShowUI("MailBoxUI"));
        else UIMgr.instance.ShowUI("MailBoxUI");
    }

    [Sample]
    [Road("MailBoxUI")]
    private static void Open() => ShowMailBox(true);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_mailCtrl = GlobalManager.main_actor!.GetMailController()!;
        Player.SetPropertyChangeEventListener("mail_count", this, _ => FetchNews());
        UpdateUI();
        FetchNews();
    }

    /// <summary>What comes while the box is open lies in it, too. Who reads a letter goes on reading it.</summary>
    private void FetchNews()
    {
        if (!IsActive() || !IsBehind) return;
        // The uid is read when the answer arrives, so a letter chosen in the meantime stays open.
        Action<bool> show = WhileShown<bool>(_ => UpdateUI(m_selectMail?.Uid));
        m_mailCtrl.GetMailList(() => show(true), AskOptions.Silent);
    }

    private void UpdateUI(string? reading = null)
    {
        // A copy, because TakeMail removes from the controller's list, while Choose needs
        // positions that still match the cells.
        IReadOnlyList<JsonTree> mails = m_shown = [.. m_mailCtrl.mailList];
        // Compared by uid, since a fetch brings new trees for the same letters. Without a match
        // the first letter is chosen.
        m_selectMail = mails.FirstOrDefault(mail => mail.As<MailRecord>().Uid == reading) ?? mails.FirstOrDefault();
        xSubObject("letters")!.SetActive(mails.Count > 0);
        xSubObject("nothing")!.SetActive(mails.Count == 0);
        if (m_selectMail is null) return;
        xLabel("mail_desc")!.Text = Localization.Get("s_mail_desc", Player.GetInt("mail_count"));
        XVirtualList list = xWidget<XVirtualList>("mail_list")!;
        // A plain update starts at the top; one that keeps the reader's letter leaves the scroll
        // position alone.
        list.autoScrollMode = reading is null ? XVirtualList.AUTO_SCROLL_MODE.FIRST : XVirtualList.AUTO_SCROLL_MODE.NONE;
        list.Fill(mails, (row, mail) => FillRow(row, mail));
        UpdateMail(m_selectMail);
    }

    private void FillRow(Widget row, MailRecord mail)
    {
        row.GetWidget<Label>("title")!.SetTextKey(mail.Title);
        row.GetWidget<Label>("sender_name")!.SetTextKey(mail.SenderName);
        row.GetWidget<Label>("send_time")!.Text = LocalizationMgr.FormatMoment(mail.Time, "G");
        row.GetWidget<Label>("status")!.Text = Letters.IsTaken(mail) ? Localization.Get("s_mail_taken") : "";
        JsonTree reward = Letters.RewardOf(mail);
        // RewardOf always enters the id, so only a count above 1 means that something is enclosed.
        row.GetWidget<XViewBox>("vb")!.Object.SetActive(reward.Count > 1);
        row.GetWidget<SpriteWidget>("envelope")!.Object.SetActive(reward.Count <= 1);
        if (reward.Count > 1) ShowFirstGift(row.GetWidget<XViewBox>("vb")!, reward);
        row.IsSelected = mail == m_selectMail;
        row.Object.SetListener(() => Choose(mail));
    }

    private static void ShowFirstGift(XViewBox box, JsonTree reward)
    {
        ID_Count first = RewardList.Of(reward)[0];
        // An id without an ItemRow is shown as an amount, with an icon from Goods.
        if (ConfigManager.tables.Row<ItemRow>(first.id) is not null) box.SetItem(first.id);
        else box.SetReward(JsonTree.Create(first.id, first.count, "icon", Goods.IconOf(first.id)));
        box.showTip = false;
    }

    private void Choose(MailRecord mail)
    {
        m_selectMail = mail;
        // Virtual cells have no row to mark; FillRow compares with m_selectMail when it fills one.
        foreach ((int index, XVirtualList.VirtualElement cell) in xWidget<XVirtualList>("mail_list")!.VES.Index())
            if (!cell.IsVirtual()) cell.real_element!.GetComponent<Widget>()!.IsSelected = ReferenceEquals(m_shown[index], mail.Tree);
        UpdateMail(mail);
    }

    private void UpdateMail(MailRecord mail)
    {
        xLabel("title_text")!.SetTextKey(mail.Title);
        xLabel("senderName")!.SetTextKey(mail.SenderName);
        xLabel("text_text")!.Text = Letters.TextOf(mail);
        m_mailReward = Letters.RewardOf(mail);
        Letters.ShowGifts(this, mail, m_mailReward);
        xButton("take").SetListener(() => m_mailCtrl.TakeMail(mail, m_mailReward, GoOn));
    }

    private void GoOn()
    {
        // An empty list with a higher count, say 0 letters and 2 counted, keeps the box open for
        // FetchNews.
        if (m_mailCtrl.mailList.Count == 0 && !IsBehind)
        {
            CloseUI();
            return;
        }
        if (!IsActive()) return;
        UpdateUI();
        FetchNews();
    }
}
