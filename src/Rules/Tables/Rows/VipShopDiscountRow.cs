namespace Dravo.Rules;

/// <summary>The discount of the VIP shop.</summary>
[Table("vip_shop_discount")]
public sealed class VipShopDiscountRow : TableRow
{
    [Needed] public string VipLevelRange => Tree.GetString("vip_level_range");
    [Needed] public float Discount => Tree.GetFloat("discount", 1);
}
