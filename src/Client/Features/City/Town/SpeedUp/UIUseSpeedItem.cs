/*
 * Lets the player pick how many of one item to spend on a running job and previews the time this
 * wins. OnShow sets the target, the item and its minutes before UpdateUI fills the picker; Choose
 * then keeps the picked number in count, which Use sends. After a success the screen behind is
 * refreshed and this one closes.
 */
namespace Dravo.Client;

/// <summary>How many of one kind of helper to use at once.</summary>
[Screen("UseSpeedItemUI")]
public sealed class UIUseSpeedItem : XUI
{
    private string m_itemId = "";
    private int m_mins;
    private int count;
    private int sec;
    private SpeedUpTarget m_target = null!;

    public static void ShowUpgradeBuild(int buildIndex, string itemId) => UIMgr.instance.ShowUI("UseSpeedItemUI",
        JsonTree.Create("buildIndex", buildIndex, "type", TownController.GetSpeedTypeByBuildIndex(buildIndex), "itemId", itemId));

    public static void ShowUpgradeTech(string techId, string itemId) => UIMgr.instance.ShowUI("UseSpeedItemUI",
        JsonTree.Create("tech", techId, "type", (int)SPEED_UP_TYPE.BATTLE_SKILL_STUDY_UPGRADE, "itemId", itemId));

    [Sample]
    private static void OpenSample() => ShowUpgradeBuild((int)BUILD_TYPE.STORE, "5050");

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn").SetListener(Use);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_target = new SpeedUpTarget(e.ps);
        m_itemId = e.ps.GetString("itemId");
        m_mins = ConfigManager.tables.Row<ItemRow>(m_itemId)?.AccelerateMins ?? 0;
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        int held = GlobalManager.main_actor!.GetItemController()!.GetItemCount(m_itemId);
        sec = XDateEx.SecondsTo(m_target.End);
        xLabel("name")!.SetTextKey(m_target.Name);
        xWidget<SpriteWidget>("icon")!.SetSpriteName(m_target.Icon);
        // A job whose time is over still gets one second, so the countdown can run out and ask for
        // the finish.
        int remaining = Math.Max(1, sec);
        xWidget<XCountDownSlideBar>("p")!.StartCountDown(remaining, (int)(m_target.End - m_target.Start).TotalSeconds, false);
        xWidget<XCountdown>("cd")!.StartCountdown(remaining, () => m_target.CheckFinish(CloseUI));
        xWidget<XViewBox>("vb")!.SetItem(m_itemId, held);
        XSelectNumWidget picker = xWidget<XSelectNumWidget>("progress")!;
        // The choice runs from 0 to what the player holds and starts at 1, or at 0 when he has
        // none.
        picker.SetSelectNumWidget(0, held, Math.Min(1, held), 1, _ => Choose(picker.GetNum()));
        Choose(picker.GetNum());
    }

    private void Choose(int chosen)
    {
        count = chosen;
        int won = count * m_mins * 60;
        xLabel("get_time")!.Text = XCountdown.FormatTimeString(won);
        // 3 items of 5 minutes win 900 seconds; with 3600 left the bar stands at 0.25. The cast
        // keeps the fraction, the cap stops at a full bar, and a job with no time left counts as
        // full.
        xWidget<Slider>("itemTime")!.Value = sec > 0 ? Math.Min(1, won / (float)sec) : 1;
    }

    private void Use()
    {
        if (count == 0)
        {
            UIMgr.instance.ShowMessage(Localization.Get("s_number_ cannot", count));
            return;
        }
        m_target.UseItems(m_itemId, count, () =>
        {
            UIMgr.instance.OnEvent("AccelerateMoreUI", "UpdateUI", null);
            UIMgr.instance.ShowMessage(m_target.Thanks);
            CloseUI();
        });
    }
}
