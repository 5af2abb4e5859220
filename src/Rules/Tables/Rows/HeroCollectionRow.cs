/*
 * Groups heroes from the table "hero_collection" and links the group to one effect.
 */
namespace Dravo.Rules;

/// <summary>A hall of heroes who belong together.</summary>
[Table("hero_collection")]
public sealed class HeroCollectionRow : TableRow
{
    public string Name => Tree.GetString("name");
    /// <summary>
    /// The column is spelled "heros", so the key must stay that way.
    /// </summary>
    [Refers<ObjectRow>] public List<string> Heros => Tree.GetStringList("heros");
    [Refers<EffectRow>] public string EffectId => Tree.GetString("effect_id");
    public int StartQLevel => Tree.GetInt("start_q_level");
}
