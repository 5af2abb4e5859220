namespace Dravo.Client;

/// <summary>
/// The running battle: steps of equal length, the time limit and the end. How many steps fall into a frame depends on the
/// frame rate and the battle speed; what happens in them doesn't.
/// </summary>
public partial class BattleState
{
    protected BATTLE_STATE m_battleState;
    protected SceneObject? m_winner;
    protected SceneObject? m_loser;
    protected string m_result = "";
    protected bool m_isCallbattleOverCb;
    protected int m_maxBattleTime;
    protected int m_tickCount;
    private readonly BattleWatchdog m_watchdog = new();
    private float m_battleStartTime;
    private float m_battleTime;
    private float m_combatFreezeKeepTime;
    private float m_lastCombatFreezeTime;

    public BATTLE_STATE battleState => m_battleState;
    public int maxBattleTime => m_maxBattleTime;

    /// <summary>Seconds fought so far, without pauses and rage skills that held the battle.</summary>
    public float useBattleTimeF => m_battleTime - m_battleStartTime;

    public int useBattleTime => (int)MathF.Round(useBattleTimeF);
    public int remainingBattleTime => m_maxBattleTime - useBattleTime;
    public string Result => m_result;
    public int tickCount => m_tickCount;

    public override void OnRenderFrameUpdate()
    {
        if (!m_startOK) return;
        while (m_battleState == BATTLE_STATE.START && !IsPause() && BattleTime.instance!.TakeStep()) Tick();
        TellEnd();
    }

    /// <summary>One step whatever the clock says.</summary>
    public void StepOnce()
    {
        BattleTime.instance!.Step();
        Tick();
        TellEnd();
    }

    private void TellEnd()
    {
        if (m_battleState != BATTLE_STATE.END || m_isCallbattleOverCb) return;
        m_isCallbattleOverCb = true;
        OnBattleOver(m_winner, m_loser);
    }

    /// <summary>One step of the battle. The clock has moved by it already.</summary>
    protected virtual void Tick()
    {
        UpdateBattleTime();
        if (m_maxBattleTime > 0 && !IsPlayBackState && remainingBattleTime <= 0) MarkGameOver(m_bPlayer, m_aPlayer);
        BattleMgr.instance.BattleLoop();
        BattleNews.Stepped(this);
        m_tickCount++;
        if (m_battleState == BATTLE_STATE.END) return;
        CheckBattleOver();
        if (m_battleState != BATTLE_STATE.END && m_watchdog.IsStuck(this)) GiveUp();
    }

    public void UpdateBattleTime()
    {
        if (m_battleState != BATTLE_STATE.START || CombatFreezeManager.instance is { } freeze && freeze.IsCombatFreezeState()) return;
        m_battleTime = GetTime() - m_combatFreezeKeepTime;
    }

    public virtual void CheckBattleOver()
    {
        if (m_battleState == BATTLE_STATE.END) return;
        if (m_aPlayerFormation.IsAllDead()) MarkGameOver(m_bPlayer, m_aPlayer);
        else if (m_bPlayerFormation is null || m_bPlayerFormation.IsAllDead()) MarkGameOver(m_aPlayer, m_bPlayer);
    }

    public void MarkGameOver(SceneObject? winner, SceneObject? loser)
    {
        LiftFallen();
        (m_winner, m_loser) = (winner, loser);
        m_result = winner == m_aPlayer ? "success" : "fail";
        m_battleState = BATTLE_STATE.END;
        BattleNews.Decided(winner);
    }

    /// <summary>
    /// No step comes any more. Whoever would be up in a moment gets up now, or he would count as fallen. That needs a friend who still
    /// stands.
    /// </summary>
    private void LiftFallen()
    {
        foreach (FormationController? side in (FormationController?[])[m_aPlayerFormation, m_bPlayerFormation])
        {
            if (side is null || side.IsAllDead()) continue;
            foreach (SceneObject hero in side.ToArray()) (hero.GetBehaviorController()?.currentState as XDeathState)?.RiseAtOnce();
        }
    }

    public virtual void OnBattleOver(SceneObject? winner, SceneObject? loser)
    {
        m_battleState = BATTLE_STATE.END;
        // The last blow often falls in a rage skill. No step ends that any more: everybody else would stand stiff in the dark.
        foreach (SceneObject hero in GetAllHeros()) hero.GetRageSkillController()?.Leave();
        BattleNews.Over(this, winner, loser);
    }

    /// <summary>The player walks away: there is no winner, and the mode hears of it by its "on_leave".</summary>
    public virtual void ForceLeaveBattlefield()
    {
        Order("leave");
        m_battleState = BATTLE_STATE.END;
        Ps.OnLeave?.OnCall("battle_left", JsonTree.Empty);
    }

    public void InitBattleTime()
    {
        m_battleStartTime = m_battleTime = GetTime();
        m_combatFreezeKeepTime = m_lastCombatFreezeTime = 0;
        m_tickCount = 0;
        m_watchdog.Reset();
        EventController bus = GlobalManager.instance.eventService;
        bus.SetEventListener("freeze_combat_state_start", m_owner, OnFreezeStart, false);
        bus.SetEventListener("freeze_combat_state_end", m_owner, OnFreezeEnd, false);
    }

    private void OnFreezeStart(XEvent e) => m_lastCombatFreezeTime = GetTime();

    private void OnFreezeEnd(XEvent e) => m_combatFreezeKeepTime += GetTime() - m_lastCombatFreezeTime;

    /// <summary>Nothing can happen any more, so side A has not won, as if its time had run out.</summary>
    private void GiveUp()
    {
        Log.Error($"nothing has happened in {BattleName} for {BattleWatchdog.Patience} s: the battle ends");
        MarkGameOver(m_bPlayer, m_aPlayer);
    }
}
