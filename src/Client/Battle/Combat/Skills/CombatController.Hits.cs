/*
 * Applies one hit or one heal: a null or dead target is turned away first, then the skill's
 * arrival is reported, and last the damage or heal object does its work.
 */
namespace Dravo.Client;

/// <summary>How attacks and effects hurt and heal.</summary>
public sealed partial class CombatController
{
    public static DamageCalResult DoDamage(SceneObject? target, in DamageContext dmgCxt, float depth)
    {
        if (target.IsNullOrDead()) return DamageCalResult.EMPTY;
        DamageObject dmg = DamageObject.AllocateDamage(target, dmgCxt);
        try
        {
            BattleNews.Reached(target, dmg.skillProp, "damage_fx_id", dmg.source);
            return dmg.DoDamage(depth);
        }
        finally
        {
            // Runs even when the report or the hit throws; dmg must not be used after this.
            DamageObject.FreeDamage(dmg);
        }
    }

    public static HealObject? DoHeal(SceneObject? target, in HealContext healCxt, float depth) =>
        target.IsNullOrDead() ? null : DoHeal(new HealObject(target, healCxt), depth);

    public static HealObject? DoHeal(HealObject heal, float depth)
    {
        // Repeats the check because callers may pass in a ready-made heal directly.
        if (heal.target.IsNullOrDead()) return null;
        BattleNews.Reached(heal.target, heal.skillProp, "heal_fx_id", heal.source);
        heal.DoHeal(depth);
        return heal;
    }
}
