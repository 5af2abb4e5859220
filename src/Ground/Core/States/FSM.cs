namespace Dravo.Client;

/// <summary>A machine over named states: one is current, others may wait paused on a stack until it ends.</summary>
public sealed class FSM<T> : IEnumerable<KeyValuePair<string, T>> where T : IState
{
    /// <summary>Parameters of the default state when nothing is left to resume.</summary>
    public static readonly JsonTree NULL_CFG = new();

    private readonly Dictionary<string, T> m_stateTable = [];
    private readonly Stack<T> m_stateStack = new();
    private T? m_curState;
    private T? m_nextState;
    private T? m_defState;

    public T? current => m_curState;

    /// <summary>The target of the last switch.</summary>
    public T? nextState => m_nextState;

    private T? Running => m_curState is { } s && s.state != IState.STATE.PAUSE ? s : null;

    public void AddState(T state)
    {
        if (!m_stateTable.TryAdd(state.name, state)) throw new ArgumentException($"the state {state.name} is registered twice");
    }

    public void SetDefaultState(string name) => m_defState = GetState(name) ?? m_defState;

    public bool HaveState(string name) => m_stateTable.ContainsKey(name);

    public T? GetState(string name) => m_stateTable.GetValueOrDefault(name);

    public bool IsCurrentState(string name) => m_curState?.name == name;

    public bool GotoState(string name) => GotoState(name, false, false, null);

    public bool GotoState(string name, bool restartSame, bool pauseCurrent) => GotoState(name, restartSame, pauseCurrent, null);

    /// <summary>Whether the switch, the restart or the taking in took place. Writes "name" into the parameters.</summary>
    public bool GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg)
    {
        cfg ??= PlainParameters(name);
        cfg.SetString("name", name);
        if (IsCurrentState(name))
        {
            if (restartSame) m_curState!.Restart(cfg);
            return restartSame;
        }
        if (GetState(name) is not { } found) return GotoDefaultState(name);

        m_nextState = found;
        if (m_curState is { } left)
        {
            if (pauseCurrent)
            {
                PushCurrentState();
            }
            else if (!left.CanTransferTo(name, cfg) && !cfg.GetBool("force"))
            {
                return false;
            }
            else if (left.CanComposite(name, cfg))
            {
                left.AddCompatibleState(cfg);
                return true;
            }
            else
            {
                left.End();
            }
        }
        m_curState = found;
        found.Start(cfg);
        return true;
    }

    /// <summary>Ends the current state and goes on with the one pushed last, or with the default one.</summary>
    public void ResumeLastState()
    {
        if (m_stateStack.TryPop(out T? last))
        {
            m_curState?.End();
            m_curState = last;
            last.Resume();
        }
        else if (m_defState is not null)
        {
            m_curState?.End();
            m_curState = m_defState;
            m_defState.Start(NULL_CFG);
        }
    }

    /// <summary>Pauses the current state and keeps it on the stack; it stays current until another is set.</summary>
    public void PushCurrentState()
    {
        if (m_curState is null) return;
        PauseCurrentState();
        m_stateStack.Push(m_curState);
    }

    public void PauseCurrentState()
    {
        if (m_curState is { } s && !s.IsPause()) s.Pause();
    }

    public void ResumeCurrentState()
    {
        if (m_curState is { } s && s.IsPause()) s.Resume();
    }

    public string GetLastState() => m_stateStack.TryPeek(out T? last) ? last.name : m_defState?.name ?? "";

    public void OnLogicFrameUpdate() => Running?.OnLogicFrameUpdate();
    public void OnRenderFrameUpdate() => Running?.OnRenderFrameUpdate();
    public void OnLateLogicFrameUpdate() => Running?.OnLateLogicFrameUpdate();
    public void OnLateRenderFrameUpdate() => Running?.OnLateRenderFrameUpdate();
    public void OnSmartUpdate() => Running?.OnSmartUpdate();
    public void OnEvent(JsonTree e) => m_curState?.OnEvent(e);

    public IEnumerator<KeyValuePair<string, T>> GetEnumerator() => m_stateTable.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>A start without parameters uses the state's own tree again: fights switch states all the time.</summary>
    private JsonTree PlainParameters(string name)
    {
        if (GetState(name) is not { } found) return new JsonTree();
        // With more than the name in it, somebody has written into it.
        if (found.PlainParameters is { Count: 1 } plain) return plain;
        return found.PlainParameters = JsonTree.Create("name", name);
    }

    private bool GotoDefaultState(string missing)
    {
        if (m_defState is not null) return GotoState(m_defState.name);
        Log.Exception(new InvalidOperationException("fail to find state " + missing));
        return false;
    }
}
