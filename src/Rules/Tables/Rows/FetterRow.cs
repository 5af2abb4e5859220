/*
 * Reads a bond: the hero it belongs to, the hero that triggers it and the effect that follows.
 */
namespace Dravo.Rules;

/// <summary>A bond between heroes.</summary>
[Table("fetter")]
public sealed class FetterRow : TableRow
{
    public string FetterName => Tree.GetString("fetter_name");
    public string FetterDesc => Tree.GetString("fetter_desc");
    [Refers<ObjectRow>] public string HeroId => Tree.GetString("hero_id");
    /// <summary>
    /// Both hero columns hold ids of the same object table.
    /// </summary>
    [Refers<ObjectRow>] public string TriggerHeroId => Tree.GetString("trigger_hero_id");
    [Refers<EffectRow>] public string EffectId => Tree.GetString("effect_id");
}
