/*
 * Describes a way of inviting heroes from the table "lottery": its costs, its limits and the boxes
 * drawn from. Box4 is the only box given as a list: when "box_4" is not an array, its one string
 * is wrapped into a list of one, so callers can loop over it either way.
 */
namespace Dravo.Rules;

/// <summary>A way of inviting heroes.</summary>
[Table("lottery")]
public sealed class LotteryRow : TableRow
{
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    /// <summary>
    /// The fallback of 1 leaves a price unchanged when multiplied, so a row without the column
    /// gives no discount.
    /// </summary>
    [Price] public float ConsecDiscount => Tree.GetFloat("consec_discount", 1);
    [Price] public int NeedCurrency => Tree.GetInt("need_currency");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    [Price] public int NeedDiamond => Tree.GetInt("need_diamond");
    [Refers<ItemRow>(IsPrice = true)] public string NeedItem => Tree.GetString("need_item");
    public int Currency => Tree.GetInt("currency");
    public int FreeCd => Tree.GetInt("free_cd");
    public int ShowVipLevel => Tree.GetInt("show_vip_level");
    public int VipLevel => Tree.GetInt("vip_level");
    /// <summary>
    /// Whole numbers, so any fraction of a chance has to be scaled up in the table.
    /// </summary>
    public List<int> BoxChance => Tree.GetIntList("box_chance");
    public string Box1 => Tree.GetString("box_1");
    public string Box2 => Tree.GetString("box_2");
    public string Box3 => Tree.GetString("box_3");
    /// <summary>Of the guests' row: who they are; a single one may stand there alone.</summary>
    public List<string> Box4 => Tree.IsArray("box_4") ? Tree.GetStringList("box_4") : [Tree.GetString("box_4")];
    public string Box5 => Tree.GetString("box_5");
    public string Box6 => Tree.GetString("box_6");
    public string Box7 => Tree.GetString("box_7");
}
