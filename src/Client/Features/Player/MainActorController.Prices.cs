/*
 * Answers purchase questions from two sources: counters under "vip." in the player's property
 * store, and limits in the VipRow of the current VIP level. Bought and Allowed do the reading, and
 * the properties only name the key. Amounts and prices come from the Prices helper, fed with the
 * player's level or the number of earlier purchases. Nothing is cached, so a changed counter or
 * VIP level shows at the next read.
 */
namespace Dravo.Client;

/// <summary>How often the player has bought what, how often that is allowed, and what it costs and gives.</summary>
public sealed partial class MainActorController
{
    /// <summary>
    /// The counter and its limit share one key, here and in the VipRow. CountPurchases builds the
    /// same keys from a bare name such as "energy", so a renamed key has to change there too.
    /// </summary>
    public int buy_money_times => Bought("buy_money_times");
    public int buy_wood_times => Bought("buy_wood_times");
    public int buy_water_times => Bought("buy_water_times");
    public int buy_crystal_times => Bought("buy_crystal_times");
    public int buy_war_horn_times => Bought("buy_war_horn_times");
    public int buy_energy_times => Bought("buy_energy_times");
    public int buy_stamina_times => Bought("buy_stamina_times");
    public int buy_sp_times => Bought("buy_sp_times");
    public int buy_arena_times => Bought("buy_arena_times");
    public int buy_twm_times => Bought("buy_twm_times");
    public int buy_king_times => Bought("buy_king_times");
    public int buy_reset_blood_battle_times => Bought("buy_reset_blood_battle_times");
    public int buy_endless_times => Bought("buy_endless_times");

    public int max_buy_money_times => Allowed("buy_money_times");
    public int max_buy_wood_times => Allowed("buy_wood_times");
    public int max_buy_water_times => Allowed("buy_water_times");
    public int max_buy_crystal_times => Allowed("buy_crystal_times");
    public int max_buy_war_horn_times => Allowed("buy_war_horn_times");
    public int max_buy_energy_times => Allowed("buy_energy_times");
    public int max_buy_stamina_times => Allowed("buy_stamina_times");
    public int max_buy_sp_times => Allowed("buy_sp_times");
    public int max_buy_arena_times => Allowed("buy_arena_times");
    public int max_buy_twm_times => Allowed("buy_twm_times");
    public int max_buy_king_times => Allowed("buy_king_times");
    public int max_buy_reset_blood_battle_times => Allowed("buy_reset_blood_battle_times");
    public int max_buy_endless_times => Allowed("buy_endless_times");
    public int max_reset_mainline_boss_level_times => Allowed("reset_mainline_boss_level_times");
    /// <summary>
    /// The key has no "common" in it, unlike the property.
    /// </summary>
    public int max_reset_mainline_common_level_times => Allowed("reset_mainline_level_times");
    public int world_boss_request_count => Allowed("world_boss_request_count");
    public int max_gift_sweep_item_count => Allowed("sweep_item_count");

    /// <summary>The price row for the purchase after so many earlier ones; the last row serves all later ones.</summary>
    public static BuyResourceRow? GetBuyResourceCfg(int times) => Prices.RowAfter(ConfigManager.tables, times);

    /// <summary>
    /// Passes the purchases made so far, so this is what the next one gives, not the last.
    /// </summary>
    public int CalulateBuyMoneyCount() => Amount("money", buy_money_times);

    public int CalulateBuyWoodCount() => Amount("wood", buy_wood_times);

    public int CalulateBuyWaterCount() => Amount("water", buy_water_times);

    public int CalulateBuyCrystalCount() => Amount("crystal", buy_crystal_times);

    public int GetNationAddMoneyCount() => CalulateBuyMoneyCount();

    public int GetNationAddWoodCount() => CalulateBuyWoodCount();

    public int GetNationAddWaterCount() => CalulateBuyWaterCount();

    public int GetNationAddCrystalCount() => CalulateBuyCrystalCount();

    private int Bought(string counter) => m_psCtrl.GetInt("vip." + counter);

    /// <summary>
    /// Without a row for the VIP level the limit is 0, and Buy refuses at once because 0 &gt;= 0.
    /// With a limit of 3, a count of 2 still gets an offer and a count of 3 doesn't.
    /// </summary>
    private int Allowed(string key) => ConfigManager.tables.Row<VipRow>(vip_level)?.Tree.GetInt(key) ?? 0;

    private int Amount(string what, int times) => Prices.Amount(ConfigManager.tables, what, level, times);
}
