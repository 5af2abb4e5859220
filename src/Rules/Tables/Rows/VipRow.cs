/*
 * Reads what a VIP level needs and grants: how often things may be bought or reset, and a package
 * with its price. Each right is a column of its own, so a new one takes a new property with its
 * own column name. Some rights name a fallback, which counts for a level whose row leaves the
 * column out.
 */
namespace Dravo.Rules;

/// <summary>A VIP level and its rights.</summary>
[Table("vip")]
public sealed class VipRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int Diamond => Tree.GetInt("diamond");
    public float GiftDiamond => Tree.GetFloat("gift_diamond");
    /// <summary>
    /// Reads 1 where the row has no scale.
    /// </summary>
    public float VipTimeScale => Tree.GetFloat("vip_time_scale", 1);
    public int BuyStaminaTimes => Tree.GetInt("buy_stamina_times");
    public int BuyMoneyTimes => Tree.GetInt("buy_money_times");
    public int BuyWoodTimes => Tree.GetInt("buy_wood_times");
    public int BuyWaterTimes => Tree.GetInt("buy_water_times");
    public int BuyCrystalTimes => Tree.GetInt("buy_crystal_times");
    public int BuySpTimes => Tree.GetInt("buy_sp_times");
    public int BuyEnergyTimes => Tree.GetInt("buy_energy_times");
    public int BuyWarHornTimes => Tree.GetInt("buy_war_horn_times");
    public int BuyArenaTimes => Tree.GetInt("buy_arena_times");
    public int BuyTwmTimes => Tree.GetInt("buy_twm_times");
    public int BuyKingTimes => Tree.GetInt("buy_king_times");
    public int BuyEndlessTimes => Tree.GetInt("buy_endless_times");
    public int BuyResetBloodBattleTimes => Tree.GetInt("buy_reset_blood_battle_times");
    public int ResetMainlineBossLevelTimes => Tree.GetInt("reset_mainline_boss_level_times");
    public int ResetMainlineLevelTimes => Tree.GetInt("reset_mainline_level_times");
    /// <summary>
    /// A row without this column grants 3.
    /// </summary>
    public int WorldBossRequestCount => Tree.GetInt("world_boss_request_count", 3);
    public int ShopBuyMaxNum => Tree.GetInt("shop_buy_max_num", 1);
    public int SweepItemCount => Tree.GetInt("sweep_item_count");
    /// <summary>
    /// Item ids stand at the even positions: of ["a", "1", "b", "10"] NamedBy takes a and b.
    /// </summary>
    [Refers<ItemRow>(Every = 2)] public List<string> PackageItemList => Tree.GetStringList("package_item_list");
    public string PackageIcon => Tree.GetString("package_icon");
    public string PackageHeroId => Tree.GetString("package_hero_id");
    /// <summary>
    /// A text, so MissedIn doesn't ask for a number, as it does for package_cur_price.
    /// </summary>
    public string PackageOrigPrice => Tree.GetString("package_orig_price");
    [Price] public int PackageCurPrice => Tree.GetInt("package_cur_price");
    public string OpenDesc1 => Tree.GetString("open_desc_1");
    public string OpenDesc2 => Tree.GetString("open_desc_2");
    public string OpenDesc3 => Tree.GetString("open_desc_3");
}
