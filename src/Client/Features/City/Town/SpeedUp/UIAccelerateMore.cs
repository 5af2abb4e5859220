/*
 * Offers to shorten a running job by diamonds or by items. The static openers put the type into
 * the parameters, OnShow builds a SpeedUpTarget from them, and UpdateUI draws the job and the list
 * of items from that target. UpdateUI also serves as a message, so UIUseSpeedItem can have the
 * screen drawn again after it has used items. Paying ends in Finish, which closes the screen,
 * while using one item leads back to UpdateUI.
 */
namespace Dravo.Client;

/// <summary>The ways to have a building or a drill sooner: diamonds, or helpers from the bag.</summary>
[Screen("AccelerateMoreUI")]
public sealed class UIAccelerateMore : XUI
{
    /// <summary>
    /// Kept for "tech" and "buildIndex", which the screen for several items needs and the target
    /// doesn't hold.
    /// </summary>
    private JsonTree m_jt = JsonTree.Empty;
    private SpeedUpTarget m_target = null!;

    public static void ShowUpgradeBuild(int buildIndex) => UIMgr.instance.ShowUI("AccelerateMoreUI",
        JsonTree.Create("buildIndex", buildIndex, "type", TownController.GetSpeedTypeByBuildIndex(buildIndex)));

    public static void ShowUpgradeTech(string tech) => UIMgr.instance.ShowUI("AccelerateMoreUI",
        JsonTree.Create("tech", tech, "type", (int)SPEED_UP_TYPE.BATTLE_SKILL_STUDY_UPGRADE));

    [Sample]
    private static void OpenSample() => ShowUpgradeBuild((int)BUILD_TYPE.STORE);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_jt, m_target) = (e.ps, new SpeedUpTarget(e.ps));
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        // A job that is already over leaves nothing to shorten, so the screen closes and asks the
        // map and castle screens to update.
        if (!m_target.IsRunning)
        {
            CloseUI();
            UIMgr.instance.OnEvent("WorldMapUI", "UpdateAllMyRelation2", null);
            UIMgr.instance.OnEvent("PlayerCastleUI", "UpdateUI", null);
            return;
        }
        xLabel("name")!.SetTextKey(m_target.Name);
        xWidget<SpriteWidget>("icon")!.SetSpriteName(m_target.Icon);
        XTownJob job = xWidget<XTownJob>("job")!;
        job.Run(m_target.Start, m_target.End, m_target.PriceOf, () => m_target.CheckFinish(CloseUI));
        // The price is read at the press, not here, because the job refreshes it while the time
        // runs down. The free button pays 0 diamonds through the same request.
        job.SetButtons(() => AskToPay(job.price), () => m_target.Pay(0, Finish));
        List<ItemRow> helpers = [.. ConfigManager.tables.Rows<ItemRow>().Where(item => item.Type == 1 && item.SubType == m_target.ItemKind)];
        xWidget<XList>("list")!.Fill(helpers, ShowHelper);
    }

    private void ShowHelper(Widget row, ItemRow item)
    {
        string id = item.Id;
        int held = GlobalManager.main_actor!.GetItemController()!.GetItemCount(id);
        row.GetWidget<Label>("name")!.SetItemName(item);
        row.GetWidget<Label>("desc")!.SetTextKey(item.Desc);
        XViewBox box = row.GetWidget<XViewBox>("viewbox")!;
        box.SetItem(id, held);
        box.SetRbText(WidgetEx.Digits(held));
        (Button use, Button several) = (row.GetWidget<Button>("use")!, row.GetWidget<Button>("batchUse")!);
        use.IsInteractable = several.IsInteractable = held > 0;
        use.SetListener(() => m_target.UseItems(id, 1, () =>
        {
            UIMgr.instance.ShowMessage(m_target.Thanks);
            UpdateUI();
        }));
        several.SetListener(() =>
        {
            if (m_target.IsDrill) UIUseSpeedItem.ShowUpgradeTech(m_jt.GetString("tech"), id);
            else UIUseSpeedItem.ShowUpgradeBuild(m_jt.GetInt("buildIndex"), id);
        });
    }

    /// <summary>
    /// The sum is fixed when the question opens, so the request carries the one the player has read
    /// even if the price drops meanwhile.
    /// </summary>
    private void AskToPay(int diamonds) =>
        UIDiamondMessageBox.ShowOKCancelDiamondMessageBox(Localization.Get(m_target.Question, diamonds), () => m_target.Pay(diamonds, Finish), null, "");

    private void Finish()
    {
        UIMgr.instance.ShowMessage(m_target.Finished);
        CloseUI();
        if (m_target.IsDrill) UIMgr.instance.CloseUI("BattleSkillStudyUI");
    }
}
