namespace Dravo.Client;

/// <summary>Makes complete fighters of bare monster records.</summary>
public sealed partial class ObjectBuilder
{
    /// <summary>Adds properties, skills and combat power to {"id", "level", "monster_factor"}.</summary>
    public void CalMonsterProp(HeroRecord prop) => MonsterNumbers.Complete(prop, ConfigManager.tables);
}
