/*
 * Turns each request for a tip into a message of alternating keys and values. Every public builder
 * ends in Queue, which puts the message into the shared s_msgList and then opens FlowTipUI; OnShow
 * takes it out, and StartFlow builds the widget that its template names. The template must
 * therefore be one that reads the keys its builder sends. FlowGetRewards also stores a callback in
 * s_cb, which EndFlow calls once no tip floats and s_msgList is empty.
 */
namespace Dravo.Client;

/// <summary>How others ask for tips.</summary>
public partial class UIFlowTip
{
    /// <summary>
    /// A flowDelay of zero or less counts as not given: AddFlow then takes FLOW_DELAY, 0.3 s.
    /// FlowProperty relies on this when it passes 0.
    /// </summary>
    public static void FlowTip(Vector3 pos, string tip, string template, string sound, float flowDelay) =>
        Queue("tip", tip, "pos", pos, "template", template, "sound", sound, "flow_delay", flowDelay);

    public static void FlowTip(Vector3 pos, string tip, float times, string template, string sound) =>
        Queue("tip", tip, "pos", pos, "template", template, "sound", sound, "flow_time", times);

    public static void FlowTip(Vector3 pos, string tip, float times, bool needTipColor, string template, string sound) =>
        Queue("tip", tip, "pos", pos, "template", template, "sound", sound, "flow_time", times, "needTipColor", needTipColor);

    public static void FlowItem(Vector3 pos, ItemRow item, string template, string sound) =>
        Queue("item", item, "pos", pos, "template", template, "sound", sound);

    public static void FlowItem(Vector3 pos, ItemRow item, float time, string template, string sound) =>
        Queue("item", item, "pos", pos, "template", template, "sound", sound, "flow_time", time);

    /// <summary>
    /// Goes with the template flow_power_tip, which puts the two values into separate labels.
    /// </summary>
    public static void FlowPowerTip(Vector3 pos, string oldPower, string newPower, string template, string sound) =>
        Queue("oldPower", oldPower, "newPower", newPower, "pos", pos, "template", template, "sound", sound);

    /// <summary>Nothing gained is no news.</summary>
    public static void FlowGetResourceTip(string type, Vector3 pos, int count, string template)
    {
        if (count != 0) Queue("count", count, "type", type, "pos", pos, "template", template);
    }

    public static void FlowGetResourceTip(string type, Vector3 pos, int count, float times, string template)
    {
        if (count != 0) Queue("count", count, "type", type, "pos", pos, "template", template, "flow_time", times);
    }

    /// <summary>A lucky purchase, which gave several times as much.</summary>
    public static void FlowGetResourceTip(string type, Vector3 pos, int count, int multi) =>
        Queue("count", count, "type", type, "pos", pos, "multi", multi, "template", "flow_resource_tip_critical");

    /// <summary>Everything in a reward: currencies, then items.</summary>
    public static void FlowGetRewards(Vector3 pos, JsonTree? rewards, string template, float time, Action? cb)
    {
        // One slot serves all callers: a new call replaces a callback that still waits.
        s_cb = cb;
        if (rewards is null) return;
        try
        {
            // A key with a resource icon counts as a currency. It gets a fixed template, since the
            // parameter is for the items.
            foreach (string type in rewards.GetKeysArray())
                if (type != "item_list" && UIMgr.GetResourceIcon(type).Length > 0)
                    FlowGetResourceTip(type, pos, rewards.GetInt(type), time, "flow_resource_tip");
            if (rewards.IsArray("item_list"))
            {
                List<string> items = rewards.GetStringList("item_list");
                // Ids and counts take turns: "a", "2", "b", "5" gives two of a and five of b. An
                // id at the end without a count is passed over.
                for (int i = 0; i + 1 < items.Count; i += 2) FlowItem(pos, ItemOf(items[i], items[i + 1]), time, template, "");
            }
            // In this form each key is an item's id and its value the count.
            JsonTree counts = rewards.GetSubJsonTree("item_list") ?? rewards.GetSubJsonTree("items") ?? JsonTree.Empty;
            foreach (string id in counts.GetKeysArray()) FlowItem(pos, ItemOf(id, counts.GetInt(id)), time, template, "");
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    public static void FlowGetRewards(Vector3 pos, List<ID_Count> itemIDCounts, string template, Action? cb)
    {
        // Flattened into the id, count, id, count order that the other overload reads.
        List<string> flat = [.. itemIDCounts.SelectMany(static item => (string[])[item.id, item.count.ToString(CultureInfo.InvariantCulture)])];
        FlowGetRewards(pos, JsonTree.Create("item_list", flat), template, FLOW_TIME, cb);
    }

    public static void FlowEquipNcpChange(JsonTree? ncp)
    {
        // Zero and gains get a plus; a loss gets just a space before its formatted value.
        foreach (string name in ncp?.GetKeysArray() ?? [])
            FlowProperty(Vector3.Zero, name, ncp!.GetFloat(name), ncp.GetFloat(name) >= 0 ? " +" : " ", "flow_tip", "sound/ui_soul_equip_prop_add");
    }

    public static void FlowAddProp(Vector3 pos, ItemRow item, string template, string sound)
    {
        JsonTree? ncp = item.NCp;
        foreach (string name in ncp?.GetKeysArray() ?? []) FlowProperty(pos, name, ncp!.GetFloat(name), " +", template, sound);
    }

    public static void FlowReduceProp(JsonTree? ncp)
    {
        // The minus is fixed and does not depend on the value's own sign.
        foreach (string name in ncp?.GetKeysArray() ?? []) FlowProperty(Vector3.Zero, name, ncp!.GetFloat(name), " -", "flow_tip", "");
    }

    protected static JsonTree ItemOf(string id, object count)
    {
        ItemRecord item = JsonTree.Create("id", id, "count", count);
        // The tree itself holds just id and count; the table row of that id is attached as its
        // prototype.
        item.Tree.prototype = ConfigManager.tables.Row<ItemRow>(id);
        return item;
    }

    private static void FlowProperty(Vector3 pos, string name, float value, string sign, string template, string sound) =>
        FlowTip(pos, Localization.Get(name) + sign + PropertyFormatMgr.FormatPropValue(name, value), template, sound, 0);

    private static void Queue(params ReadOnlySpan<object?> message)
    {
        // Added before the screen opens, because OnShow collects what the list holds.
        s_msgList.Add(JsonTree.Create(message));
        UIMgr.instance.ShowUI("FlowTipUI");
    }
}
