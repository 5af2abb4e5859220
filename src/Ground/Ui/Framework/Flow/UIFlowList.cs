/*
 * Turns rewards or property changes into entries, queues them as one message and shows them
 * together as a column. The static FlowGetRewards and FlowNcpChangeList build the entries, and
 * Queue adds the message to the list shared with the base class and opens the screen, whose OnShow
 * drains it. AddFlow then creates the widgets and gives each a tween that fades it in and then
 * out. Columns can overlap in time, so older ones are pushed up to make room.
 */
namespace Dravo.Client;

/// <summary>Shows a whole set of rewards at once, as a column that fades in, stays and fades out.</summary>
[Screen("FlowListUI")]
public sealed class UIFlowList : UIFlowTip
{
    /// <summary>
    /// IsForThis and the base class divide the messages of the shared list; this key holds a list's
    /// entries.
    /// </summary>
    internal const string Entries = "ItemList";

    private const int TopDepth = 9999;
    private const float FirstPosition = 50;

    /// <param name="item_list">Id, count, id, count, …</param>
    public static void FlowGetRewards(List<string> item_list, string template, float time) => Guard.Run(() =>
    {
        List<JsonTree> entries = new List<JsonTree>();
        // Reads in pairs and ignores a last id without a count: "a", "2", "b" gives one entry, for
        // "a".
        for (int i = 0; i + 1 < item_list.Count; i += 2)
            entries.Add(GetItemByIDcount(template, item_list[i], int.Parse(item_list[i + 1], CultureInfo.InvariantCulture)));
        Queue(entries, time);
    });

    public static void FlowGetRewards(JsonTree rewards, string template, float time, Action? cb)
    {
        // Set before the message is queued, because Queue opens the screen that drains the list.
        s_cb = cb;
        FlowGetRewards(rewards.GetStringList("item_list"), template, time);
    }

    public static void FlowGetRewards(List<ID_Count>? list, string template, float time, Action? cb)
    {
        if (list is { Count: > 0 }) FlowGetRewards(list.ConvertAll(item => GetItemByIDcount(template, item.id, item.count)), template, time, cb);
    }

    public static void FlowGetRewards(List<JsonTree>? list, string template, float time, Action? cb) => Guard.Run(() =>
    {
        // Nothing to show leaves s_cb as it was, so cb isn't registered either.
        if (list is not { Count: > 0 }) return;
        s_cb = cb;
        // An entry that brings its own template keeps it; the parameter fills the gaps. The
        // caller's entries are changed in place.
        foreach (JsonTree entry in list)
            if (!entry.HaveProperty("template")) entry.SetString("template", template);
        Queue(list, time);
    });

    public static void FlowNcpChangeList(JsonTree? ncp, string template, float time, Action? cb) => Guard.Run(() =>
    {
        if (JsonTree.IsNullOrEmpty(ncp)) return;
        s_cb = cb;
        Queue([.. ncp.GetKeysArray().Select(name =>
        {
            float value = ncp.GetFloat(name);
            // Zero and gains get a plus sign in front; for losses nothing is added to the
            // formatted value.
            string text = Localization.Get(name) + (value >= 0 ? " +" : "") + PropertyFormatMgr.FormatPropValue(name, value);
            return JsonTree.Create("tip", text, "template", template);
        })], time);
    });

    public static JsonTree GetItemByIDcount(string template, string id, int count) =>
        JsonTree.Create("item", ItemOf(id, count), "template", template);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_autoBringFront = false;
        UIMgr.SetDepth(Object, TopDepth);
        DrainMessages();
    }

    /// <summary>
    /// The exact opposite of the base's answer, so that each message in the shared list belongs to
    /// one of the two.
    /// </summary>
    protected override bool IsForThis(JsonTree msg) => !base.IsForThis(msg);

    /// <summary>Lists don't wait for each other.</summary>
    public override void AddFlow(JsonTree msg)
    {
        // Stored before StartFlowList, which computes both fade durations from it.
        m_flowTime = Positive(msg, "flow_time", FLOW_TIME);
        StartFlowList(msg);
        m_lastFlowTime = Now;
    }

    private static void Queue(List<JsonTree> entries, float time)
    {
        s_msgList.Add(JsonTree.Create(Entries, entries, "flow_time", time));
        UIMgr.instance.ShowUI("FlowListUI");
    }

    private void StartFlowList(JsonTree msg)
    {
        // The two fades share the flow time: of 2 seconds, 1.2 go to appearing and 0.8 to
        // vanishing.
        JsonTree appear = JsonTree.Create("type", "alpha", "duration", m_flowTime * 0.6f, "method", "EaseIn", "alpha", 1f);
        JsonTree vanish = JsonTree.Create("type", "alpha", "duration", m_flowTime * 0.4f, "method", "EaseIn");
        Action? cb = msg.GetObject("cb") as Action;
        foreach (SceneObject widget in CreateGoList(msg.GetSubJsonTreeList(Entries)))
        {
            UITweenMonitor monitor = new UITweenMonitor();
            m_flowList.Add(monitor);
            // The second tween starts from the first one's end callback, and EndFlow from the
            // second's, so each widget goes through its own sequence.
            monitor.Start(widget, appear, () => monitor.Start(widget, vanish, () => EndFlow(monitor, widget, cb)));
        }
    }

    /// <summary>A column around the middle of the screen, the first entry at its foot.</summary>
    private List<SceneObject> CreateGoList(List<JsonTree> entries)
    {
        List<SceneObject> widgets = new List<SceneObject>();
        float y = FirstPosition;
        foreach (JsonTree entry in entries)
        {
            if (CreateWidget(Object, entry) is not { } widget)
            {
                Log.Error($"there is no tip '{entry.GetString("template")}'");
                // Skipped before y grows, so an unknown template leaves no gap in the column.
                continue;
            }
            widget.LocalPosition = new Vector3(0, y, 0);
            y += widget.GetComponent<Widget>()!.Height;
            widgets.Add(widget);
        }
        // Heights of 40 and 60 place the entries at 50 and 90 and leave y at 150; lowering by 75
        // puts them at -25 and 15.
        foreach (SceneObject widget in widgets) widget.LocalPosition -= new Vector3(0, y / 2, 0);
        // Runs before StartFlowList adds the new monitors to m_flowList, so only older columns
        // move.
        MakeRoom(y / 2);
        return widgets;
    }

    /// <summary>Whoever opens one box after the other can still read what was in the first.</summary>
    private void MakeRoom(float height)
    {
        // Min throws on an empty list of numbers.
        if (m_flowList.Count == 0) return;
        // The distance that lifts the lowest older entry to the given height: from -25 to 75 is
        // 100, and all move by the same amount, which keeps their spacing.
        float way = height - m_flowList.Min(static flow => flow.sceneObject!.LocalPosition.Y);
        foreach (UITweenMonitor flow in m_flowList) flow.sceneObject!.LocalPosition += new Vector3(0, way, 0);
    }
}
