namespace Dravo.Client;

/// <summary>Turns raw properties into chances and rates, by the constants of the "formula" table.</summary>
public sealed partial class DamageObject
{
    private static FormulaValues Factors => ConfigManager.tables.Formula;

    public static float GetMissRate(float s_miss) => Rate(s_miss, Factors.MissFactor1, Factors.MissFactor3);

    public static float GetCriticalRate(float criticalVal) => Rate(criticalVal, Factors.CriticalAttackFactor1, Factors.CriticalAttackFactor3);

    public static float GetBloodAbsorbRate(float bloodAbsorbValue) => Rate(bloodAbsorbValue, Factors.BloodAbsorbFactor1, Factors.BloodAbsorbFactor3);

    public static float GetHealOutputRate(float s_healOutput) => Rate(s_healOutput, Factors.HealFactor1, Factors.HealFactor3);

    public static float GetAttackSpeedRate(float attackSpeedValue) =>
        Math.Clamp(Rate(attackSpeedValue, Factors.AttackSpeedFactor1, Factors.AttackSpeedFactor2), 0, 0.9f);

    /// <summary>Nobody regenerates HP by himself.</summary>
    public static float GetHpRecoverRate(float hpRecoverValue, int s_level) => 0;

    /// <summary>Seconds between two normal attacks.</summary>
    public static float GetAttackSpeed(float attackSpeedValue) =>
        (1 - GetAttackSpeedRate(attackSpeedValue)) * Factors.AttackSpeedCdMax;

    public static float GetRageRecoverRate(float rageRecoverVal, int level) => Share(rageRecoverVal, Factors.RageAutoRecoverFactor1);

    private static float Rate(float v, float half, float most) => Share(v, half) * most;

    /// <summary>0 for nothing, 1 for endlessly much; a table without the constant gives no rate at all.</summary>
    private static float Share(float v, float half) => v > 0 && half + v > 0 ? v / (half + v) : 0;
}
