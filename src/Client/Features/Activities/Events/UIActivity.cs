/*
 * Lists the activities that are open and not hidden, and shows the chosen one with its text,
 * period, countdown, model, rewards and fund button. ShowSub has the activity controller sync
 * first and opens the screen from the callback, so OnShow builds its list after the sync. OnShow
 * and OnNewDay both go through List, which rebuilds m_actList and picks m_selected; UpdateUI then
 * draws from these two fields. A click goes through Choose, which changes m_selected and draws
 * again.
 */
namespace Dravo.Client;

/// <summary>All that is on, and what it brings.</summary>
[Screen("ActivityUI")]
public sealed partial class UIActivity : XUI
{
    private const string GiftCode = "9";

    private List<JsonTree> m_actList = [];
    private ActivityRecord? m_selected;

    public UIActivity() => isNeedGoBack = true;

    [Road("ActivityUI")]
    [Sample]
    public static void Show() => ShowSub("");

    /// <summary>Opens the screen at one of them.</summary>
    public static void ShowSub(string actId) => GlobalManager.main_actor!.GetActivityController()!
        .SyncAllActivity(_ => UIMgr.instance.ShowUI("ActivityUI", JsonTree.Create("actId", actId)));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener("diamond", this, _ => { if (close && IsActive()) CloseUI(); });
        List(e.ps?.GetString("actId") ?? "");
    }

    public override void OnNewDay() => List(m_selected?.Id ?? "");

    private void List(string wanted)
    {
        m_actList = GlobalManager.main_actor!.GetActivityController()!.GetSortedActivityList()
            .FindAll(static record => !record.As<ActivityRecord>().HideOnUi && ActivityController.IsOpen(record));
        // An empty id, or one that has left the list, falls back to the first entry, so the
        // selection is null only when the list is empty.
        m_selected = m_actList.Find(record => record.As<ActivityRecord>().Id == wanted) ?? m_actList.FirstOrDefault();
        if (m_selected is not null) View(m_selected);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        xWidget<XList>("activity_list")!.Fill(m_actList, (entry, record) => FillEntry(entry, record));
        xSubObject("content_area")!.SetActive(m_selected is not null);
        if (m_selected is not null) ShowContent(m_selected);
    }

    private void FillEntry(Widget entry, ActivityRecord record)
    {
        entry.Object.Name = record.Id;
        entry.GetWidget<Label>("name")!.SetTextKey(record.Name);
        entry.Object.ShowGuidePoint(!record.Viewed);
        entry.IsSelected = record == m_selected;
        entry.Object.SetListener(() => Choose(record));
    }

    private void Choose(ActivityRecord record)
    {
        m_selected = record;
        View(record);
        UpdateUI();
        // Only a click sends the text back to its start; a redraw through UpdateUI alone leaves
        // the scroll position as it is.
        ScrollView.At(xSubObject("desc_panel"))?.ResetPosition();
        if (record.Tree.GetString("type") == GiftCode) UIMgr.instance.ShowUI("RedeemUI");
    }

    private static void View(ActivityRecord record)
    {
        if (record.Viewed) return;
        // Marked before the request goes out, so that the check above stops a second request for
        // this record and the UpdateUI that follows in List and Choose already draws the entry
        // without its guide point.
        record.Tree.SetBool("viewed", true);
        Server.Ask("/activity/viewActivity", JsonTree.Create("activity_id", record.Id), static () => { }, options: AskOptions.Silent); // its answer puts out the light
    }

    private void ShowContent(ActivityRecord record)
    {
        xLabel("title_text")!.SetTextKey(record.Name);
        xLabel("desc")!.SetTextKey(record.Desc);
        xLabel("time_desc")!.Text = RunningActivity.PeriodOf(record);
        // A lasting activity, or one whose status is not "running", gets no countdown and its rest
        // area is hidden.
        bool hasEnd = !RunningActivity.IsLasting(record) && record.Status == "running";
        xSubObject("rest")!.SetActive(hasEnd);
        if (hasEnd) RunningActivity.CountDown(this, record);
        string model = record.ModelPreview;
        xSubObject("model")!.SetActive(model.Length > 0);
        if (model.Length > 0) xWidget<XModelPreviewer>("model")!.PreviewModel(model, 1, "");
        UpdateRewardInfo(record);
        ShowFund(record.Type == (int)ACTIVITY_TYPE.OPEN_SERVER_FUND);
    }

    /// <summary>
    /// A fund_mail_time that is not empty counts as bought. The button shows only for the fund, and
    /// then only if it is bought or a price is known; once bought it stays in view but cannot be
    /// pressed.
    /// </summary>
    private void ShowFund(bool isFund)
    {
        Button buy = xButton("buy")!;
        string price = PayController.GetOpenServerFundPrice();
        bool isBought = GlobalManager.main_actor!.GetPropController()!.GetString("fund_mail_time").Length > 0;
        buy.Object.SetActive(isFund && (isBought || price.Length > 0));
        buy.SetTextKey(isBought ? "s_bought" : $"{price} {Localization.Get("s_buy")}");
        buy.IsInteractable = !isBought;
        buy.SetListener(() =>
        {
            CloseUI();
            PayController.RechargeOpenServerFund();
        });
    }
}
