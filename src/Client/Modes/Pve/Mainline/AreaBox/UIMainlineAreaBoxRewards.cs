/*
 * Lists the contents of one star box, with the items as single cells and money and diamonds as
 * amounts. Show packs the area, the box number and the missing stars into the event, and OnShow
 * reads the rewards from the area's table row under keys that end in the box number.
 */
namespace Dravo.Client;

/// <summary>What a star box of an area holds, piece by piece.</summary>
[Screen("MainlineAreaBoxRewardsUI")]
public sealed class UIMainlineAreaBoxRewards : XUI
{
    public UIMainlineAreaBoxRewards() => m_clickThrough = true;

    /// <param name="boxIdx">Counts from 1.</param>
    /// <param name="need_star">Stars that are missing; 0 when the box was opened.</param>
    public static void Show(string areaID, int boxIdx, int need_star) =>
        UIMgr.instance.ShowUI("MainlineAreaBoxRewardsUI", JsonTree.Create("id", areaID, "box_idx", boxIdx, "need_star", need_star));

    [Sample]
    private static void OpenSample() => Show("1", 1, 24);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // An unknown id gives an empty row instead of null, so the reads below need no check of
        // their own.
        MainlineAreaRow area = ConfigManager.tables.Row<MainlineAreaRow>(e.ps.GetString("id")) ?? new();
        string box = e.ps.GetString("box_idx");
        int missing = e.ps.GetInt("need_star");
        xLabel("Tip")!.Text = missing != 0
            ? Localization.Get("s_can_not_open_area_box", missing) : Localization.Get("s_area_box_had_opened");
        // The number is used as text to build the key: box 2 reads star_rewards_items_2.
        ShowItems(area.Tree.GetStringList("star_rewards_items_" + box));
        ShowAmount("Money", area.Tree.GetInt("star_rewards_money_" + box));
        ShowAmount("Diamond", area.Tree.GetInt("star_rewards_diamonds_" + box));
        ScrollView.At(xSubObject("Items"))?.ResetPosition();
    }

    private void ShowItems(List<string> rewards)
    {
        List<string> pieces = [];
        // Reads pairs of id and count and repeats the id: "a", "2", "b", "1" gives a, a, b. A
        // count that is no number ends the loop and drops all that follows; a last id without a
        // count is ignored, and a negative count adds nothing.
        for (int i = 0; i + 1 < rewards.Count && int.TryParse(rewards[i + 1], CultureInfo.InvariantCulture, out int count); i += 2)
            pieces.AddRange(Enumerable.Repeat(rewards[i], Math.Max(0, count)));
        xWidget<XList>("Items")!.Fill(pieces, static (cell, item) =>
        {
            XViewBox box = cell.Object.GetComponent<XViewBox>()!;
            box.showTip = false;
            box.SetItem(item);
        });
    }

    private void ShowAmount(string name, int amount)
    {
        SceneObject shown = xSubObject(name)!;
        // Amounts below 1 hide the whole entry, and its label is then left untouched.
        shown.SetActive(amount >= 1);
        if (amount >= 1) shown.GetComponentInChildren<Label>()!.Text = WidgetEx.Times(amount);
    }
}
