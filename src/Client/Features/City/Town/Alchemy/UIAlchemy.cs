/*
 * Draws each kettle from the slot record that AlchemyController reads out of the player's
 * properties, and turns clicks into choosing an ingredient or taking the finished box. OnStart
 * fetches the controllers that all drawing depends on. UpdateUI then draws both kettles anew on
 * each show, when a countdown ends, after a box is taken, and when UIAlchemyOpen sends "UpdateUI"
 * by name once a kettle is filled. The kettles' state is not kept here, so a redraw is enough to
 * catch up.
 */
namespace Dravo.Client;

/// <summary>The Alchemy Tower: two kettles that brew boxes out of odd things.</summary>
[Screen("AlchemyUI")]
public sealed class UIAlchemy : XUI
{
    private const int Kettles = 2;
    private const float TipTime = 1.5f;

    private AlchemyController m_alchemyCtrl = null!;
    private ItemController m_itemCtrl = null!;

    public UIAlchemy() => isNeedGoBack = true;

    public static void Show() => UIMgr.instance.ShowUI("AlchemyUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        m_alchemyCtrl = GlobalManager.main_actor!.GetAlchemyController()!;
        m_itemCtrl = GlobalManager.main_actor!.GetItemController()!;
        xButton("ruleBtn").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.ALCHEMY));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        for (int kettle = 1; kettle <= Kettles; kettle++) ShowKettle(xSubObject($"box{kettle}")!, kettle);
    }

    private void ShowKettle(SceneObject box, int kettle)
    {
        JsonTree? slot = m_alchemyCtrl.GetSlot(kettle);
        AlchemyRow? row = slot is null ? null : ConfigManager.tables.Row<AlchemyRow>(slot.GetString("box_id"));
        DateTime end = slot?.GetTime("cd") ?? default;
        // A known row means that something lies in the kettle, and the clock tells the rest:
        // empty, brewing and ready exclude each other. At the very second of the end it counts as
        // ready.
        bool isBrewing = row is not null && GlobalManager.serverUTCTime < end;
        bool isReady = row is not null && !isBrewing;
        box.GetWidget<SpriteWidget>("icon")!.SetSpriteName(isReady ? "alchemy_open" : isBrewing ? "alchemy_wait" : "alchemy_put");
        box.GetWidget<Label>("name")!.Text = row is null ? " " : Localization.Get(row.Name);
        foreach ((string part, bool isShown) in (ReadOnlySpan<(string, bool)>)
            [("Light", isReady), ("getBtn", isReady), ("btn", row is null), ("countdown", isBrewing), ("progress", isBrewing), ("putItem", isBrewing)])
            box.FindSubObjectRecursive(part)!.SetActive(isShown);
        box.GetWidget<TweenPosition>("icon")!.Enabled = isBrewing;
        box.GetWidget<Button>("btn")!.SetListener(() => Put(kettle));
        box.GetWidget<Button>("getBtn")!.SetListener(() => Take(kettle));
        if (isBrewing) ShowBrewing(box, row!, slot!.GetTime("cd_start_time"), end);
    }

    private void ShowBrewing(SceneObject box, AlchemyRow row, DateTime start, DateTime end)
    {
        box.GetWidget<XViewBox>("vb")!.SetItem(row.NeedItemId, 1);
        int left = XDateEx.SecondsTo(end);
        // The bar needs both the rest and the whole: a brew of 600 seconds with 150 left starts as
        // 150 of 600.
        box.GetWidget<XCountDownSlideBar>("progress")!.StartCountDown(left, (int)(end - start).TotalSeconds, false);
        // Time alone makes a box ready, so the end of the countdown only has to redraw; no request
        // is sent.
        box.GetWidget<XCountdown>("countdown")!.StartCountdown(end, UpdateUI);
    }

    private void Put(int kettle)
    {
        // The message doesn't end the method: the chooser opens even when the player holds nothing
        // that fits.
        if (!ConfigManager.tables.Rows<AlchemyRow>().Any(row => m_itemCtrl.GetItemCount(row.NeedItemId) > 0)) UIMgr.instance.ShowMessage("s_none_alchemy_need_item");
        // It tells what would do, and where that is found.
        UIAlchemyOpen.Show(kettle);
    }

    private void Take(int kettle) => m_alchemyCtrl.GetAlchemyBox(kettle, reward =>
    {
        UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", TipTime, null);
        UpdateUI();
    });
}
