using System.Reflection;

namespace Dravo.Client;

/// <summary>The game states and the switches between them.</summary>
public sealed partial class GlobalManager
{
    public void GotoState(string name, bool restartState, JsonTree? cfg)
    {
        Log.Info("game goto state:" + name);
        m_fsm.GotoState(name, restartState, false, cfg);
        cur_state_name = currentState?.name ?? "";
    }

    /// <summary>Without a line in the log.</summary>
    public void GotoState(string name, JsonTree? cfg) => m_fsm.GotoState(name, false, false, cfg);

    /// <summary>Switches and yields the state once it has finished starting.</summary>
    public IEnumerator GotoStateAsync(string name, JsonTree? cfg)
    {
        GotoState(name, false, cfg);
        return WaitForStart();
    }

    /// <summary>Enters a battle; one of the same mode that still runs is ended and begun again.</summary>
    public void StartBattle(string type, JsonTree? ps) => GotoState(type, true, ps);

    public IEnumerator StartBattleAsync(string type, JsonTree? ps)
    {
        StartBattle(type, ps);
        return WaitForStart();
    }

    private IEnumerator WaitForStart()
    {
        while (currentState is not { isStartOK: true }) yield return null;
        yield return currentState;
    }

    private void AddStates()
    {
        foreach ((string name, ConstructorInvoker make) in MarkedTypes.MakersByName<GameStateAttribute>(Floors.All, typeof(string), typeof(XSmartBehaviour)))
            m_fsm.AddState((GameState)make.Invoke(name, this));
        m_fsm.SetDefaultState(SN_UPDATE);
    }
}
