/*
 * Lets the player tick kinds of places, pick a band of levels and ask the CastleController for
 * matches, then lists what was found with owner, level, health and goods. OnStart wires the
 * controls and restores the ticks from the device store; OnShow settles the band and draws the
 * list that the controller holds already. Choose keeps all_search, the check boxes and the stored
 * setting in step, and Search sends all_search with m_level. A click on a row goes through
 * ShowCastleUI to the screen of that place.
 */
namespace Dravo.Client;

/// <summary>Looks for fields, caves and castles of some levels. Each search of a day costs more than the last.</summary>
[Screen("SearchUI")]
public sealed class UISearch : XUI
{
    private const int Band = 10;
    private const int HighestBand = 120;

    private static readonly string[] s_goods = ["water", "crystal", "wood", "money", "union_score", "w_boss_score"];

    private List<string> all_search = [];
    private List<JsonTree> m_found = [];
    private int m_level;
    private string m_uid = "";
    private SceneObject switch_area = null!;
    private CastleController m_castleCtrl = null!;

    public UISearch()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    /// <summary>
    /// The uid in front keeps the settings of players on one device apart, so m_uid has to be set
    /// before the store is read or written.
    /// </summary>
    private string SettingKey => m_uid + "search_setting";

    /// <summary>
    /// The name of a box doubles as the type that SearchCastle gets. The query is lazy and looks at
    /// switch_area anew on each use.
    /// </summary>
    private IEnumerable<SceneObject> Boxes => switch_area.Children.Where(static box => box.GetComponent<XCheckBox>() is not null);

    public static void Show() => UIMgr.instance.ShowUI("SearchUI", new JsonTree());

    [Sample]
    private static void OpenSample()
    {
        int band = GlobalManager.main_actor!.GetMainActorController()!.level / Band * Band;
        // The search goes first and the screen opens from its reply, because OnStart and OnShow
        // draw from SearchList.
        if (Roads.IsClosed("WorldMapUI")) Show();
        else GlobalManager.main_actor!.GetCastleController()!.SearchCastle(["wood", "crystal", "money", "cave", "player"], band, static _ => Show());
    }

    /// <summary>The screen of a place, whatever it is.</summary>
    public static void ShowCastleUI(JsonTree castle_info) => MapPlace.Of((CASTLE_TYPE)castle_info.GetInt("castle_type"))?.Open(castle_info.GetString("uid"));

    public static string GetCastleIconName(JsonTree castle_info) => CastleIcons.Of(castle_info);

    public override void OnStart()
    {
        base.OnStart();
        m_castleCtrl = GlobalManager.main_actor!.GetCastleController()!;
        m_uid = GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        // Boxes needs this object and SettingKey needs m_uid, so both are set before the stored
        // ticks are read below.
        switch_area = xSubObject("switch_area")!;
        xButton("search_btn").SetListener(Search);
        // Repeated, since the price can change at midnight while nobody searches and nothing else
        // redraws it.
        Repeat(1, ShowPrice);
        // The lower end of a band stays within 10 and 120 here: at 10 this button changes nothing,
        // and at 120 the next one doesn't.
        xButton("summon_range_area/ReduceBtn").SetListener(() => SetBand(Math.Max(m_level - Band, Band)));
        xButton("summon_range_area/AddBtn").SetListener(() => SetBand(Math.Min(m_level + Band, HighestBand)));
        m_found = m_castleCtrl.SearchList;
        // Intersect keeps only stored names that still have a box and drops duplicates, so a type
        // that can't be unticked is never searched for.
        all_search = [.. World.Current.Device.Store.GetText(SettingKey).Split(',').Intersect(Boxes.Select(static box => box.Name))];
        foreach (SceneObject box in Boxes)
        {
            string type = box.Name;
            box.GetComponent<XCheckBox>()!.SetListener(isOn => Choose(type, isOn));
        }
        ShowChosen();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The last level ends the band below; nothing is to be found above it.
        int level = Math.Min(GlobalManager.main_actor!.GetPropController()!.GetInt("level"), ConfigManager.misc.ActorMaxLevel - 1);
        // Zero means that no band is set yet; one that was picked stays when the screen is shown
        // again. Level 47 gives 47 / 10 * 10 = 40, and anything from 130 up would be held at 120.
        if (m_level == 0) m_level = Math.Min(level / Band * Band, HighestBand);
        m_found = m_castleCtrl.SearchList;
        Redraw();
        ShowBand();
    }

    /// <summary>
    /// all_search holds a type once at most, so a single Remove is enough to untick it.
    /// </summary>
    private void Choose(string type, bool isOn)
    {
        if (!isOn) all_search.Remove(type);
        else if (!all_search.Contains(type)) all_search.Add(type);
        ShowChosen();
        // Written in the order of the boxes, whatever the order of the clicks.
        World.Current.Device.Store.SetText(SettingKey, string.Join(',', Boxes.Select(static box => box.Name).Where(all_search.Contains)));
        ShowBand();
    }

    private void ShowChosen()
    {
        foreach (SceneObject box in Boxes) box.GetComponent<XCheckBox>()!.SetCheck(all_search.Contains(box.Name), false);
    }

    private void SetBand(int level)
    {
        m_level = level;
        ShowBand();
    }

    private void ShowBand() => xLabel("range_level")!.Text = $"{m_level} - {Marching.LastOfBand(m_level)}";

    private void Search()
    {
        if (all_search.Count == 0) UIMgr.instance.ShowMessage("s_select_one");
        else m_castleCtrl.SearchCastle(all_search, m_level, WhileShown<JsonTree>(_ =>
        {
            // The reply itself is ignored; the controller's list is the one source for this
            // screen, here as in OnShow.
            m_found = m_castleCtrl.SearchList;
            Redraw();
            if (m_found.Count == 0) UIMgr.instance.ShowMessage("s_search_no_find");
        }));
    }

    /// <summary>Searches are counted by the date, so midnight makes them cheap again.</summary>
    private void ShowPrice()
    {
        xSubObject("NeedMoney")!.GetWidget<Label>("count")!.SetPrice("money", m_castleCtrl.searchNeedMoney);
        xLabel("times")!.SetInt(m_castleCtrl.searchCount);
    }

    private void Redraw()
    {
        ShowPrice();
        SceneObject results = xSubObject("switch")!;
        // Switched on for the filling and hidden afterwards if the list is empty, so that either
        // the results or nothing_yet remains.
        results.SetActive(true);
        XList list = xWidget<XList>("list")!;
        list.ResetScroll();
        list.Fill(m_found, ShowPlace);
        results.SetActive(m_found.Count > 0);
        xSubObject("nothing_yet")!.SetActive(m_found.Count == 0);
    }

    private void ShowPlace(Widget row, JsonTree castle)
    {
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(GetCastleIconName(castle));
        string owner = castle.GetString("owner_name");
        // The name decides whether there is an owner at all; only then does the uid tell the
        // player's own places from those of others.
        row.GetWidget<Label>("state")!.Text = owner.Length == 0 ? " "
            : castle.GetString("owner_uid") == m_uid ? Localization.Get("s_guard_my_uid")
            : Localization.Get("s_guard_owner_name", owner);
        row.GetWidget<Label>("level_lbl")!.Text = WidgetEx.Level(castle.GetInt("lvl"));
        Label name = row.GetWidget<Label>("name_lbl")!;
        name.Text = Localization.Get(castle.GetString("name"));
        name.TextColour = XColorTable.ItemQualityToColor(castle.GetInt("quality"));
        ShowHealth(row, castle.GetSubJsonTree("hero_state"));
        row.GetWidget<XRewardRow>("layout")!.SetRewards(Goods(castle));
        row.GetWidget<Button>("see")!.SetListener(() => ShowCastleUI(castle));
    }

    private static void ShowHealth(Widget row, JsonTree? states)
    {
        SceneObject bar = row.Object.FindSubObjectRecursive("hp_progress")!;
        bar.SetActive(!JsonTree.IsNullOrEmpty(states));
        // Average throws when it has nothing to count, so a place without hero states must leave
        // here.
        if (!bar.ActiveSelf) return;
        // A hero without hp_percent counts as unhurt: 0.5 and a missing value make 0.75.
        float mean = states!.Values.OfType<JsonTree>().Average(static state => state.GetFloat("hp_percent", 1));
        if (mean > 0) bar.GetComponent<Slider>()!.Value = mean;
    }

    /// <summary>
    /// Goods come first, in the order of s_goods and only above zero, then the items. With wood
    /// 1200 and water 0, only wood gets an entry.
    /// </summary>
    private static List<ID_Count> Goods(JsonTree castle) =>
    [
        .. s_goods.Where(good => castle.GetInt(good) > 0).Select(good => new ID_Count(good, castle.GetInt(good))),
        .. JsonTree.ToID_CountArray(castle.GetSubJsonTree("items") ?? JsonTree.Empty),
    ];
}
