/*
 * Shows a ranking of one hero's owners, best first as the server sends them. Ask fetches the list
 * and hands the reply to a callback such as Show, which opens the page with that reply as its
 * event data. OnShow stores the hero's id and the entries, and Draw writes one row for each.
 * Pressing a row opens UIHeroView with that player's hero.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list that tells who in all nations has raised a hero furthest.</summary>
[Screen("HeroRankUI")]
public sealed class UIHeroRank : XUI
{
    private int m_heroID;
    private List<JsonTree> m_rankList = [];

    public UIHeroRank() => m_mutexGroup = "Strengthen";

    public static void Ask(string hero_id, Action<JsonTree> show) =>
        Server.Ask("/rank/getRankList", JsonTree.Create("category", "world", "rank_type", "s_hero_cp", "sub_type", hero_id), reply =>
        {
            // OnShow reads hero_id from this same tree, so the id that was asked for is written
            // into the reply before it is passed on.
            reply.SetString("hero_id", hero_id);
            show(reply);
        });

    public static void Show(JsonTree ranks) => UIMgr.instance.ShowUI("HeroRankUI", ranks);

    [Sample]
    private static void OpenSample() => Ask("100", Show);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // This must be compared before m_heroID is overwritten. The same hero shown again keeps
        // the scroll position, and another one starts at the top.
        bool isOther = m_heroID != e.ps.GetInt("hero_id");
        m_heroID = e.ps.GetInt("hero_id");
        m_rankList = e.ps.GetSubJsonTreeList("rank");
        Draw();
        if (isOther) xWidget<XList>("hero_list")!.ResetScroll();
    }

    private void Draw()
    {
        ObjectRow? row = ConfigManager.tables.Row<ObjectRow>($"{m_heroID}");
        int place = 0;
        // The rank is only the position in the reply. An entry without a hero still uses up its
        // number, so the one after a gap in second place shows 3.
        xWidget<XList>("hero_list")!.Fill(m_rankList, (element, entry) => Fill(element, ++place, entry, row));
    }

    private static void Fill(Widget element, int place, JsonTree entry, ObjectRow? row)
    {
        if (entry.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        // All entries are copies of the one hero, so they share the table row that Draw looked up
        // once.
        hero.Tree.prototype = row;
        hero.Tree.SetString("cp", entry.GetString("cp"));
        hero.Tree.SetString("ride", entry.GetString("ride"));
        element.GetWidget<XRankNo>("rankNo")!.SetNo(place);
        XViewBox box = element.GetWidget<XViewBox>("vb")!;
        box.showTip = false;
        box.SetHero(hero);
        element.GetWidget<Label>("name")!.SetActorName(entry.GetString("name"));
        element.GetWidget<Label>("nation_name")!.Text = NationMgr.instance.GetNationName(entry.GetString("nation_id"));
        element.GetWidget<Label>("power")!.SetInt(entry.GetInt("cp"));
        element.IsSelected = entry.GetString("uid") == GlobalManager.main_actor?.GetPropController()?.GetString("uid");
        element.Object.SetListener(() => UIHeroView.Show(element.Object, hero));
    }
}
