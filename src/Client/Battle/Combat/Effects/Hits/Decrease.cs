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

    /// <summary>Says over the fighter how much of a hit he was spared; less than a point is nothing.</summary>
    public static void Tell(SceneObject? who, string numericType, float spared)
    {
        if (Numbers.ToInt(spared) is > 0 and var told) BattleNews.Say(who, numericType == Physical ? "flow_absorb_physical_dmg" : "flow_absorb_magic_dmg", told);
    }
}
