/*
 * Runs several controls as one state of the machine. Start takes the first control through
 * AddCompatibleState, and later ones join the same way; CanComposite tells beforehand whether a
 * newcomer agrees with all that run. Pauses, time shifts and updates are passed on to each
 * sub-state, and a permission holds only if none of them denies it. A control that is over comes
 * back through RemoveCompatibleState, and the last one out gives the machine back to its earlier
 * state.
 */
namespace Dravo.Client;

/// <summary>Holds the controls that a fighter suffers at the same time and knows which may join which.</summary>
public sealed class XCompositeState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private static readonly Dictionary<string, List<string>> s_compatibleTable = BuildTable();

    private readonly List<XCompatibleState> m_states = [];

    public override string desc => string.Concat(m_states.Select(s => s.name));

    public override bool IsTrackable => m_states.TrueForAll(static s => s.IsTrackable);

    public override bool IsCanUseActivateSkill => m_states.TrueForAll(static s => s.IsCanUseActivateSkill);

    public override bool IsCanPauseAnimation => m_states.TrueForAll(static s => s.IsCanPauseAnimation);

    /// <summary>
    /// Only the row of a is read, and a name without a row goes with nothing.
    /// </summary>
    public static bool IsCompatible(string a, string b) => s_compatibleTable.TryGetValue(a, out List<string>? row) && row.Contains(b);

    public int GetSubStateCount() => m_states.Count;

    public XCompatibleState? GetSubState(string name) => m_states.Find(s => s.name == "_" + name);

    public override void Pause()
    {
        base.Pause();
        foreach (XCompatibleState s in m_states) s.Pause();
    }

    public override void Resume()
    {
        base.Resume();
        foreach (XCompatibleState s in m_states) s.Resume();
    }

    public override void AddSeconds(float sec)
    {
        foreach (XCompatibleState s in m_states) s.AddSeconds(sec);
    }

    public override void Start(JsonTree? cfg)
    {
        base.Start(null);
        AddCompatibleState(cfg!);
    }

    public override void End()
    {
        // Backwards and with the index checked again, as an End may itself shorten the list. Those
        // already at STOP are not ended twice.
        for (int i = m_states.Count - 1; i >= 0; i--)
            if (i < m_states.Count && m_states[i].state != STATE.STOP) m_states[i].End();
        m_states.Clear();
        base.End();
    }

    // Sub-states leave the list in their own updates, so both walks go by index.
    public override void OnLogicFrameUpdate()
    {
        for (int i = 0; i < m_states.Count; i++) m_states[i].OnLogicFrameUpdate();
    }

    public override void OnSmartUpdate()
    {
        for (int i = 0; i < m_states.Count; i++) m_states[i].OnSmartUpdate();
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) =>
        new_state is "Happy" or "CombatOver" or "Death" or "Alert" or "Dizzy" or "HitBack" or "Frozen" or "Bounce";

    public override bool CanComposite(string new_state, JsonTree ps)
    {
        string sub = "_" + new_state;
        // With _Dizzy and _HitBack running, "Bounce" is refused: the row of _Dizzy has _Bounce,
        // that of _HitBack has not.
        return m_states.TrueForAll(s => IsCompatible(s.name, sub));
    }

    /// <summary>Starts a control beside the running ones; one of the same kind begins anew.</summary>
    public override void AddCompatibleState(JsonTree cfg)
    {
        string sub = "_" + cfg.GetString("name");
        int running = m_states.FindIndex(s => s.name == sub);
        if (running >= 0)
        {
            // Taken out by hand: RemoveCompatibleState could find the list empty and leave the
            // composite just before the new control joins.
            XCompatibleState old = m_states[running];
            m_states.RemoveAt(running);
            old.End();
        }
        if (m_behaviorCtrl.GetCompatibleState(sub) is not { } added) return;
        // LeaveComposite finds its way back through this entry, so it must be set before the
        // control starts.
        cfg.SetObject("parent_state", this);
        // In the list first: a control may be over in its own start.
        m_states.Add(added);
        added.Start(cfg);
        // A control that joins a paused composite has missed its Pause call, so it gets one here.
        if (IsPause()) added.Pause();
    }

    public override void RemoveCompatibleState(string name)
    {
        int at = m_states.FindLastIndex(s => s.name == name);
        if (at >= 0)
        {
            XCompatibleState removed = m_states[at];
            // Out of the list before End, so that a nested removal by this name can't find it
            // again.
            m_states.RemoveAt(at);
            if (removed.state != STATE.STOP) removed.End();
        }
        if (m_states.Count == 0 && m_behaviorCtrl.currentState == this) m_behaviorCtrl.ResumeLastState();
    }

    private static Dictionary<string, List<string>> BuildTable()
    {
        List<string> any = ["_Dizzy", "_Nightmare", "_HitBack", "_HitFly", "_Frozen", "_Bounce"];
        return new Dictionary<string, List<string>>
        {
            ["_Frozen"] = any,
            ["_Dizzy"] = any,
            ["_Nightmare"] = any,
            ["_HitBack"] = ["_Dizzy", "_Nightmare", "_HitBack", "_Frozen"],
            ["_HitFly"] = ["_Dizzy", "_Nightmare", "_HitFly", "_Frozen"],
            ["_Bounce"] = ["_Bounce", "_Nightmare", "_Dizzy", "_Frozen"],
        };
    }
}
