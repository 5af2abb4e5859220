/*
 * Lists regions with their ping and lets the player pick one. Show passes the list and a callback;
 * OnShow preselects the region whose name was stored last, and Select stores a new choice and
 * redraws the list. The select button invokes the callback only once a region is chosen. The
 * callback takes no argument, so the caller reads the static selected property, as UserPlatformMgr
 * does.
 */
namespace Dravo.Client;

/// <summary>The choice of a region, with how fast each one answers.</summary>
[Screen("RegionSelectUI")]
public sealed class UIRegionSelect : XUI
{
    private const string StoreKey = "cur_region_server";

    private List<JsonTree> m_region_list = [];
    private Action? m_cb;

    /// <summary>The chosen region; none until the player has chosen.</summary>
    public static JsonTree? selected { get; private set; }

    public static void Show(List<JsonTree> region_list, Action cb) =>
        UIMgr.instance.ShowUI("RegionSelectUI", JsonTree.Create("region_list", region_list, "cb", cb));

    [Sample]
    private static void OpenSample() => Show(
        [
            JsonTree.Create("name", "Thimblemark", "ping_val", 48),
            JsonTree.Create("name", "Amberwood", "ping_val", 2400),
            JsonTree.Create("name", "Ninepenny", "ping_val", -1),
        ], static () => { });

    public override void OnStart()
    {
        base.OnStart();
        xButton("select").SetListener(() =>
        {
            if (selected is null) UIMgr.instance.ShowMessage("s_select_region_first");
            else m_cb?.Invoke();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_region_list = e.ps.GetSubJsonTreeList("region_list");
        m_cb = e.ps.GetObject("cb") as Action;
        string last = World.Current.Device.Store.GetText(StoreKey);
        // Find yields null when no region bears the stored name, which also clears a selection
        // from an earlier showing; the button then asks for a choice.
        selected = m_region_list.Find(region => region.GetString("name") == last);
        Fill();
    }

    /// <summary>
    /// The arms are tried in order, so the last one covers 2000 to 4999: 48 is fast, 2400 normal,
    /// 5000 slow. A negative ping counts as slow, and Fill shows it as "---".
    /// </summary>
    internal static (string Text, string Colour, string Icon) Grade(int ping) => ping switch
    {
        < 0 or >= 5000 => ("s_ping_slow", "red", "icon_latency_3"),
        < 2000 => ("s_ping_fast", "green", "icon_latency_1"),
        _ => ("s_ping_normal", "yellow", "icon_latency_2"),
    };

    private void Fill() => xWidget<XList>("region_list")!.Fill(m_region_list, Fill);

    private void Fill(Widget element, JsonTree region)
    {
        int ping = region.GetInt("ping_val");
        (string text, string colour, string icon) = Grade(ping);
        element.GetWidget<Label>("name")!.SetTextKey(region.GetString("name"));
        element.GetWidget<Label>("ping_val")!.Text = ping < 0 ? "---" : $" {ping} ms";
        Label grade = element.GetWidget<Label>("ping_grade")!;
        grade.SetTextKey(text);
        grade.TextColour = XColorTable.NameToColor(colour);
        element.GetWidget<SpriteWidget>("icon_latency")!.SetSpriteName(icon);
        element.Object.FindSubObjectRecursive("selected")!.SetActive(region == selected);
        element.Object.SetListener(() => Select(region));
    }

    private void Select(JsonTree region)
    {
        selected = region;
        World.Current.Device.Store.SetText(StoreKey, region.GetString("name"));
        Fill();
    }
}
