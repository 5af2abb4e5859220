/*
 * Turns a raw property value into its rate through DamageObject's formulas, either as text in the
 * format that the property's descriptor row gives or as a bare number. Both ways rely on RateOf,
 * whose null means that the property has no rate.
 */
namespace Dravo.Client;

/// <summary>What a property is worth in a fight, as the player reads it.</summary>
public static class PropertyRates
{
    extension(PropertyFormatMgr)
    {
        /// <summary>What a value is worth against an opponent of the level; "" for properties without a rate.</summary>
        public static string GetPropRate(string name, float value, int level)
        {
            if (PropertyFormatMgr.GetPropertyDescriptor(name) is not { } row || !row.IsShowPropRate) return "";
            // The text departs from RateOf in four cases: attack_speed goes through GetAttackSpeed
            // instead of GetAttackSpeedRate, and re_crit, hit and re_blood become null although
            // RateOf knows them, so they end in the log and "".
            float? rate = name switch
            {
                "attack_speed" => DamageObject.GetAttackSpeed(value),
                "re_crit" or "hit" or "re_blood" => null,
                _ => RateOf(name, value, level),
            };
            if (rate is { } known) return PropertyFormatMgr.FormatPropValue(known, row.PropRateDisplayFormat);
            Log.Exception(new NotSupportedException("this prop no support show rate"));
            return "";
        }

        public static float GetPropRateByFloat(string name, float value, int level)
        {
            if (RateOf(name, value, level) is { } rate) return rate;
            Log.Exception(new NotSupportedException(name + " prop no support show rate"));
            return 0;
        }
    }

    /// <summary>
    /// The level matters only to the two recover values; the other rates ignore it.
    /// </summary>
    private static float? RateOf(string name, float value, int level) => name switch
    {
        "attack_speed" => DamageObject.GetAttackSpeedRate(value),
        "critical_attack" or "re_crit" => DamageObject.GetCriticalRate(value),
        "hp_recover_value" => DamageObject.GetHpRecoverRate(value, level),
        "rage_recover_value" => DamageObject.GetRageRecoverRate(value, level),
        "miss" or "hit" => DamageObject.GetMissRate(value),
        "blood_absorb" or "re_blood" => DamageObject.GetBloodAbsorbRate(value),
        "heal_output" => DamageObject.GetHealOutputRate(value),
        _ => null,
    };
}
