namespace Dravo.Client;

/// <summary>
/// The player's items: records by uid in the property store, each reading what it lacks from its row of the table "item".
/// Nothing is counted ahead, so every answer is as fresh as the last reply.
/// </summary>
[ActorComponent(5)]
public sealed partial class ItemController : XActorBehaviour
{
    /// <summary>What heroes eat for experience.</summary>
    internal static readonly string[] s_expFruits = ["5004", "5005", "5006", "5016"];

    private JsonTree m_items = JsonTree.Empty;

    private IEnumerable<JsonTree> Records
    {
        get
        {
            foreach ((_, object? value) in m_items)
                if (value is JsonTree item) yield return Bind(item);
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        PropController player = Object.GetPropController()!;
        m_items = player.GetSubJsonTree("items") ?? JsonTree.Empty;
        player.SetPropertyChangeEventListener("items", this, _ => PointAtBoxes());
        // The guide wakes up after the bag.
        CallLater(0, PointAtBoxes);
    }

    /// <summary>A box that waits to be opened. One that costs diamonds is an offer, no gift.</summary>
    public static bool IsBox(JsonTree item) =>
        item.As<ItemRecord>().Amount > 0 && item.As<ItemRecord>().SubType is ItemSubtype.rand_box or ItemSubtype.special_box && item.As<ItemRecord>().SpecialBoxDiamond == 0;

    private void PointAtBoxes() => Object.GetGuideController()?.SetRedPromptState("actor.item.box", Records.Any(IsBox));

    public JsonTree? GetItem(string uid) => m_items.GetSubJsonTree(uid)?.As<ItemRecord>() is { } item ? Bind(item) : null;

    public JsonTree? GetItemByID(string id) => Records.FirstOrDefault(item => item.As<ItemRecord>().Id == id);

    public int GetItemCount(string id)
    {
        int sum = 0;
        foreach ((_, object? value) in m_items)
            if ((value as JsonTree)?.As<ItemRecord>() is { } item && item.Id == id) sum += item.Amount;
        return sum;
    }

    public bool IsItemEnough(string id, int need) => GetItemCount(id) >= need;

    public bool HaveAllItem(List<ID_Count> items) => items.TrueForAll(item => IsItemEnough(item.id, item.count));

    public static bool IsEquip(ItemRow item) => TypeOf(item) == ITEM_TYPE.EQUIP;

    public List<JsonTree> GetItems(ITEM_TYPE type) => [.. Records.Where(item => type == ITEM_TYPE.ANY || TypeOf(item) == type)];

    public JsonTree? GetItemByTypeSubTypeQuality(ITEM_TYPE type, string sub_type, int quality) =>
        Records.FirstOrDefault(item => IsOfKind(item, type, sub_type, quality));

    /// <summary>The first such item there is, owned or not.</summary>
    public static ItemRow? GetItemByTypeSubTypeQualityInCfg(ITEM_TYPE type, string sub_type, int quality) =>
        ConfigManager.tables.Rows<ItemRow>().FirstOrDefault(row => IsOfKind(row, type, sub_type, quality));

    public List<JsonTree> GetEquipsByCagetory(string category) => [.. Records.Where(item => item.As<ItemRecord>().Category == category)];

    public List<JsonTree> GetEquipsByCagetory(List<string> categories, int level) =>
        [.. Records.Where(item => item.As<ItemRecord>().LimitLevel <= level && categories.Contains(item.As<ItemRecord>().Category))];

    /// <summary>The id of some equipment of a quality; -1 when there is none, or none with a number for a name.</summary>
    public int getEquipIDByQuality(int quality) =>
        int.TryParse(FindEquip(quality)?.GetString("id"), CultureInfo.InvariantCulture, out int id) ? id : -1;

    public bool isHaveEquipByQuality(int quality) => FindEquip(quality) is not null;

    public List<JsonTree> GetExpFruitItems() =>
        [.. Records.Where(static item => s_expFruits.Contains(item.As<ItemRecord>().Id)).OrderBy(static item => item.As<ItemRecord>().Id, StringComparer.Ordinal)];

    /// <summary>The ending of an item's background sprite.</summary>
    public static string GetItemRealQuality(int quality) => quality switch
    {
        0 => "",
        1 => "1",
        2 => "2",
        3 or 4 => "3",
        5 or 6 => "4",
        _ => "5",
    };

    private static ITEM_TYPE TypeOf(ItemRow item) => (ITEM_TYPE)item.Type;

    private static bool IsOfKind(ItemRow item, ITEM_TYPE type, string sub_type, int quality) =>
        TypeOf(item) == type && item.SubType == sub_type && item.Quality == quality;

    private static JsonTree Bind(ItemRow item)
    {
        item.Tree.prototype ??= ConfigManager.tables.Row<ItemRow>(item.Id);
        return item;
    }

    /// <summary>The equipment of a quality that is missed least: rather what no hero would put on, and of that the plainest.</summary>
    public JsonTree? FindEquip(int quality) => Records.Where(item => IsEquip(item) && item.As<ItemRecord>().Quality == quality)
        .MinBy(item => (Object.GetEquipController()?.GetItemCanOnEquipHeroList(item.As<ItemRecord>().Id).Count > 0, Equipment.Worth(item)));
}

public static partial class SceneObjectComponentEx
{
    public static ItemController? GetItemController(this SceneObject o) => o.GetComponent<ItemController>();
}
