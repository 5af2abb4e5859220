/*
 * Reads the switches and distances that steer a fighter; the row decides nothing itself, it only
 * hands out the values.
 */
namespace Dravo.Rules;

/// <summary>How a fighter decides what to do.</summary>
[Table("behavior")]
public sealed class BehaviorRow : TableRow
{
    public bool AutoUseSkill => Tree.GetBool("auto_use_skill");
    public bool AutoUseCdSkill => Tree.GetBool("auto_use_cd_skill");
    public bool AutoUseActiveSkill => Tree.GetBool("auto_use_active_skill");
    /// <summary>
    /// Switches that begin with No forbid something when true, so false leaves it allowed. Mind the
    /// double negative when testing them, as in !NoMove for a fighter that may move.
    /// </summary>
    public bool NoMove => Tree.GetBool("no_move");
    public float AlertRadius => Tree.GetFloat("alert_radius");
    public float CallRadius => Tree.GetFloat("call_radius");
    public float GobackDis => Tree.GetFloat("goback_dis");
    public bool DefMode => Tree.GetBool("def_mode");
    public bool NoDmg => Tree.GetBool("no_dmg");
    public bool NoRestoreHp => Tree.GetBool("no_restore_hp");
    public bool NoRestoreRage => Tree.GetBool("no_restore_rage");
    public bool NoDirectDmg => Tree.GetBool("no_direct_dmg");
}
