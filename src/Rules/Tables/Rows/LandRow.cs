/*
 * Describes, for each level of the world map, what its places yield and who guards them, from the
 * table "land". Guards are subtrees and may be null; cave rewards are paired item lists.
 */
namespace Dravo.Rules;

/// <summary>Places on the world map, by level.</summary>
[Table("land")]
public sealed class LandRow : TableRow
{
    public int Resource => Tree.GetInt("resource");
    public int Coins => Tree.GetInt("coins");
    public JsonTree? FieldGuards => Tree.GetSubJsonTree("field_guards");
    public JsonTree? CaveGuards => Tree.GetSubJsonTree("cave_guards");
    /// <summary>
    /// The four cave lists share one layout, pairs with one item id each, so one reader can serve
    /// them all.
    /// </summary>
    [Refers<ItemRow>(Every = 2)] public List<string> CaveExp => Tree.GetStringList("cave_exp");
    [Refers<ItemRow>(Every = 2)] public List<string> CaveMoney => Tree.GetStringList("cave_money");
    [Refers<ItemRow>(Every = 2)] public List<string> CaveSpirit => Tree.GetStringList("cave_spirit");
    [Refers<ItemRow>(Every = 2)] public List<string> CaveElite => Tree.GetStringList("cave_elite");
}
