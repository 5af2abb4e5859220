namespace Dravo.Client;

/// <summary>What heroes wear: which item goes where, whom it suits, and whether it is better than what is worn.</summary>
[ActorComponent(13)]
public sealed partial class EquipController : XActorBehaviour
{
    private HeroController? m_heroCtrl;
    private ItemController? m_itemCtrl;
    private GuideController? m_guideCtrl;

    private IEnumerable<JsonTree> Heroes => m_heroCtrl ?? Enumerable.Empty<JsonTree>();

    public override void OnStart()
    {
        base.OnStart();
        m_heroCtrl = Object.GetHeroController();
        m_itemCtrl = Object.GetItemController();
        m_guideCtrl = Object.GetGuideController();
        // A new hero, or one who has grown, may wear what has long been in the bag.
        Object.GetPropController()!.SetPropertyChangeEventListener(["items", "hero"], this, CheckIsEquipNeedHandle);
        CheckIsEquipNeedHandle();
    }

    /// <summary>What a hero wears in a slot; an empty record when that is nothing.</summary>
    public static JsonTree GetEquip(HeroRecord hero, int slot)
    {
        if (hero.Tree.GetSubJsonTree($"equip.{slot}") is not { Count: > 0 } worn || ConfigManager.tables.Row<ItemRow>(worn.As<ItemRecord>().Id) is not { } row) return new JsonTree();
        if (!worn.frozen) worn.prototype = row;
        return worn;
    }

    /// <summary>The kinds of equipment that a hero may wear in a slot.</summary>
    public static List<string> GetEquipType(HeroRecord hero, int slot) => Equipment.Categories(hero, slot, Tables);

    /// <summary>The first slot that takes an item; 0 when none does. Treasures have two: whoever compares needs <see cref="SlotsFor"/>.</summary>
    public static int GetEquipSolt(ItemRow item) => SlotsFor(item).FirstOrDefault();

    /// <summary>All slots that take an item.</summary>
    public static IEnumerable<int> SlotsFor(ItemRow item)
    {
        string category = CategoryOf(item);
        return ConfigManager.tables.Rows<EquipSlotRow>().Where(row => row.Class?.ContainsKey(category) == true).Select(static row => int.Parse(row.Id, CultureInfo.InvariantCulture));
    }

    /// <summary>The classes of hero that may wear an item.</summary>
    public static List<int> GetEquipNeedTalent(ItemRow item)
    {
        JsonTree classes = ClassesOf(item.Category) ?? JsonTree.Empty;
        return [.. classes.GetKeysArray().Where(talent => classes.GetInt(talent) == 1).Select(static talent => int.Parse(talent, CultureInfo.InvariantCulture))];
    }

    public List<JsonTree> GetHeroByTalents(List<int> talents) => [.. Heroes.Where(hero => talents.Contains(hero.As<HeroRecord>().Talent))];

    public List<string> GerHeroIdsByTalents(List<int> talents) => GetHeroByTalents(talents).ConvertAll(static hero => hero.As<HeroRecord>().Id);

    public List<JsonTree> GetItemCanOnEquipHeroList(ItemRow item) => GetHeroByTalents(GetEquipNeedTalent(item));

    /// <summary>The heroes whom an item would improve.</summary>
    public List<string> GetItemCanOnEquipHeroList(string item)
    {
        if (ConfigManager.tables.Row<ItemRow>(item) is not { } row || !ItemController.IsEquip(row)) return [];
        List<int> slots = [.. SlotsFor(row)];
        return [.. GetItemCanOnEquipHeroList(row).Where(hero => slots.Exists(slot => CompaerEquip(row, GetEquip(hero, slot)) == 1)).Select(static hero => hero.As<HeroRecord>().Id)];
    }

    /// <summary>Items of the player that a hero could wear in a slot.</summary>
    public List<JsonTree> GetHeroCanOnEquips(HeroRecord hero, int slot) =>
        m_itemCtrl?.GetEquipsByCagetory(GetEquipType(hero, slot), hero.Level) ?? [];

    /// <summary>1 when the first is better, -1 when it is worse.</summary>
    public static int CompaerEquip(JsonTree a, JsonTree b) => Equipment.Compare(a, b);

    /// <summary>Whether the other of the two treasure slots holds the same item.</summary>
    public static bool IsOnSameTreasure(HeroRecord hero, int slot, string item) =>
        slot is 5 or 6 && item.Length > 0 && GetEquip(hero, 11 - slot).GetString("id") == item;

    private static string CategoryOf(ItemRow item) =>
        item.Category is { Length: > 0 } own ? own : ConfigManager.tables.Row<ItemRow>(item.Id)?.Category ?? "";

    private static JsonTree? ClassesOf(string category) => ConfigManager.tables.Row<EquipCategoryRow>(category)?.Class;
}

public static partial class SceneObjectComponentEx
{
    public static EquipController? GetEquipController(this SceneObject o) => o.GetComponent<EquipController>();
}
