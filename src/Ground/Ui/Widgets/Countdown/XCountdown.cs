using SkiaSharp;

namespace Dravo.Client;

/// <summary>
/// A time label that steps once a second down to zero, or up to an end. It shows the distance on the server's clock, so that
/// it is right after any pause and at any game speed. Derived classes may take the rest from elsewhere.
/// </summary>
public partial class XCountdown : XUIBehaviour
{
    public enum STATE { RUN = 0, Timer = 1, Special = 2, OVER = 3 }

    private const int FlashFrom = 5;

    /// <summary>By so much the server's clock may fall back without a word: that is how long answers take.</summary>
    private const int Slack = 3;

    [Layout] private SKColor m_color = SKColors.White;
    protected int m_remainingSeconds;
    private STATE m_state = STATE.OVER;
    private MODE m_mode;
    private Label? m_label;
    private bool m_increaseOrReduce;
    private int m_maxSeconds;
    private int m_startSeconds;
    private DateTime m_startTime;
    private bool m_isToMoment;
    private int m_ticks;
    private int m_shownSeconds;
    private Action? m_cb;
    private Action? timeCb;
    private int timer;
    private int fixedCount;
    private int reduceTime;

    /// <summary>Texts before and after the time, and an outer format that takes all of it as {0}. Set them before the start.</summary>
    [Layout] public string before_string { get; set; } = "";

    [Layout] public string after_string { get; set; } = "";

    [Layout] public string stringFormatStr { get; set; } = "";

    /// <summary>The last five seconds swing between the label's colour and red.</summary>
    [Layout] public bool flash { get; set; }

    public int remainingSeconds => m_remainingSeconds;

    /// <summary>A count started at 0 shows its text and never calls back.</summary>
    public void StartCountdown(int remain_seconds, MODE mode, Action? cb)
    {
        Begin(Math.Max(0, remain_seconds), mode, cb, isIncrease: false);
        if (m_remainingSeconds > 0) return;
        m_cb = null;
        m_state = STATE.OVER;
    }

    /// <summary>Shows 0 and calls back when the server's clock has reached the end, not before.</summary>
    public void StartCountdown(DateTime endTime, MODE mode, Action? cb = null)
    {
        int seconds = XDateEx.SecondsTo(endTime);
        StartCountdown(seconds, mode, cb);
        if (seconds <= 0) return;
        m_startTime = endTime.AddSeconds(-seconds);
        m_isToMoment = true;
    }

    public void StartCountdown(DateTime startTime, DateTime endTime, MODE mode, Action? cb) =>
        StartCountdown(XDateEx.SecondsTo(endTime, startTime), mode, cb);

    public void StartCountdown(DateTime endTime, Action? cb) => StartCountdown(endTime, GetModeBySeconds(XDateEx.SecondsTo(endTime)), cb);

    public void StartCountdown(int seconds, Action? cb) => StartCountdown(seconds, GetModeBySeconds(seconds), cb);

    public void StartCountdown(int seconds, MODE mode) => StartCountdown(seconds, mode, null);

    public void ResetTo(int seconds) => StartCountdown(seconds, GetModeBySeconds(seconds), null);

    /// <summary>Also calls back at once and then every so many seconds.</summary>
    public void StartCountdownTimer(int seconds, MODE mode, int update_time, Action updateCb, Action? cb)
    {
        timeCb = updateCb;
        timer = update_time;
        fixedCount = 0;
        StartCountdown(seconds, mode, cb);
        m_state = STATE.Timer;
        updateCb();
    }

    /// <summary>Ends early, when so many seconds are left.</summary>
    public void StartCountdownSpecial(int showSeconds, int reduceTime, MODE mode, Action? cb)
    {
        this.reduceTime = reduceTime;
        StartCountdown(showSeconds, mode, cb);
        m_state = STATE.Special;
    }

    /// <param name="maxSeconds">-1 ends at the first step.</param>
    public void StartIncrease(int seconds, MODE mode, Action? cb, int maxSeconds)
    {
        m_maxSeconds = maxSeconds == -1 ? seconds : maxSeconds;
        Begin(m_maxSeconds == -1 ? seconds : Math.Min(seconds, m_maxSeconds), mode, cb, isIncrease: true);
    }

    public void StartIncrease(DateTime startTime, DateTime endTime, MODE mode, Action? cb, int maxSeconds) =>
        StartIncrease(Math.Abs((int)Math.Floor((startTime - endTime).TotalSeconds)), mode, cb, maxSeconds);

    public void StopCountDown()
    {
        m_cb = null;
        (before_string, after_string) = ("", "");
        FlashLabel(false);
        m_state = STATE.OVER;
    }

    public string GetTimeString() => GetTimeString(m_mode, m_remainingSeconds, before_string, after_string, stringFormatStr);

    /// <summary>What the label is to show at a step. An override leaves the stored count alone.</summary>
    public virtual int GetRemainingSeconds()
    {
        if (m_increaseOrReduce) return m_remainingSeconds = Math.Min(m_startSeconds + m_ticks, Math.Max(m_maxSeconds, m_startSeconds));
        return m_remainingSeconds = Math.Max(0, m_startSeconds - m_ticks);
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_state == STATE.OVER) return;
        int passed = GetPassedSeconds();
        if (passed <= m_ticks && passed > m_ticks - Slack) return;
        // The clock had been ahead. What has begun meanwhile goes on from where it is, and all else shows the true rest again.
        if (passed < 0 && !m_isToMoment)
        {
            m_startTime = TimeMgr.Now.AddSeconds(-m_ticks);
            return;
        }
        int steps = Math.Max(0, passed - m_ticks);
        m_ticks = passed;
        Tick(steps);
    }

    /// <summary>Since the start. An override brings clocks that run faster or stand still.</summary>
    protected virtual int GetPassedSeconds() => (int)Math.Floor((TimeMgr.Now - m_startTime).TotalSeconds);

    private void Begin(int seconds, MODE mode, Action? cb, bool isIncrease)
    {
        m_increaseOrReduce = isIncrease;
        m_mode = mode;
        m_remainingSeconds = m_startSeconds = m_shownSeconds = seconds;
        m_startTime = TimeMgr.Now;
        m_isToMoment = false;
        m_ticks = 0;
        m_cb = cb;
        m_label = Object.GetComponent<Label>();
        FlashLabel(false);
        if (m_label is not null)
        {
            m_label.Text = GetTimeString();
            m_label.Colour = m_color;
        }
        m_state = STATE.RUN;
    }

    /// <param name="steps">More than one when the program has slept.</param>
    private void Tick(int steps)
    {
        if (m_state == STATE.Timer && (fixedCount += steps) >= timer)
        {
            fixedCount = 0;
            timeCb?.Invoke();
        }
        if (!m_label.IsAlive()) m_label = Object.GetComponent<Label>();
        int before = m_shownSeconds;
        int remaining = m_shownSeconds = GetRemainingSeconds();
        if (m_state == STATE.Special && remaining <= reduceTime)
        {
            Finish();
            return;
        }
        if (m_label is not null) m_label.Text = GetTimeString(m_mode, remaining, before_string, after_string, stringFormatStr);
        if (m_increaseOrReduce)
        {
            if (m_maxSeconds != -1 && m_maxSeconds == m_remainingSeconds) Finish();
        }
        else if (remaining <= 0)
        {
            Finish();
        }
        else if (flash && remaining <= FlashFrom && before > FlashFrom)
        {
            FlashLabel(true);
        }
    }

    private void Finish()
    {
        m_state = STATE.OVER;
        Action? cb = m_cb;
        // The callback may start the next count on this label.
        m_cb = null;
        cb?.Invoke();
    }

    private void FlashLabel(bool on)
    {
        if (on)
        {
            TweenColour.Begin(Object, 0.5f, new SKColor(255, 0, 0)).Repeat = TweenRepeat.PingPong;
        }
        else if (Object.GetComponent<TweenColour>() is { } tween)
        {
            tween.Enabled = false;
        }
    }
}
