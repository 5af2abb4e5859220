namespace Dravo.Client;

/// <summary>What a list of runes holds: owned records, or rows of everything that can be made.</summary>
public enum RUNE_UI_TYPE { INSTALL_UI = 0, MAKE_UI = 1 }

/// <summary>Answers the rune screens. It keeps nothing: every answer is as fresh as the last reply.</summary>
[ActorComponent(44)]
public sealed partial class RuneController : XActorBehaviour
{
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private ItemController m_itemCtrl = null!;

    private static GameTables Tables => ConfigManager.tables;

    public static JsonTree SlotCfg => Tables.Table<RuneSlotRow>();

    public int Crystal => GetPropItemCount(Runes.Dust);

    public int Money => m_propCtrl.GetInt("money");

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_heroCtrl = Object.GetHeroController()!;
        m_itemCtrl = Object.GetItemController()!;
    }

    public static ItemRow? GetCfgItemByID(string item_id) => ConfigManager.tables.Row<ItemRow>(item_id);

    public int GetPropItemCount(string item_id) => m_itemCtrl.GetItemCount(item_id);

    public JsonTree? GetHeroByID(string heroID) => m_heroCtrl.GetHeroByID(heroID);

    public static int GetRuneCategoryByIndex(int slotIndex) => Tables.Row<RuneSlotRow>(slotIndex)?.NeedCategory ?? 0;

    public static string GetRuneCategoryImg(int category) => $"i_rune_category_{(category is 1 or 2 ? category : 3)}";

    public static ItemRow? GetHeroSlotRuneData(int index, HeroRecord hero) => Runes.In(hero, index, Tables);

    public List<JsonTree> GetItems(ITEM_TYPE type, RUNE_UI_TYPE ui_type) => GetItemsByType(type, ui_type);

    /// <summary>In the order of the table; a rune that lies on several stacks stands there once.</summary>
    public List<JsonTree> GetItemsByType(ITEM_TYPE type, RUNE_UI_TYPE ui_type)
    {
        List<ItemRow> rows = [.. Tables.Rows<ItemRow>().Where(row => row.Type == (int)type)];
        return ui_type == RUNE_UI_TYPE.MAKE_UI ? [.. rows] : [.. rows.Select(row => m_itemCtrl.GetItemByID(row.Id)).OfType<JsonTree>()];
    }

    /// <summary>The runes of a list that a slot takes, its own kind first; none for a slot that is done.</summary>
    public static List<JsonTree>? SelectRuneCategory(int slotIndex, JsonTree? slotRune, List<JsonTree> rune_list)
    {
        if (Runes.NextLevel(slotRune) > Runes.HighestLevel) return null;
        List<JsonTree> fitting = [];
        foreach (ItemRecord rune in rune_list.Where(rune => Runes.Fits(slotIndex, slotRune, rune, Tables)))
            fitting.Insert(slotRune is not null && rune.SubType == slotRune.GetString("sub_type") ? 0 : fitting.Count, rune);
        return fitting;
    }

    public static List<JsonTree> SelectRuneLevel(int quality, List<JsonTree> data) =>
        [.. data.Where(rune => rune.As<ItemRecord>().Quality == quality).OrderBy(static rune => rune.As<ItemRecord>().NeedCategory).ThenBy(static rune => rune.As<ItemRecord>().Icon, StringComparer.Ordinal)];

    /// <summary>What all runes of a hero add up to.</summary>
    public static JsonTree GetRuneCp(HeroRecord hero)
    {
        HeroSums sums = new HeroSums(new JsonTree());
        new Runes().AddTo(sums, hero, Tables);
        return sums.Amounts;
    }

    public static OrderedDictionary<string, float> GetRuneTotalCp(HeroRecord hero)
    {
        JsonTree sums = GetRuneCp(hero);
        List<string> names = sums.GetKeys();
        PropertyFormatMgr.SortPropNameList(names);
        OrderedDictionary<string, float> totals = [];
        foreach (string name in names) totals[name] = sums.GetFloat(name);
        return totals;
    }

    /// <summary>The totals, and beside them what a chosen rune has of each property.</summary>
    public static OrderedDictionary<string, (float Total, float? Rune)> GetChangeAddAttrList(OrderedDictionary<string, float> slotAttr, JsonTree? runeCfg)
    {
        OrderedDictionary<string, (float, float?)> rows = [];
        foreach ((string name, float total) in slotAttr) rows[name] = (total, null);
        JsonTree own = runeCfg?.GetSubJsonTree("n_cp") ?? JsonTree.Empty;
        foreach (string name in own.GetKeysArray()) rows[name] = (slotAttr.GetValueOrDefault(name), own.GetFloat(name));
        return rows;
    }
}

public static partial class SceneObjectComponentEx
{
    public static RuneController? GetRuneController(this SceneObject o) => o.GetComponent<RuneController>();
}
