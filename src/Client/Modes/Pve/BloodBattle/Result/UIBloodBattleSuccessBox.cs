namespace Dravo.Client;

/// <summary>A win of the march: the banner falls, then there is a box to open.</summary>
[Screen("BloodBattleSuccessBoxUI")]
public sealed class UIBloodBattleSuccessBox : XUI
{
    private JsonTree m_rewards = JsonTree.Empty;

    /// <summary>The chest opens wherever one clicks.</summary>
    public UIBloodBattleSuccessBox()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
    }

    /// <param name="ps">The server's reply with its "rewards".</param>
    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI("BloodBattleSuccessBoxUI", ps);

    [Sample]
    private static void OpenSample() => Show(UIBloodBattleSuccess.SampleRewards);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_rewards = e.ps;
        SceneObject box = xSubObject("Box")!;
        box.SetActive(false);
        UIMgr.StampEffect(xSubObject("Result")!, () =>
        {
            box.SetActive(true);
            box.SetListener(OpenBox);
        });
    }

    public override void OnClickScreen() => OpenBox();

    public void OpenBox()
    {
        CloseUI();
        UIMgr.instance.ShowUI("BloodBattleSuccessUI", m_rewards);
    }
}
