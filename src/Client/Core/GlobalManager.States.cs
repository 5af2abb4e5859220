namespace Dravo.Client;

/// <summary>The game states and the switches between them.</summary>
public sealed partial class GlobalManager
{
    /// <summary>Modes whose battles all run the same way.</summary>
    private static readonly string[] s_generalBattles =
    [
        SN_ARENA, SN_TWM, SN_BABEL, SN_FRIEND_COMBAT, SN_AUTO_COMBAT, SN_CASTLE_COMBAT, SN_RANK_ARENA_SIXTEEN, SN_MAINLINE,
        SN_BLOOD_BATTLE, SN_UNION_BOSS, SN_WORLD_BOSS, SN_SKILL, SN_TEST_COMBAT_2,
    ];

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
        m_fsm.AddState(new UpdateState(SN_UPDATE, this));
        m_fsm.AddState(new UserPlatformLoginState(SN_PLATFORM_LOGIN, this));
        m_fsm.AddState(new HistoricalBackgroundState(SN_APP_BACKGROUND, this));
        m_fsm.AddState(new RoleCreateState(SN_ROLE_CREATE, this));
        m_fsm.AddState(new RoleSelectState(SN_ROLE_SELECT, this));
        m_fsm.AddState(new EnterWorldState(SN_ENTER_SERVER, this));
        m_fsm.AddState(new CityStateV2(SN_CITY, this));
        m_fsm.AddState(new RegionSelectState(SN_REGION_SELECT, this));
        foreach (string name in s_generalBattles) m_fsm.AddState(new GeneralBattleState(name, this));
        m_fsm.AddState(new EndlessBattleState(SN_ENDLESS, this));
        m_fsm.AddState(new PlayBackBattleState(SN_PLAYBACK, this));
        m_fsm.AddState(new GeneralBattleState(SN_EDITOR, this));
        m_fsm.SetDefaultState(SN_UPDATE);
    }
}
