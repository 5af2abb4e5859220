namespace Dravo.Client;

/// <summary>
/// The root of the client and the only way into its logic: it owns the game states and every manager, and drives the
/// current state.
/// </summary>
public sealed partial class GlobalManager : XSmartBehaviour
{
    private const int LongestContext = 400;

    private static GlobalManager? s_instance;

    public readonly FSM<GameState> m_fsm = new();

    public static GlobalManager instance => s_instance ?? throw new InvalidOperationException("the client is not running");

    public static bool isRunning => s_instance is not null;

    public static bool isQuitting { get; private set; }

    internal bool isAskingToQuit { get; private set; }

    public BattleTime battleTimeMgr => BattleTime.instance!;

    public GameState? currentState => m_fsm.current;

    /// <summary>The state after the last logged switch.</summary>
    public string cur_state_name { get; private set; } = "";

    /// <summary>Parameters of the loaded level.</summary>
    public JsonTree currentScene { get; set; } = new();

    /// <summary>What the login platform told of the player.</summary>
    public JsonTree userInfo { get; set; } = new();

    public static DateTime serverUTCTime => TimeMgr.instance!.serverUTCTime;

    /// <summary>When this day's limits begin anew.</summary>
    public static DateTimeOffset todayResetTime => XDateEx.GetSpecifiedHourTime(GameDay.StartHour, 0);

    public static DateTimeOffset serverLocalTime => TimeMgr.instance!.GetServerLocalTime();

    /// <summary>What a calendar shows on this game day.</summary>
    public static DateTimeOffset gameDate => GameDay.DateOf(serverLocalTime);

    public static DateTime gameDayStart => gameDate.Midnight().AddHours(GameDay.StartHour).UtcDateTime;

    /// <summary>Writes an exception to the log, from where it reaches the server's error report.</summary>
    /// <param name="ctx">What was being done. A hero's record can be long, so only its beginning is written.</param>
    public static void LogException(Exception ex, JsonTree? ctx = null)
    {
        string? context = ctx?.ToString();
        Log.Exception(ex, context?[..Math.Min(context.Length, LongestContext)]);
    }

    public static void LogError(string error) => Log.Error(error);

    protected override void OnCreated()
    {
        s_instance = this;
        isQuitting = false;
    }

    /// <summary>Not a hook, since those are guarded: half a client must not run, so what goes wrong here ends the start.</summary>
    internal void StartUp(Action<GlobalManager> addManagers)
    {
        Log.Info($"Dravo start...{World.Current.Clock.FrameCount}");
        Log.Written += HandleLog;
        SetCacheClearInterval();
        FindScene();
        AddStates();
        addManagers(this);
        GotoState(SN_UPDATE, false, null);
        StartSmartUpdate();
    }

    protected override void OnDestroyed()
    {
        Log.Written -= HandleLog;
        if (s_instance != this) return;
        s_instance = null;
        ForgetScene();
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        if (!hasFocus) currentState?.LoseFocus();
    }

    protected override void OnApplicationQuit()
    {
        Screen screen = World.Current.Screen;
        Log.Info($"on quit, Screen size {screen.Width},{screen.Height}");
        isQuitting = true;
    }

    public override void OnLateStart()
    {
        FixScreenSize();
        Log.Info($"screen size{World.Current.Screen.Width}x{World.Current.Screen.Height}");
    }

    /// <summary>Guarded by itself: a fault in one state must not stop the clock and all that come after it.</summary>
    public override void OnRenderFrameUpdate()
    {
        try
        {
            BattleTime.instance!.ManualUpdate();
            m_fsm.OnRenderFrameUpdate();
        }
        catch (Exception e)
        {
            LogException(e);
        }
    }

    public override void SmartUpdate()
    {
        try
        {
            m_fsm.OnLogicFrameUpdate();
        }
        catch (Exception e)
        {
            LogException(e);
        }
    }

    /// <summary>What has to wait until the tables and texts are here.</summary>
    public void LateInit()
    {
        TipManager.instance.Init();
        LocalizationMgr.LateStart();
        UIOpenRecordMgr.instance.Init();
        BatteryMgr.instance.LateInit();
    }

    public void Quit()
    {
        Log.Info("quit.");
        eventService.FireEvent("on_exit", JsonTree.Empty);
        World.Current.Quit();
    }

    /// <summary>Asks the player first, once; not while a level loads. Whoever has pressed Escape once too often goes on with Enter, so that key is no answer here.</summary>
    public void AskQuit(Action? cb)
    {
        if (isAskingToQuit || LoadingMgr.instance.GetLoadProgress() < 1) return;
        isAskingToQuit = true;
        UIMgr.instance.ShowMessageBox("s_prompt_quit", MessageBoxMode.OK_CANCEL, answer => Answer(answer.GetInt("btnIndex") == 1 ? cb ?? Quit : null), "", takesEnter: false);

        void Answer(Action? leave)
        {
            isAskingToQuit = false;
            leave?.Invoke();
        }
    }

    public void PauseGame() => World.Current.Clock.TimeScale = 0;

    public void ResumeGame() => World.Current.Clock.TimeScale = 1;

    /// <summary>Makes a window usable again that has become too small.</summary>
    public void FixScreenSize()
    {
        const int smallest = 300;
        Screen screen = World.Current.Screen;
        if (screen.Width >= smallest && screen.Height >= smallest) return;
        screen.SetResolution(Screen.DesignWidth, Screen.DesignHeight);
        Log.Info($"fix screen size{screen.Width}x{screen.Height}");
    }

    /// <summary>Anybody may log, also on another thread; only the main one sends.</summary>
    private void HandleLog(string logString, string stackTrace, LogLevel type)
    {
        if (type != LogLevel.Exception) return;
        string text = logString + "/r/n " + stackTrace;
        ThreadManager.RunOnMainThread(_ => ErrorReport.SendExceptionToServer(new InvalidOperationException(text), null), null);
    }
}
