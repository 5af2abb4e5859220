/*
 * Describes one step of a hero's quality from the table "memory": money, items and fragments to
 * pay, and the growth in properties gained.
 */
namespace Dravo.Rules;

/// <summary>What a hero's next step of quality takes and gives.</summary>
[Table("memory")]
public sealed class MemoryRow : TableRow
{
    /// <summary>
    /// Falls back on 1, whereas SubQuality names no fallback of its own.
    /// </summary>
    public int Quality => Tree.GetInt("quality", 1);
    public int SubQuality => Tree.GetInt("sub_quality");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItem => Tree.GetStringList("need_item");
    [Price] public int NeedFragCount => Tree.GetInt("need_frag_count");
    [Refers<PropertyDescRow>] public JsonTree? NCpGrow => Tree.GetSubJsonTree("n_cp_grow");
}
