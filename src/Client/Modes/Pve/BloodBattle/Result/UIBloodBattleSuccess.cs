using Dravo.Engine.Ui;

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
        JsonTree rewards = e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        float factor = 1 + rewards.GetFloat("nightmare_money_add_factor");
        string times = " X " + factor.ToString(CultureInfo.InvariantCulture);
        xLabel("money")!.Text = rewards.GetInt("base_money") + times;
        xLabel("b_score")!.Text = rewards.GetInt("base_b_score") + times;
        bool isNightmare = GlobalManager.main_actor?.GetBloodBattleController()?.isNightmare == true;
        xLabel("title")!.Text = Localization.Get("s_march_rewards") + (isNightmare ? $" ({Localization.Get("s_blood_battle_nightmare_title")})" : "");
        ShowItems(rewards.GetSubJsonTree("drop_items") ?? JsonTree.Empty);
        xSubObject("CombatStat")!.SetActive(ConfigManager.misc.GetBool("support_combat_stat", true));
    }

    /// <summary>One box for each piece.</summary>
    private void ShowItems(JsonTree drops)
    {
        List<string> pieces = [.. JsonTree.ToID_CountArray(drops).SelectMany(static item => Enumerable.Repeat(item.id, Math.Max(0, item.count)))];
        xWidget<XList>("items")!.Fill(pieces, static (row, id) => row.Object.GetComponentInChildren<XViewBox>()!.SetItem(id, 1));
        xSubObject("nothing")!.SetActive(pieces.Count == 0);
    }

    private void GoBack()
    {
        CloseUI();
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }
}
