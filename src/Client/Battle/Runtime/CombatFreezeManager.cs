namespace Dravo.Client;

/// <summary>
/// While a fighter casts its rage skill the rest of the battle stands still, in the modes that allow it. This keeps who is
/// casting and tells every component when to look whether it must stand still; a paused battle goes the same way.
/// </summary>
public sealed class CombatFreezeManager : XBattleSmartBehaviour
{
    private const string ChangeEvent = "combat_freeze_state_change";

    public enum STATE { IDLE = 0, FREEZE_STATE = 1 }

    private readonly HashSet<string> m_rageUsers = [];
    private STATE m_state;

    public static CombatFreezeManager? instance { get; private set; }

    /// <summary>Nothing freezes outside battles and in the modes that fight on by themselves.</summary>
    public static bool IsFreezeClosed => GlobalManager.instance.currentBattleState is not { CanRageSkillFreezeBattle: true };

    private static EventController Bus => GlobalManager.instance.eventService;

    protected override void OnCreated() => instance = this;

    public override void OnStart()
    {
        Bus.SetEventListener("battle_pause", this, BattlePause, false);
        Bus.SetEventListener("battle_resume", this, BattleResume, false);
        Bus.SetEventListener("battle_start", this, BattleStart, false);
        Init();
    }

    public void Init()
    {
        m_rageUsers.Clear();
        m_state = STATE.IDLE;
    }

    public bool IsCombatFreezeState() => m_state == STATE.FREEZE_STATE;

    public void NotifyUseRageSkill(string uid)
    {
        if (!m_rageUsers.Add(uid))
            Log.Exception(new InvalidOperationException($"use active skill multi times uid:{uid},{GlobalManager.instance.currentBattleState?.BattleName}"));
        if (IsFreezeClosed) return;
        if (m_rageUsers.Count == 1) Fire("rage_skill_start");
        if (m_state != STATE.FREEZE_STATE)
        {
            m_state = STATE.FREEZE_STATE;
            Fire("freeze_combat_state_start");
        }
        FireCombatFreezeStateChange();
    }

    public void NotifyUseRageSkillOver(string uid)
    {
        m_rageUsers.Remove(uid);
        if (IsFreezeClosed) return;
        if (m_rageUsers.Count == 0)
        {
            Fire("rage_skill_end");
            m_state = STATE.IDLE;
            Fire("freeze_combat_state_end");
        }
        FireCombatFreezeStateChange();
    }

    /// <summary>Whether a component of a fighter (none: of no fighter), at work for a skill (none: for no skill), stands still now.</summary>
    public static bool IsShouldBeFreeze(SceneObject? m_sender, string? skillID)
    {
        if (GlobalManager.instance.currentBattleState is { } battle && battle.IsPause()) return true;
        if (instance is not { m_state: STATE.FREEZE_STATE }) return false;
        return !m_sender.IsAlive() || m_sender.GetRageSkillController() is not { } rage || rage.IsShouldBeFreeze(skillID);
    }

    public static void SetListener(Component behaviour, CsCallbackFunc cb)
    {
        if (!IsFreezeClosed) Bus.SetEventListener(ChangeEvent, behaviour, cb, false);
    }

    public static void RemoveListener(Component behaviour, CsCallbackFunc cb) => Bus.RemoveEventListener(ChangeEvent, behaviour, cb);

    public static void FireCombatFreezeStateChange()
    {
        if (!IsFreezeClosed) Fire(ChangeEvent);
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
        if (GlobalManager.isQuitting) return;
        Bus.RemoveEventListener("battle_pause", this, BattlePause);
        Bus.RemoveEventListener("battle_resume", this, BattleResume);
        Bus.RemoveEventListener("battle_start", this, BattleStart);
    }

    private void BattlePause(XEvent e)
    {
        Pause();
        FireCombatFreezeStateChange();
    }

    private void BattleResume(XEvent e)
    {
        Resume();
        FireCombatFreezeStateChange();
    }

    private void BattleStart(XEvent e) => Init();

    private static void Fire(string name) => Bus.FireEvent(name, JsonTree.Empty);
}
