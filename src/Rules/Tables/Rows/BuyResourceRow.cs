namespace Dravo.Rules;

/// <summary>What the next purchase of an amount costs, by the number of purchases today.</summary>
[Table("buy_resource")]
public sealed class BuyResourceRow : TableRow
{
    public int BuyStamina => Tree.GetInt("buy_stamina");
    public int BuyStaminaCount => Tree.GetInt("buy_stamina_count");
    public int BuyMoney => Tree.GetInt("buy_money");
    public int BuyWood => Tree.GetInt("buy_wood");
    public int BuyWater => Tree.GetInt("buy_water");
    public int BuyCrystal => Tree.GetInt("buy_crystal");
    public int BuySp => Tree.GetInt("buy_sp");
    public int BuyEnergy => Tree.GetInt("buy_energy");
    public int BuyEnergyCount => Tree.GetInt("buy_energy_count");
    public int BuyWarHorn => Tree.GetInt("buy_war_horn");
    public int BuyWarHornCount => Tree.GetInt("buy_war_horn_count");
    public int BuyArenaTimes => Tree.GetInt("buy_arena_times");
    public int BuyArenaTimesCount => Tree.GetInt("buy_arena_times_count", 1);
    public int BuyTwmTimes => Tree.GetInt("buy_twm_times");
    public int BuyTwmTimesCount => Tree.GetInt("buy_twm_times_count", 1);
    public int BuyEndlessCost => Tree.GetInt("buy_endless_cost");
    public int BuyResetBloodBattle => Tree.GetInt("buy_reset_blood_battle");
    public int ResetMainlineBossLevel => Tree.GetInt("reset_mainline_boss_level");
    public int ResetMainlineLevel => Tree.GetInt("reset_mainline_level");
}
