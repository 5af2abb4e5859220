/*
 * Describes a package for sale in the table "gift_package": its price, its contents and how often
 * it may be bought.
 */
namespace Dravo.Rules;

/// <summary>A package for sale.</summary>
[Table("gift_package")]
public sealed class GiftPackageRow : TableRow
{
    public string Name => Tree.GetString("name");
    public int PriceType => Tree.GetInt("price_type");
    public int Money => Tree.GetInt("money");
    public int Diamond => Tree.GetInt("diamond");
    /// <summary>
    /// A flat list read in pairs, with one item id in each pair; an odd length would leave a pair
    /// incomplete.
    /// </summary>
    [Refers<ItemRow>(Every = 2)] public List<string> Items => Tree.GetStringList("items");
    public bool Once => Tree.GetBool("once");
    public int DailyBuyTimes => Tree.GetInt("daily_buy_times");
    public float ValueRatio => Tree.GetFloat("value_ratio");
}
