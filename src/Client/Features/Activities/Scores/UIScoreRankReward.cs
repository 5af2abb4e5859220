namespace Dravo.Client;

/// <summary>What each place of a contest brings.</summary>
[Screen("ScoreRankRewardUI")]
public sealed class UIScoreRankReward : XUI
{
    public UIScoreRankReward()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL;
    }

    /// <param name="ret">With "reward", groups of first and last place, a score and a key, and "mail_reward" by key.</param>
    public static void Show(JsonTree ret) =>
        UIMgr.instance.ShowUI("ScoreRankRewardUI", JsonTree.Create("mail_reward", ret.GetSubJsonTree("mail_reward"), "reward", ret.GetStringList("reward")));

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<ActivityRow>("walk")!);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI(e.ps.GetStringList("reward"), e.ps.GetSubJsonTree("mail_reward"));
    }

    private void UpdateUI(List<string> reward, JsonTree? mail_reward)
    {
        List<string[]> groups = [.. reward.Chunk(4).Where(static group => group.Length == 4)];
        xWidget<XList>("list")!.Fill(groups, (row, group) =>
        {
            Places.Show(row, group[0], group[1]);
            row.GetWidget<Label>("score")!.Text = group[2] == "0" ? "" : group[2];
            row.GetWidget<XRewardRow>("rewards")!.SetRewards(mail_reward?.GetSubJsonTree(group[3]));
        });
    }
}
