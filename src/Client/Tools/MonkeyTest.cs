/*
 * Sends chance clicks and drags to the interface from a routine that plays one round after another
 * until its limit. A round picks a listening object under a random point, moves the one shared
 * touch there and then calls a click or the object's drag handler. When nothing can be found twice
 * running, or a long stretch of rounds has passed, the current state is asked to go back to its
 * last screen. Meanwhile SmartUpdate remembers the running time scale, which the routine puts back
 * in each round, so a game paused by a click goes on.
 */
namespace Dravo.Client;

/// <summary>Clicks and drags whatever is on the screen, by chance, to find faults that nobody looks for.</summary>
public sealed class MonkeyTest : XSmartBehaviour
{
    private const int MAX_WAIT_TIMES = 50;
    private const int RoundsOnOneWay = 500;
    private const int FramesPerSecond = 60;
    private const float ShortWait = 2;

    /// <summary>Of a hundred finds, how many count. What is not here always does.</summary>
    private static readonly Dictionary<string, int> s_uiProb = new() { ["ScreenModalShade"] = 10, ["UI"] = 5, ["ui"] = 5, ["PauseBtn"] = 1 };

    /// <summary>
    /// Tried in this order, each with a roll of its own: below 60 clicks, otherwise a second roll
    /// below 40 drags, and if both fail it is a click after all. Drags therefore come in roughly 16
    /// of 100 events, not 40, even where dragging is possible.
    /// </summary>
    private static readonly (string Event, int Chance)[] s_eventProb = [("OnClick", 60), ("OnDrag", 40)];

    private readonly Touch m_touch = new(0);
    private readonly int m_maxEvents = 100000;
    private int m_cur;
    private float m_timeScale = 1;
    private Routine? m_last;

    public static MonkeyTest? instance { get; private set; }

    /// <summary>Events sent since the test began.</summary>
    public int m_succ { get; private set; }

    public bool isRunning => m_last is { IsDone: false };

    private static GameClock Clock => World.Current.Clock;

    public override void OnStart()
    {
        base.OnStart();
        instance = this;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        // Zero is not remembered, since putting it back would keep the game paused.
        if (Clock.TimeScale > 0) m_timeScale = Clock.TimeScale;
    }

    /// <param name="maxCount">One more than the rounds to play; -1 for a very long test.</param>
    public void StartMonkeyTest(int maxCount = -1)
    {
        // Two routines at once would share the touch and both counters, so a running test ends
        // first.
        StopMonkeyTest();
        m_last = StartRoutine(__monkey_test(maxCount));
    }

    public void StopMonkeyTest()
    {
        m_last?.Stop();
        m_last = null;
    }

    private IEnumerator __monkey_test(int maxEventCount)
    {
        (m_cur, m_succ) = (1, 0);
        m_touch.Position = World.Current.Input.PointerPosition;
        int began = Clock.FrameCount;
        int limit = maxEventCount == -1 ? m_maxEvents : maxEventCount;
        // Counting starts at 1, so a limit of 11 plays ten rounds and a limit of 1 none.
        while (m_cur < limit)
        {
            // Frames with input switched off use up no round.
            if (!UIMgr.isInputEnabled)
            {
                yield return null;
                continue;
            }
            // Tested before the count goes up, so it first holds at 500, after 499 rounds, and
            // cannot hold twice for the same count.
            if (m_cur % RoundsOnOneWay == 0)
            {
                Log.Info($" {RoundsOnOneWay} round skip,{Clock.FrameCount},return to last ui");
                GlobalManager.instance.currentState?.ReturnToLastUI();
                yield return new WaitSeconds(ShortWait);
            }
            m_cur++;
            (Clock.TargetFrameRate, Clock.TimeScale) = (FramesPerSecond, m_timeScale);
            // A screen may still be changing, so a failed search gets a second try after a pause.
            // The round counts even if both fail, while m_succ grows only with events sent.
            if (!__InjectEvent())
            {
                yield return new WaitSeconds(ShortWait);
                if (!__InjectEvent())
                {
                    Log.Info($"{Clock.FrameCount},return to last ui");
                    GlobalManager.instance.currentState?.ReturnToLastUI();
                    yield return new WaitSeconds(ShortWait);
                }
            }
            yield return null;
        }
        Log.Info($"monkey test over used_f={Clock.FrameCount - began}");
    }

    /// <summary>
    /// False if no object was found, and then the touch stays as it was. Otherwise the touch is
    /// complete and current before the event goes out, because handlers may read it; its former
    /// place becomes LastPosition.
    /// </summary>
    private bool __InjectEvent()
    {
        if (__SelectObject(out Vector2 at) is not { } found) return false;
        (m_touch.LastPosition, m_touch.Position) = (m_touch.Position, at);
        m_touch.Pressed = m_touch.Hovered = found;
        Touch.Current = m_touch;
        __TriggerEvent(found);
        return true;
    }

    private static SceneObject? __SelectObject(out Vector2 pos)
    {
        // Only the latest object refused by its chance is kept. Hitting it again costs a try but
        // gives no new roll, so a large shade under most points isn't let through by sheer
        // repetition.
        SceneObject? rejected = null;
        Vector2 screen = new(World.Current.Screen.Width, World.Current.Screen.Height);
        pos = default;
        for (int i = 0; i < MAX_WAIT_TIMES; i++)
        {
            pos = new Vector2(GlobalManager.GetRandomRange(0, screen.X), GlobalManager.GetRandomRange(0, screen.Y));
            if (UiInput.Pick(pos) is not { } found || found == rejected || !Listens(found)) continue;
            if (!s_uiProb.TryGetValue(found.Name, out int chance) || GlobalManager.GetRandomRange(1, 100) <= chance) return found;
            rejected = found;
        }
        Log.Info($"{Clock.FrameCount},empty loop, ui object not found!");
        return null;
    }

    private static bool Listens(SceneObject o) => o.GetComponentInChildren<TouchEvents>() is not null || o.GetComponentInChildren<Button>() is not null;

    private void __TriggerEvent(SceneObject go)
    {
        Action<SceneObject, Vector2>? drag = go.GetComponentInChildren<TouchEvents>()?.Drag;
        string chosen = "OnClick";
        foreach ((string name, int chance) in s_eventProb)
        {
            // Skipping the drag where there is no handler is what allows the call through drag
            // below.
            if ((name == "OnDrag" && drag is null) || GlobalManager.GetRandomRange(1, 100) >= chance) continue;
            chosen = name;
            break;
        }
        Log.Info($"{Clock.FrameCount},{go.Name},{chosen}");
        if (chosen == "OnClick") UiInput.Current?.Click(go);
        else drag!(go, m_touch.Delta);
        m_succ++;
    }
}
