/*
 * Wires the buttons and fields of the test window to server commands, test runs, other test
 * screens and diagnostics, and shows the server time with the latest log lines. OnStart attaches
 * the listeners, those of the two command tables included. Between OnShow and OnClose the window
 * listens to the log: Note puts shortened lines into a queue, and each rendered frame writes that
 * queue to a label. The queue is the only state shared with other threads.
 */
using System.Collections.Concurrent;

namespace Dravo.Client;

/// <summary>The testers' console: changes the player's own role on the server, moves its clock and starts test battles.</summary>
[Screen("TestUI")]
public sealed partial class UITest : XUI
{
    private const int ShownLines = 5;
    private const int LongestLine = 130;
    private const int ShownKinds = 15;
    private const string CommandLine = "debug.command";

    /// <summary>Other threads write to the log, too.</summary>
    private readonly ConcurrentQueue<string> m_lines = new();

    /// <summary>Beyond the life of this window: what runs the commands remembers the last number.</summary>
    private static int s_lastCommand;

    /// <summary>
    /// Null before there is a main actor. Callers use "?.", which also skips the arguments, so a
    /// click then doesn't even read its input fields.
    /// </summary>
    private static CombatTestController? Controller => GlobalManager.main_actor?.GetTestController();

    public static void Show() => UIMgr.instance.ShowUI("TestUI");

    public override void OnStart()
    {
        base.OnStart();
        foreach ((string button, string command, string keys) in s_commands) xButton(button).SetListener(() => Send(button, command, keys));
        foreach ((string button, int seconds) in s_clock) xButton(button).SetListener(() => MoveClock(seconds));
        xButton("total_test").SetListener(TotalTest);
        xButton("test_combat").SetListener(() => Controller?.TestCombat2(Number("level")));
        xButton("AutoCombatTest").SetListener(TestManager.instance.AutoCombatTest);
        xButton("play_mainline").SetListener(static () => TestManager.instance.TestMainline());
        xButton("TestBloodBattle").SetListener(static () => TestManager.instance.TestController("BloodBattleController"));
        xButton("monkey_test").SetListener(static () => MonkeyTest.instance?.StartMonkeyTest());
        xButton("combatReport").SetListener(ShowReports);
        xButton("rankArena").SetListener(UIRankArenaTest.Show);
        xButton("refreshResource").SetListener(UIRefreshResourceTest.Show);
        xButton("figures").SetListener(UIFigurePreview.Show);
        xButton("skills").SetListener(static () => Controller?.TrySkills());
        xButton("playground").SetListener(UIPlayground.Test);
        xButton("web_page").SetListener(Measure<HttpClientTest>);
        xButton("memory").SetListener(ShowMemory);
        xButton("resources").SetListener(DebugManager.DumpResourceInfo);
        xButton("profiler").SetListener(static () => Tell(DebugManager.GetProfilerInfo()));
        xButton("purchase").SetListener(TestManager.instance.GooglePlayTest);
        xWidget<InputField>("command")!.Submitted = Command;
        xButton("loop_rate").SetListener(Measure<TestTargetFrame>);
        // Runs at each change of the text, so half-typed input such as "" or "-" is ignored and
        // the last valid scale stays. The invariant culture makes "0.5" one half on every machine.
        xWidget<InputField>("time_scale")!.Changed += text =>
        {
            if (float.TryParse(text, CultureInfo.InvariantCulture, out float scale)) TestManager.instance.time_scale = scale;
        };
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Removing first keeps one subscription even if the window is shown twice without a close;
        // otherwise each log line would appear twice. Removing a handler that isn't there does
        // nothing.
        Log.Written -= Note;
        Log.Written += Note;
    }

    public override void OnClose(XEvent e)
    {
        Log.Written -= Note;
        base.OnClose(e);
    }

    public override void OnRenderFrameUpdate()
    {
        xLabel("now")!.Text = GlobalManager.serverUTCTime.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        // Enumerating the concurrent queue works on a snapshot, so a thread that logs meanwhile
        // can't break the join.
        xLabel("log")!.Text = string.Join('\n', m_lines);
    }

    /// <summary>Begins anew each time; the log tells the result.</summary>
    private void Measure<T>() where T : Component, new()
    {
        // A component left from an earlier click goes first, so that the new one starts with fresh
        // state.
        Object.GetComponent<T>()?.Destroy();
        Object.AddComponent<T>();
    }

    public void TotalTest()
    {
        UIMgr.instance.CloseUI(uiName);
        TestManager.instance.TotalTest();
    }

    /// <summary>What is typed again runs again, so each gets a number.</summary>
    private void Command(string text)
    {
        // Text that begins with a brace, after any blanks, is passed on unchanged. Other text is
        // wrapped: "foo" typed twice becomes "cmd foo n 1", then "cmd foo n 2", so the property
        // differs each time.
        XLocalDebugger.instance.SetSystemProperty(CommandLine, text.TrimStart() is ['{', ..] ? text : $"cmd {text} n {++s_lastCommand}");
        // Comes after the set, since this call is given only the property's name.
        XLocalDebugger.instance.CheckGetSystemProperty(CommandLine);
    }

    /// <summary>The kinds of which there are most; the log gets each object.</summary>
    private void ShowMemory()
    {
        Object.GetOrAddComponent<DetectLeaks>().Print();
        // Count sorts by frequency, so the first 15 lines are the most frequent kinds. The box
        // opens at once, while the log gets its list of objects only after the end of a frame.
        Tell(string.Join('\n', DetectLeaks.Count().Split('\n').Take(ShownKinds)));
    }

    private static void Tell(string text)
    {
        Log.Info(text);
        UIMgr.instance.ShowMessageBox(text);
    }

    /// <summary>The battles of any player in one mode.</summary>
    private void ShowReports() => UIBattleReport.Show(Text("actor_uid"), s_reportModes[Number("combatMode")]);

    /// <summary>
    /// Covers a window destroyed without OnClose; the static event would otherwise keep it alive
    /// and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => Log.Written -= Note;

    /// <summary>
    /// Runs on the thread that wrote the log, so it touches only the queue and leaves the label to
    /// the frame update.
    /// </summary>
    private void Note(string text, string stackTrace, LogLevel level)
    {
        string line = text.ReplaceLineEndings(" ");
        // Line breaks are gone by now, so one entry is one row. A text of 200 characters keeps its
        // first 130 and gets an ellipsis.
        m_lines.Enqueue(line.Length > LongestLine ? line[..LongestLine] + "…" : line);
        // One line comes in and at most one goes out: the sixth pushes out the oldest and five
        // remain.
        if (m_lines.Count > ShownLines) m_lines.TryDequeue(out _);
    }
}
