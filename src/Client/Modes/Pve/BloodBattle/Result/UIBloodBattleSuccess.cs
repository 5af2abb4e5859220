namespace Dravo.Client;

/// <summary>What was in the box of a won battle of the march.</summary>
[Screen("BloodBattleSuccessUI")]
public sealed class UIBloodBattleSuccess : XUI
{
    public UIBloodBattleSuccess() => holdsNews = true;

    internal static JsonTree SampleRewards => JsonTree.Create("rewards", JsonTree.Create(
        "base_b_score", 24, "base_money", 480, "nightmare_money_add_factor", 0.5f, "drop_items", JsonTree.Create("5032", 1, "5033", 2)));

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("BloodBattleSuccessUI", SampleRewards);

    public override void OnStart()
    {
        base.OnStart();
        xButton("GoNext").SetListener(GoBack);
        xButton("close").SetListener(GoBack);
        xSubObject("CombatStat")!.SetListener(UICombatStat.Show);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        MarchRewards.Show(this, e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty);
        bool isNightmare = GlobalManager.main_actor?.GetBloodBattleController()?.isNightmare == true;
        xLabel("title")!.Text = Localization.Get("s_march_rewards") + (isNightmare ? $" ({Localization.Get("s_blood_battle_nightmare_title")})" : "");
        xSubObject("nothing")!.SetActive(xWidget<XList>("items")!.count == 0);
        xSubObject("CombatStat")!.SetActive(ConfigManager.misc.SupportCombatStat);
    }

    private void GoBack()
    {
        CloseUI();
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }
}
