namespace Dravo.Client;

/// <summary>Coins, yawns and keepsakes on a screen that has "money", "b_score" and a list "items".</summary>
internal static class MarchRewards
{
    public static void Show(XUI screen, JsonTree rewards)
    {
        string times = " X " + (1 + rewards.GetFloat("nightmare_money_add_factor")).ToString(LocalizationMgr.Habits);
        screen.xLabel("money")!.Text = WidgetEx.Digits(rewards.GetInt("base_money")) + times;
        screen.xLabel("b_score")!.Text = WidgetEx.Digits(rewards.GetInt("base_b_score")) + times;
        // One box for each piece.
        List<string> pieces = [.. JsonTree.ToID_CountArray(rewards.GetSubJsonTree("drop_items") ?? JsonTree.Empty)
            .SelectMany(static item => Enumerable.Repeat(item.id, Math.Max(0, item.count)))];
        screen.xWidget<XList>("items")!.Fill(pieces, static (row, id) => row.Object.GetComponentInChildren<XViewBox>()!.SetItem(id, 1));
    }
}
