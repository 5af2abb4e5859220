namespace Dravo.Client;

/// <summary>Turns raw properties into chances and rates, by the constants of the "formula" table.</summary>
public sealed partial class DamageObject
{
    public static float GetMissRate(float s_miss) => Rate(s_miss, "miss_factor_1", "miss_factor_3");

    public static float GetCriticalRate(float criticalVal) => Rate(criticalVal, "critical_attack_factor_1", "critical_attack_factor_3");

    public static float GetBloodAbsorbRate(float bloodAbsorbValue) => Rate(bloodAbsorbValue, "blood_absorb_factor_1", "blood_absorb_factor_3");

    public static float GetHealOutputRate(float s_healOutput) => Rate(s_healOutput, "heal_factor_1", "heal_factor_3");

    public static float GetAttackSpeedRate(float attackSpeedValue) =>
        Math.Clamp(Rate(attackSpeedValue, "attack_speed_factor_1", "attack_speed_factor_2"), 0, 0.9f);

    /// <summary>Nobody regenerates HP by himself.</summary>
    public static float GetHpRecoverRate(float hpRecoverValue, int s_level) => 0;

    /// <summary>Seconds between two normal attacks.</summary>
    public static float GetAttackSpeed(float attackSpeedValue) =>
        (1 - GetAttackSpeedRate(attackSpeedValue)) * ConfigManager.GetFloat("formula", "attack_speed_cd_max", 0);

    public static float GetRageRecoverRate(float rageRecoverVal, int level) => Share(rageRecoverVal, "rage_auto_recover_factor_1");

    private static float Rate(float v, string half, string most) => Share(v, half) * ConfigManager.GetFloat("formula", most, 0);

    /// <summary>0 for nothing, 1 for endlessly much; a table without the constant gives no rate at all.</summary>
    private static float Share(float v, string half)
    {
        float whole = ConfigManager.GetFloat("formula", half, 0) + v;
        return v > 0 && whole > 0 ? v / whole : 0;
    }
}
