/*
 * Shows the items that the draws of a festival can bring, one grade for each tab. OnShow stores
 * the festival and chooses the first tab; the tab's name is the grade that UpdateCultureCategory
 * asks the activity controller for. The reply fills the list through UpdatePondList, and m_shown
 * remembers what is on view so that it is not asked for twice.
 */
namespace Dravo.Client;

/// <summary>What the draws of a festival can bring.</summary>
[Screen("PondUI")]
public sealed class UIPond : XUI
{
    private const string Culture = "culture";

    private UIToggleEx m_cultureToggle = null!;

    /// <summary>Festival and kind of the things that are shown.</summary>
    private (string Activity, string Grade) m_shown;
    private string m_type = "", m_activityId = "";

    public UIPond() => uiType = UI_TYPE.POP;

    protected override bool HasSubject => RunningActivity.IsOn(m_activityId);

    public static void ShowCulture(string activityId) => UIMgr.instance.ShowUI("PondUI", JsonTree.Create("type", Culture, "activityId", activityId));

    public override void OnStart()
    {
        base.OnStart();
        m_cultureToggle = xWidget<UIToggleEx>("CultureCategory")!;
        m_cultureToggle.SetListener(() => UpdateCultureCategory(m_cultureToggle.currentTab!.Name));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_type, m_activityId) = (e.ps.GetString("type"), e.ps.GetString("activityId"));
        if (m_type == Culture) m_cultureToggle.SetTab("1", true);
    }

    private void UpdateCultureCategory(string grade)
    {
        if (m_shown == (m_activityId, grade)) return;
        // Kept in a local so that the reply can tell whether the screen has been opened for
        // another festival since.
        string activity = m_activityId;
        xWidget<XList>("list")!.Clear();
        // Forgotten until a reply has filled the list, so that a tab whose reply was dropped can
        // be asked for again.
        m_shown = default;
        GlobalManager.main_actor!.GetActivityController()!.GetActLotteryRewardPond(activity, grade, reply =>
        {
            // Another tab may have been chosen meanwhile.
            if (activity != m_activityId || grade != m_cultureToggle.currentTab?.Name) return;
            UpdatePondList(reply.GetStringList("pond"));
            m_shown = (activity, grade);
        });
    }

    private void UpdatePondList(List<string> pond)
    {
        // The culture pond comes in groups of three with the item id first: of six entries, those
        // at 0 and 3 are kept.
        IEnumerable<string> items = m_type == Culture ? pond.Where(static (_, i) => i % 3 == 0) : pond;
        xWidget<XList>("list")!.Fill([.. items.Distinct().OrderByDescending(Rank)], static (cell, id) => cell.Object.GetComponent<XViewBox>()!.SetItem(id));
    }

    private static int Rank(string id)
    {
        ItemRow row = ConfigManager.tables.Row<ItemRow>(id) ?? new();
        // Quality decides first and the diamond price only among equals, and only for items with a
        // HeroId: quality 3 at price 500 gives 3000500. This order holds while prices stay below a
        // million.
        return row.Quality * 1_000_000 + (row.HeroId.Length > 0 ? row.BuyPriceDiamond : 0);
    }
}
