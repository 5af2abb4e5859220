namespace Dravo.Client;

/// <summary>
/// Runs one lesson of the tutorial at a time: rows of "guide_list", from the first that its row in "guide_type" names to the
/// last that can be found. Each row is a command, see <see cref="s_commands"/>.
/// </summary>
public sealed partial class GuideManager : XSmartBehaviour
{
    private static GuideManager? s_instance;

    public static GuideManager instance => s_instance ?? throw new InvalidOperationException("the client is not running");

    protected override void OnCreated() => s_instance = this;

    public enum STATE { IDLE = 0, IN_GUIDE = 1, CANCEL = 2 }

    /// <summary>Seconds between two looks at what a step waits for.</summary>
    private const float Often = 0.1f, Seldom = 0.2f;

    /// <summary>Ends at once or tells what to wait for.</summary>
    private delegate IEnumerator? Command(GuideManager guide, JsonTree step);

    private static readonly Dictionary<string, Command> s_commands = ScreenCommands().Concat(BattleCommands()).ToDictionary();

    private string m_guide_step = "";
    private Routine? m_routine;
    private Routine? m_step;
    private JsonTree m_guideTypeCfg = JsonTree.Empty;
    private Action? m_onOver;
    private JsonTree m_ps = JsonTree.Empty;
    private string m_goto = "";

    /// <summary>Each fight has a team of its own.</summary>
    private FormationController? m_held;

    public STATE state { get; private set; }

    /// <summary>Nobody is taught: for pictures, and for tests that play by themselves.</summary>
    public bool isMuted { get; set; }

    private static BattleState? Battle => GlobalManager.instance.currentBattleState;

    /// <summary>A hand that came between a press and its release would take the click.</summary>
    internal static bool IsPressing => World.Current.Input.TouchCount > 0;

    public bool IsInGuide() => state == STATE.IN_GUIDE;

    /// <summary>Also while a cancelled one comes to its end.</summary>
    internal bool HasLesson => state != STATE.IDLE;

    /// <summary>A fight stands still because of what a lesson shows, also when the player has looked into the pause meanwhile.</summary>
    public bool HoldsBattle => m_held.IsAlive() && m_held == Battle?.aPlayerFormation;

    /// <summary>Forgets a running lesson.</summary>
    public void Init()
    {
        (state, m_held) = (STATE.IDLE, null);
        m_routine?.Stop();
        m_step?.Stop();
    }

    /// <param name="ps">What the lesson is about, such as a "hero_id".</param>
    /// <param name="on_over">Called at its end, also after it was cancelled.</param>
    public void StartGuide(string guide_name, JsonTree ps, Action? on_over)
    {
        if (state != STATE.IDLE || isMuted) return;
        if (ConfigManager.tables.Row<GuideTypeRow>(guide_name) is not { } row)
        {
            Log.Error("guide cfg not found " + guide_name);
            return;
        }
        (m_guideTypeCfg, m_onOver, m_ps) = (row, on_over, ps);
        m_routine = StartRoutine(__do_guide());
    }

    public void StopGuide(string guideTypeID)
    {
        if (m_guideTypeCfg.GetString("id") == guideTypeID) CancelGuide();
    }

    /// <summary>The step that runs comes to its end first.</summary>
    public void CancelGuide()
    {
        if (state == STATE.IN_GUIDE) state = STATE.CANCEL;
    }

    public void PauseBattle()
    {
        m_held = Battle?.aPlayerFormation;
        Battle?.Pause();
    }

    /// <summary>What the player himself has stopped goes on when he says so.</summary>
    public void ResumeBattle()
    {
        m_held = null;
        if (!UIBattlePause.IsShown) Battle?.Resume();
    }

    public void ShowCurrentState()
    {
        Log.Info("state:" + state);
        if (!JsonTree.IsNullOrEmpty(m_guideTypeCfg)) Log.Info("cfg :" + m_guideTypeCfg);
    }

    public override IEnumerator Test()
    {
        StartGuide("new_actor_guide", new JsonTree(), null);
        yield break;
    }

    private IEnumerator __do_guide()
    {
        state = STATE.IN_GUIDE;
        Log.Info("guide start:" + m_guideTypeCfg.GetString("id"));
        string id = m_guideTypeCfg.GetString("first_id");
        while (ConfigManager.tables.Row<GuideListRow>(id) is { } step)
        {
            m_guide_step = id;
            while (UIBattlePause.IsShown) yield return null;
            if (state == STATE.CANCEL) break;
            if (step.IsPauseBattle) PauseBattle();
            else ResumeBattle();
            m_goto = "";
            // A routine of its own: an error in it ends only this step.
            if (Begin(step) is { } waiting) yield return m_step = StartRoutine(waiting);
            id = NextStep(m_goto.Length > 0 ? m_goto : id);
        }
        m_onOver?.Invoke();
        ResumeBattle();
        state = STATE.IDLE;
    }

    private IEnumerator? Begin(GuideListRow step)
    {
        string name = step.Command;
        try
        {
            return s_commands.TryGetValue(name, out Command? command) ? command(this, step) : throw new InvalidDataException("unknown guide command:" + name);
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return null;
        }
    }

    /// <summary>The number at the end goes up by one and loses its underscore; without a number nothing follows.</summary>
    public static string NextStep(string id)
    {
        int line = id.LastIndexOf('_');
        return int.TryParse(id.AsSpan(line + 1), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) && number < int.MaxValue
            ? string.Concat(id.AsSpan(0, Math.Max(line, 0)), (number + 1).ToString(CultureInfo.InvariantCulture)) : "";
    }

    /// <summary>What a step points at. "{0}" stands for what the lesson is about, such as a hero's id.</summary>
    public string GetWidgetpath(JsonTree guide_cfg, JsonTree ps)
    {
        string path = guide_cfg.GetString("widget_path");
        string source = guide_cfg.GetString("widget_path_condition");
        if (source.Length == 0) return ps.GetString("widget_path") is { Length: > 0 } given ? given : path;
        SceneObject? player = GlobalManager.main_actor;
        string value = source switch
        {
            "on_daily_task_cave_scroll" => Text(GlobalManager.todayResetTime.WeekDay()),
            "property" => Text(player?.GetPropController()?.GetInt(guide_cfg.GetString("property")) ?? 0),
            "mainline_not_use_hero_id" => player?.GetMainlineController()?.GetTeamNotUseHeroID() ?? "",
            "master_hero_id" => player?.GetPropController()?.GetString("master_hero") ?? "",
            _ => ps.GetString(source),
        };
        return path.Length == 0 ? value : path.Replace("{0}", value, StringComparison.Ordinal);
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static IEnumerator Until(Func<bool> holds, float interval)
    {
        while (!holds()) yield return new WaitSeconds(interval);
    }
}

public static class GuideRoot
{
    extension(GlobalManager)
    {
        public static GuideManager guideMgr => GuideManager.instance;
    }
}
