/*
 * Creates a widget for money, score or an item and sends it from a point of the field to a point
 * of the interface. The public methods all end in LootWidget, which adds the widget and starts its
 * animation; the caller fills in text or picture right after that. When the sequence is over it
 * calls back and gives the widget up, so nobody else has to remove it.
 */
namespace Dravo.Client;

/// <summary>What fighters leave behind, on its way from the field to a counter of the screen.</summary>
public sealed partial class HudMgr
{
    private const string LOOT_MONEY_RES = "cssRoot/loot_money";
    private const string LOOT_ITEM_RES = "cssRoot/loot_item";
    private const string LOOT_SCORE_RES = "cssRoot/loot_score";

    private static readonly string[] s_templates = [LOOT_ITEM_RES, LOOT_MONEY_RES, "cssRoot/flow_item", "cssRoot/flow_tip", "cssRoot/flow_combat_tip"];

    private const float SizeAtStart = 0.4f, SizeAtEnd = 0.3f;

    /// <summary>What a battle needs of this, gathered before it begins.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        // Set by key, so a template that is already in the dictionary is overwritten and does not
        // throw.
        foreach (string template in s_templates) preloads[template] = WaitForLoadLevel.enProloadTypes.Template;
    }

    /// <param name="start_pos">On the field.</param>
    /// <param name="targetUIWorldPos">In the interface.</param>
    public void LootMoney(Vector3 start_pos, int money, Vector3 targetUIWorldPos, Action? cb) =>
        LootAmount(LOOT_MONEY_RES, start_pos, money, targetUIWorldPos, cb);

    public void LootScore(Vector3 start_pos, int score, Vector3 targetUIWorldPos, Action? cb) =>
        LootAmount(LOOT_SCORE_RES, start_pos, score, targetUIWorldPos, cb);

    public void LootItem(Vector3 start_pos, string item_id, int count, Vector3 targetUIWorldPos, Action? cb)
    {
        ItemRecord item = JsonTree.Create("count", count);
        item.Tree.prototype = ConfigManager.tables.Row<ItemRow>(item_id);
        LootItem(start_pos, item, targetUIWorldPos, cb);
    }

    public void LootItem(Vector3 start_pos, ItemRow item, Vector3 targetUIWorldPos, Action? cb)
    {
        LootWidget(start_pos, targetUIWorldPos, LOOT_ITEM_RES, out SceneObject? widget, 0, cb);
        widget?.GetComponentInChildren<XViewBox>()?.Show(item: item);
    }

    public void LootWidget(Vector3 start_pos, Vector3 targetUIWorldPos, string widgetName, out SceneObject? widget, float delay, Action? cb) =>
        LootWidget(start_pos, targetUIWorldPos, widgetName, GlobalManager.hudRoot, out widget, delay, cb);

    public void LootWidget(
        Vector3 start_pos, Vector3 targetUIWorldPos, string widgetName, SceneObject parent, out SceneObject? widget, float delay, Action? cb)
    {
        // If no widget can be made, nothing flies and cb is not called.
        widget = XStyleMgr.AddWidget(parent, widgetName);
        if (widget is not null) __PlayLootAnimation(start_pos, widget, targetUIWorldPos, delay, cb);
    }

    private void LootAmount(string template, Vector3 start_pos, int amount, Vector3 targetUIWorldPos, Action? cb)
    {
        LootWidget(start_pos, targetUIWorldPos, template, out SceneObject? widget, 0, cb);
        if (widget?.GetComponentInChildren<Label>() is { } label) label.Text = string.Create(CultureInfo.InvariantCulture, $"+{amount}");
    }

    /// <summary>Grows where it lay, waits to be seen, flies to its counter and fades there.</summary>
    private void __PlayLootAnimation(Vector3 startWorldPos, SceneObject hudObject, Vector3 targetUIWorldPos, float delay, Action? cb)
    {
        // A widget that already carries a sequence keeps that component, so its old steps are
        // cleared before new ones are added.
        UITweenSequence sequence = hudObject.CheckAddComponent<UITweenSequence>();
        sequence.Clear();
        sequence.SetOnFinished(() =>
        {
            cb?.Invoke();
            XStyleMgr.DestroyWidget(hudObject);
        });
        // Both ends are worked out once, here. A camera that moves later does not bend the flight.
        Vector3 start = UIMgr.WorldPosToDesktopPos(startWorldPos), target = UIMgr.UIWorldPosToDesktopPos(targetUIWorldPos);
        // Read before the widget is shrunk, because the first step grows it back to this size. A
        // scale of 2 starts at 0.8.
        Vector3 size = hudObject.LocalScale;
        (hudObject.LocalPosition, hudObject.LocalScale) = (start, size * SizeAtStart);
        sequence.AddTweener(JsonTree.Create("type", "scale", "duration", 0.4f, "scale", size));
        // Its target is the place where the widget already is, so this step only passes 0.3
        // seconds.
        sequence.AddTweener(JsonTree.Create("type", "position", "duration", 0.3f, "position", start));
        // Position and scale run together as one step. SizeAtEnd is the final scale itself,
        // whereas SizeAtStart is a share of the widget's own. In all the steps take 0.4 + 0.3 +
        // 0.5 + 0.4 = 1.6 seconds.
        sequence.AddTweener(JsonTree.Create("type", "group", "value", JsonTree.Create(
            "1", JsonTree.Create("type", "position", "duration", 0.5f, "position", target),
            "2", JsonTree.Create("type", "scale", "duration", 0.5f, "scale", new Vector3(SizeAtEnd)))));
        sequence.AddTweener(JsonTree.Create("type", "alpha", "duration", 0.4f, "alpha", 0f));
        // While a delay runs, the widget already stands small at its start.
        if (delay > 0) DelayCall(delay, _ => sequence.Begin());
        else sequence.Begin();
    }
}
