/*
 * Makes up each page of the ranking from its number, without a request. The pager and the tabs
 * both lead to Load, which rewrites the same ten rows.
 */
namespace Dravo.Client;

/// <summary>To copy for a ranking, which comes page by page from the server.</summary>
[Screen("SampleRankingUI")]
public sealed class UISampleRanking : XUI
{
    private const int RowsOfPage = 10;
    private const int OwnPlace = 4;

    public override void OnStart()
    {
        base.OnStart();
        xWidget<XPager>("pages")!.SetListener(Load);
        // Load is reached only through listeners, so they are set before SetTab picks the first
        // tab.
        xWidget<UIToggleEx>("kinds")!.SetListener(() => Load(1)).SetTab("power", true);
        xLabel("own_place")!.Text = Localization.Get("s_ranking_own", OwnPlace);
    }

    private void Load(int page)
    {
        xWidget<XPager>("pages")!.SetPages(page, 5);
        XList list = xWidget<XList>("players")!;
        list.Resize(RowsOfPage);
        for (int i = 0; i < RowsOfPage; i++)
        {
            // Places count from 1 across pages: page 2 holds 11 to 20.
            int place = (page - 1) * RowsOfPage + i + 1;
            list[i].Object.GetComponent<XRankRow>()!.SetPlayer(place, PlayerAt(place), WidgetEx.Digits(480_000 / (place + 9)));
        }
        list.ResetScroll();
    }

    /// <summary>
    /// Nobility falls by one every two places and stops at 0 from place 18 on; head ids repeat
    /// after 16 places.
    /// </summary>
    private static JsonTree PlayerAt(int place) => JsonTree.Create(
        "uid", place == OwnPlace ? GlobalManager.main_actor?.GetPropController()?.GetString("uid") : "", "name", SamplePlayer.NameOf(place + 7),
        "nobility", Math.Max(0, 9 - place / 2), "head_id", $"{100 + place % 16}");
}
