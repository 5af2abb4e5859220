/*
 * Describes an offer sold for real money from the table "recharge": the shop's product id, the
 * price, and the diamonds and items it gives. The price stands there twice, as a number and as
 * text.
 */
namespace Dravo.Rules;

/// <summary>Something that is sold for money.</summary>
[Table("recharge")]
public sealed class RechargeRow : TableRow
{
    public string RechargeShopId => Tree.GetString("recharge_shop_id");
    public string Tag => Tree.GetString("tag");
    public int Tag2 => Tree.GetInt("tag2");
    public int Mcard => Tree.GetInt("mcard");
    public int BuyTimes => Tree.GetInt("buy_times");
    public int Version => Tree.GetInt("version");
    public int Order => Tree.GetInt("order");
    /// <summary>
    /// A binary float cannot hold most decimal prices exactly: 0.99 is only approximated. Avoid
    /// testing it for equality.
    /// </summary>
    public float Price => Tree.GetFloat("price");
    public string Unit => Tree.GetString("unit");
    /// <summary>
    /// Text of its own, not built from Price and Unit, so a change of price means changing both
    /// columns.
    /// </summary>
    public string ShowPrice => Tree.GetString("show_price");
    public string CurrencyType => Tree.GetString("currency_type");
    public int Diamond => Tree.GetInt("diamond");
    /// <summary>
    /// Kept apart from Diamond, so a total needs the two added up.
    /// </summary>
    public int GiftDiamond => Tree.GetInt("gift_diamond");
    public int AlwaysGive => Tree.GetInt("always_give");
    public string Name => Tree.GetString("name");
    public string Text => Tree.GetString("text");
    public string DescType => Tree.GetString("desc_type");
    [Refers<ItemRow>(Every = 2)] public List<string> ItemList => Tree.GetStringList("item_list");
    public string Icon => Tree.GetString("icon");
    public bool Recommend => Tree.GetBool("recommend");
    public string GiftPackagePriceType => Tree.GetString("gift_package_price_type");
}
