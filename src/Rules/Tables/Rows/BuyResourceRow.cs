/*
 * Reads the prices of one step in the day's purchases, so a single row serves many goods, each in
 * its own column. Columns marked as prices say what is paid, and those ending in count stand
 * beside some of them without that mark.
 */
namespace Dravo.Rules;

/// <summary>What the next purchase of an amount costs, by the number of purchases today.</summary>
[Table("buy_resource")]
public sealed class BuyResourceRow : TableRow
{
    [Price] public int BuyStamina => Tree.GetInt("buy_stamina");
    public int BuyStaminaCount => Tree.GetInt("buy_stamina_count");
    [Price] public int BuyMoney => Tree.GetInt("buy_money");
    [Price] public int BuyWood => Tree.GetInt("buy_wood");
    [Price] public int BuyWater => Tree.GetInt("buy_water");
    [Price] public int BuyCrystal => Tree.GetInt("buy_crystal");
    [Price] public int BuySp => Tree.GetInt("buy_sp");
    [Price] public int BuyEnergy => Tree.GetInt("buy_energy");
    public int BuyEnergyCount => Tree.GetInt("buy_energy_count");
    [Price] public int BuyWarHorn => Tree.GetInt("buy_war_horn");
    public int BuyWarHornCount => Tree.GetInt("buy_war_horn_count");
    [Price] public int BuyArenaTimes => Tree.GetInt("buy_arena_times");
    /// <summary>
    /// Falls back to 1, as BuyTwmTimesCount does, so a row without the column still counts one; the
    /// other counts pass no fallback.
    /// </summary>
    public int BuyArenaTimesCount => Tree.GetInt("buy_arena_times_count", 1);
    [Price] public int BuyTwmTimes => Tree.GetInt("buy_twm_times");
    public int BuyTwmTimesCount => Tree.GetInt("buy_twm_times_count", 1);
    [Price] public int BuyEndlessCost => Tree.GetInt("buy_endless_cost");
    [Price] public int BuyResetBloodBattle => Tree.GetInt("buy_reset_blood_battle");
    /// <summary>
    /// The keys of both mainline resets lack the "buy_" that begins the other columns.
    /// </summary>
    [Price] public int ResetMainlineBossLevel => Tree.GetInt("reset_mainline_boss_level");
    [Price] public int ResetMainlineLevel => Tree.GetInt("reset_mainline_level");
}
