namespace Dravo.Client;

/// <summary>
/// The root of the client and the only way into its logic: it owns the game states and every manager, and drives the
/// current state.
/// </summary>
public sealed partial class GlobalManager : XSmartBehaviour
{
    private static GlobalManager? s_instance;

    public readonly FSM<GameState> m_fsm = new();

    public static GlobalManager instance => s_instance ?? throw new InvalidOperationException("the client is not running");

    public EventController eventService { get; private set; } = null!;

    /// <summary>The same bus as <see cref="eventService"/>.</summary>
    public EventController battleEventService => eventService;

    public BattleTime battleTimeMgr { get; private set; } = null!;

    public static SceneObject? sceneRoot { get; set; }

    public static SceneObject? main_actor { get; set; }

    public static RequestManager requestMgr { get; private set; } = null!;

    public GameState? currentState => m_fsm.current;

    /// <summary>The side's own object during a battle, else the player's object.</summary>
    public static SceneObject? main_combat_actor => main_actor;

    public static bool isQuitting => World.Current.IsQuitting;

    public void Quit() => World.Current.Quit();

    /// <summary>Writes an exception to the log, from where it reaches the server's error report.</summary>
    public static void LogException(Exception ex, JsonTree? ctx = null) => Log.Exception(ex);

    public static void LogError(string error) => Log.Error(error);

    protected override void OnCreated()
    {
        s_instance = this;
        battleTimeMgr = Object.CheckAddComponent<BattleTime>();
        eventService = Object.CheckAddComponent<EventController>();
        eventService.isAutoUpdate = true;
        requestMgr = Object.CheckAddComponent<RequestManager>();
    }

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
    }
}
