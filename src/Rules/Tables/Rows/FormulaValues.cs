/*
 * Supplies the numeric factors of the game's formulas from the table "formula", which IsOneRow
 * marks as holding a single row instead of one per id. Each property looks up its own key in Tree
 * whenever it is read and keeps no copy, so the key strings have to match the table's columns
 * letter for letter.
 */
namespace Dravo.Rules;

/// <summary>Factors of the formulas.</summary>
[Table("formula", IsOneRow = true)]
public sealed class FormulaValues : TableRow
{
    /// <summary>
    /// The second argument is the fallback for a row without the key: with no atk_c_factor in the
    /// table, this gives 0.1.
    /// </summary>
    [Needed] public float AtkCFactor => Tree.GetFloat("atk_c_factor", 0.1f);
    [Needed] public float ElementAttackFactor => Tree.GetFloat("element_attack_factor", 2000);
    /// <summary>
    /// No fallback is named from here on, so Needed matters more: a missing column would put the
    /// getter's own default into a formula.
    /// </summary>
    [Needed] public float AttackSpeedCdMax => Tree.GetFloat("attack_speed_cd_max");
    [Needed] public float AttackSpeedFactor1 => Tree.GetFloat("attack_speed_factor_1");
    [Needed] public float AttackSpeedFactor2 => Tree.GetFloat("attack_speed_factor_2");
    /// <summary>
    /// Here and for miss, blood absorb and heal there are factors 1 and 3 only. The digits belong
    /// to the column names, so renumbering them would break the lookup.
    /// </summary>
    [Needed] public float CriticalAttackFactor1 => Tree.GetFloat("critical_attack_factor_1");
    [Needed] public float CriticalAttackFactor3 => Tree.GetFloat("critical_attack_factor_3");
    [Needed] public float MissFactor1 => Tree.GetFloat("miss_factor_1");
    [Needed] public float MissFactor3 => Tree.GetFloat("miss_factor_3");
    [Needed] public float BloodAbsorbFactor1 => Tree.GetFloat("blood_absorb_factor_1");
    [Needed] public float BloodAbsorbFactor3 => Tree.GetFloat("blood_absorb_factor_3");
    [Needed] public float HealFactor1 => Tree.GetFloat("heal_factor_1");
    [Needed] public float HealFactor3 => Tree.GetFloat("heal_factor_3");
    [Needed] public float RageAutoRecoverFactor1 => Tree.GetFloat("rage_auto_recover_factor_1");
    [Needed] public float HpRageRecoverSecond => Tree.GetFloat("hp_rage_recover_second");
    /// <summary>
    /// Read as an int, unlike its neighbours; dividing it by another int would drop the fraction.
    /// </summary>
    [Needed] public int EffectHitRateFactor => Tree.GetInt("effect_hit_rate_factor");
    /// <summary>
    /// Not marked Needed, unlike factors 2 and 3 of the same group.
    /// </summary>
    public float BloodMoneyFactor1 => Tree.GetFloat("blood_money_factor_1");
    [Needed] public float BloodMoneyFactor2 => Tree.GetFloat("blood_money_factor_2");
    [Needed] public float BloodMoneyFactor3 => Tree.GetFloat("blood_money_factor_3");
    public float BloodBattleNightmareReduceHpPercent => Tree.GetFloat("blood_battle_nightmare_reduce_hp_percent");
    public float BloodBattleNightmareMoneyAddPercent => Tree.GetFloat("blood_battle_nightmare_money_add_percent");
    [Price] public int ResetEndlessStartWaveDiamond => Tree.GetInt("reset_endless_start_wave_diamond");
    /// <summary>
    /// Money, wood, water and crystal have three factors each, so one can be tuned without moving
    /// the others.
    /// </summary>
    [Needed] public float BuyMoneyFactor1 => Tree.GetFloat("buy_money_factor_1");
    [Needed] public float BuyMoneyFactor2 => Tree.GetFloat("buy_money_factor_2");
    [Needed] public float BuyMoneyFactor3 => Tree.GetFloat("buy_money_factor_3");
    [Needed] public float BuyWoodFactor1 => Tree.GetFloat("buy_wood_factor_1");
    [Needed] public float BuyWoodFactor2 => Tree.GetFloat("buy_wood_factor_2");
    [Needed] public float BuyWoodFactor3 => Tree.GetFloat("buy_wood_factor_3");
    [Needed] public float BuyWaterFactor1 => Tree.GetFloat("buy_water_factor_1");
    [Needed] public float BuyWaterFactor2 => Tree.GetFloat("buy_water_factor_2");
    [Needed] public float BuyWaterFactor3 => Tree.GetFloat("buy_water_factor_3");
    [Needed] public float BuyCrystalFactor1 => Tree.GetFloat("buy_crystal_factor_1");
    [Needed] public float BuyCrystalFactor2 => Tree.GetFloat("buy_crystal_factor_2");
    [Needed] public float BuyCrystalFactor3 => Tree.GetFloat("buy_crystal_factor_3");
}
