/*
 * Turns a level's weighted drop list into chances and shows them beside its items. Show passes the
 * level id to OnShow, which loads the row into m_level before anything else, since CountDraws,
 * GetItemDropRate and GetAndSortItems read that field. The rows of the list come from DropItemIds,
 * the chances from CommonDrop and HeroStone; ShowList joins the two by item id.
 */
namespace Dravo.Client;

/// <summary>What a level can leave behind, and how likely each thing is.</summary>
[Screen("ItemDropRateUI")]
public sealed class UIItemDropRate : XUI
{
    private string m_levelID = "";
    private LevelsRow m_level = new();

    public static void Show(string level_id) => UIMgr.instance.ShowUI("ItemDropRateUI", JsonTree.Create("level_id", level_id));

    [Sample]
    private static void OpenSample() => Show("1108");

    public override void OnStart()
    {
        base.OnStart();
        xButton("ok_btn").SetListener(CloseUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_levelID = e.ps.GetString("level_id");
        // An unknown level becomes an empty row, so the methods below need no null check.
        m_level = ConfigManager.tables.Row<LevelsRow>(m_levelID) ?? new();
        xLabel("draws")!.Text = Localization.Get("s_drop_draws", CountDraws());
        ShowList(GetItemDropRate());
        ScrollView.At(xSubObject("SubPanel"))?.ResetPosition();
    }

    /// <summary>On some days common levels leave more.</summary>
    private int CountDraws()
    {
        int draws = Math.Max(1, m_level.DropDraws);
        if (MainlineController.TypeOf(m_level) == MAINLINE_LEVEL_TYPE.Boss || GlobalManager.main_actor?.GetActivityController() is not { } activities) return draws;
        // Rounded up: 3 draws with a factor of 1.5 make 4.5 and are shown as 5.
        return (int)MathF.Ceiling(draws * activities.FactorOf(ACTIVITY_TYPE.MAINLINE_NOT_BOSS_LEVEL_DROP));
    }

    /// <summary>Chances from 0 to 1 by item.</summary>
    public JsonTree GetItemDropRate()
    {
        List<string> drops = m_level.CommonDrop;
        JsonTree weights = new JsonTree();
        float sum = 0;
        // Entries come in threes, with the item id first and its weight third. An incomplete group
        // at the end is skipped.
        for (int i = 0; i + 2 < drops.Count; i += 3)
        {
            float weight = MathF.Max(0, float.Parse(drops[i + 2], CultureInfo.InvariantCulture));
            weights.AddFloat(drops[i], weight);
            sum += weight;
        }
        // Weights of 1 and 3 become 0.25 and 0.75. With a sum of 0 there is nothing to divide by.
        // This has to come before the memory is set to 1, or that certain chance would be scaled
        // down too.
        if (sum > 0) weights.EachMulNumber(1 / sum);
        // The level's own memory comes with every win, besides what is drawn.
        if (m_level.HeroStone is { Length: > 0 } memory) weights.SetFloat(memory, 1);
        return weights;
    }

    /// <summary>Best first.</summary>
    public List<JsonTree> GetAndSortItems() =>
        [.. m_level.DropItemIds.Select(static id => ConfigManager.tables.Row<ItemRow>(id)).OfType<ItemRow>().OrderByDescending(static item => item.Quality)];

    public void ShowList(JsonTree chances)
    {
        xWidget<XList>("list")!.Fill(GetAndSortItems(), (row, item) =>
        {
            row.GetWidget<XViewBox>("view_box")!.SetItem(item);
            row.GetWidget<Label>("name")!.SetItemName(item);
            row.GetWidget<Label>("rate")!.Text = LocalizationMgr.Habits.Percent(chances.GetFloat(item.As<ItemRecord>().Id), "0.#");
        });
    }
}
