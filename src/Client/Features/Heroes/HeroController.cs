namespace Dravo.Client;

/// <summary>The player's heroes.</summary>
public sealed partial class HeroController : XSmartBehaviour
{
    /// <summary>A hero's combat power: its own when it carries one.</summary>
    public static int GetCombatPower(JsonTree hero) => CombatPower.Of(hero, ConfigManager.tables);
}
