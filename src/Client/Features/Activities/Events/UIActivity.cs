using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>All that is on, and what it brings.</summary>
[Screen("ActivityUI")]
public sealed partial class UIActivity : XUI
{
    private const string GiftCode = "9";

    private List<JsonTree> m_actList = [];
    private JsonTree? m_selected;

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
        m_actList = GlobalManager.main_actor!.GetActivityController()!.GetSortedActivityList()
            .FindAll(static record => !record.GetBool("hide_on_ui") && ActivityController.IsOpen(record));
        string wanted = e.ps?.GetString("actId") ?? "";
        m_selected = m_actList.Find(record => record.GetString("id") == wanted) ?? m_actList.FirstOrDefault();
        if (m_selected is not null) View(m_selected);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        xWidget<XList>("activity_list")!.Fill(m_actList, FillEntry);
        xSubObject("content_area")!.SetActive(m_selected is not null);
        if (m_selected is not null) ShowContent(m_selected);
    }

    private void FillEntry(Widget entry, JsonTree record)
    {
        entry.Object.Name = record.GetString("id");
        entry.GetWidget<Label>("name")!.SetTextKey(record.GetString("name"));
        entry.Object.ShowGuidePoint(!record.GetBool("viewed"));
        entry.IsSelected = ReferenceEquals(record, m_selected);
        entry.Object.SetListener(() => Choose(record));
    }

    private void Choose(JsonTree record)
    {
        m_selected = record;
        View(record);
        UpdateUI();
        ScrollView.At(xSubObject("desc_panel"))?.ResetPosition();
        if (record.GetString("type") == GiftCode) UIMgr.instance.ShowUI("RedeemUI");
    }

    private static void View(JsonTree record)
    {
        if (record.GetBool("viewed")) return;
        record.SetBool("viewed", true);
        Server.Ask("/activity/viewActivity", JsonTree.Create("activity_id", record.GetString("id")), static () => { }, options: AskOptions.Silent); // its answer puts out the light
    }

    private void ShowContent(JsonTree record)
    {
        xLabel("title_text")!.SetTextKey(record.GetString("name"));
        xLabel("desc")!.SetTextKey(record.GetString("desc"));
        xLabel("time_desc")!.Text = RunningActivity.PeriodOf(record);
        bool hasEnd = !RunningActivity.IsLasting(record) && record.GetString("status") == "running";
        xSubObject("rest")!.SetActive(hasEnd);
        if (hasEnd) xWidget<XCountdown>("countdown")!.StartCountdown((int)(record.GetTime("end_time") - GlobalManager.serverUTCTime).TotalSeconds, XCountdown.MODE.D_H_M_S);
        string model = record.GetString("model_preview");
        xSubObject("model")!.SetActive(model.Length > 0);
        if (model.Length > 0) xWidget<XModelPreviewer>("model")!.PreviewModel(model, 1, "");
        UpdateRewardInfo(record);
        ShowFund(record.GetInt("type") == (int)ACTIVITY_TYPE.OPEN_SERVER_FUND);
    }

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
