namespace Dravo.Client;

/// <summary>Which hits shields and reductions act on, and how they tell of it.</summary>
internal static class Decrease
{
    private const string Physical = "physical_decrease_damage";

    public static bool IsMeant(string numericType, DamageCalContext hit) => numericType switch
    {
        Physical => hit.damageType == DAMAGE_TYPE.PHYSICAL_ATTACK,
        "magical_decrease_damage" => hit.damageType == DAMAGE_TYPE.MAGICAL_ATTACK,
        "decrease_damage" => true,
        _ => false,
    };

    public static string FlowOf(string numericType) => numericType == Physical ? "flow_absorb_physical_dmg" : "flow_absorb_magic_dmg";
}
