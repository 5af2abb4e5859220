/*
 * Holds the switches that say what a fighter may do and what can happen to it, for its states and
 * the rest of the battle to ask. SetBehaviorID loads most of them from the behaviour row when the
 * fighter starts, and the setters change them afterwards. Super armour, invincibility and never
 * missing have no column in the row; OnStart clears them. Questions about the present moment, such
 * as IsTrackable, are passed on to the current state.
 */
namespace Dravo.Client;

/// <summary>What a fighter may do and may suffer, from its behaviour row and from effects.</summary>
public sealed partial class BehaviorController
{
    private bool m_auto_use_rage_skill;
    private bool m_auto_use_cd_skill;
    private bool m_autoUseSkill;
    private bool m_noMove;
    /// <summary>
    /// A count, not a flag, so that several effects can hold super armour at once: with two
    /// holders, the end of one leaves 1 and the armour stays.
    /// </summary>
    private int m_batiCount;
    private bool m_wudi;
    private bool m_noMiss;
    private bool m_noRestoreHp;
    private bool m_noRestoreRage;
    private bool m_noDirectDmg;
    private bool m_noDamage;

    /// <summary>The fighter's row of the "behavior" table; an empty one when it has none.</summary>
    public BehaviorRow behaviorCfg { get; private set; } = new();

    public float callRadius => behaviorCfg.CallRadius;

    public float goBackDis => behaviorCfg.GobackDis;

    public bool defMode => behaviorCfg.DefMode;

    public bool isAutoUseSkill => m_autoUseSkill;
    public bool isAutoUseCDSkill => m_auto_use_cd_skill;
    public bool isAutoUseRageSkill => m_auto_use_rage_skill;
    public bool isNoMove => m_noMove;

    /// <summary>Super armour: effects that it stops don't take hold.</summary>
    public bool isBati => m_batiCount > 0;

    /// <summary>Invincible.</summary>
    public bool isWudi => m_wudi;

    public bool noMiss => m_noMiss;
    public bool noRestoreHp => m_noRestoreHp;
    public bool noRestoreRage => m_noRestoreRage;
    public bool isNoDirectDmg => m_noDirectDmg;
    public bool noDamage => m_noDamage;

    public bool IsTrackable()
    {
        // The "non_trackable" property overrules the state, and a fighter that has not entered a
        // state yet can't be targeted either.
        if (m_fsm.current is not { } current || m_psCtrl.GetBool("non_trackable")) return false;
        return current.IsTrackable;
    }

    public bool IsCanUseActivateSkill() => m_fsm.current?.IsCanUseActivateSkill ?? false;

    public bool IsCanPauseAnimation() => m_fsm.current?.IsCanPauseAnimation ?? false;

    public void SetAutoUseSkill(bool on) => m_autoUseSkill = on;
    public void SetAutoUseCDSkill(bool on) => m_auto_use_cd_skill = on;
    public void SetAutoUseRageSkill(bool on) => m_auto_use_rage_skill = on;
    /// <summary>For testers.</summary>
    public void __ShowTheCurrentState() =>
        Log.Info($"{m_fsm.current?.name ?? "null"} bati {isBati} wudi {isWudi} no move {isNoMove} no miss {noMiss}");

    public void SetWudi(bool on) => m_wudi = on;
    public void SetNoMiss(bool on) => m_noMiss = on;
    public void SetNoAutoRestoreHp(bool on) => m_noRestoreHp = on;
    public void SetNoAutoRestoreRage(bool on) => m_noRestoreRage = on;
    public void SetNoDirectDmg(bool on) => m_noDirectDmg = on;
    public void SetNoDamage(bool on) => m_noDamage = on;
    public void AddBati() => m_batiCount++;
    /// <summary>
    /// Belongs to exactly one earlier AddBati, because isBati only asks whether the count is above
    /// zero.
    /// </summary>
    public void ReduceBati() => m_batiCount--;

    /// <summary>
    /// Fires the change by hand, since the flag is a field and not a property of the
    /// PropController. The set of states is not touched: AddStates looked at the row's NoMove once,
    /// at the start.
    /// </summary>
    public void SetNoMove(bool on)
    {
        m_noMove = on;
        m_psCtrl.FirePropertyChangeEvent("no_move");
    }

    public void SetBehaviorID(string behaviorid)
    {
        if (ConfigManager.tables.Row<BehaviorRow>(behaviorid) is not { } row)
        {
            // An unknown id leaves the previous row and all flags as they were.
            Log.Error("fail to find behavior config " + behaviorid);
            return;
        }
        // The row and its flags change together, and whatever the setters had put into these flags
        // is overwritten.
        behaviorCfg = row;
        m_autoUseSkill = row.AutoUseSkill;
        m_auto_use_cd_skill = row.AutoUseCdSkill;
        m_auto_use_rage_skill = row.AutoUseActiveSkill;
        m_noMove = row.NoMove;
        m_noRestoreHp = row.NoRestoreHp;
        m_noRestoreRage = row.NoRestoreRage;
        m_noDirectDmg = row.NoDirectDmg;
        m_noDamage = row.NoDmg;
    }
}
