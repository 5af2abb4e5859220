/*
 * Moves a slider evenly between two shares over a number of seconds and writes the matching texts.
 * The StartCountDown overloads work out the first and last share and hand them to Run, or call
 * Stand when no whole second is left. Run notes the start time; each frame then computes the value
 * afresh from the time passed, so uneven frames add no error. At the end the frame update stops
 * the run and invokes the finish callback.
 */
namespace Dravo.Client;

/// <summary>
/// A bar that empties or fills in a number of seconds: cooldowns, buildings, marches. It follows the server's clock: in a
/// run of days the step of one frame would be too small to add up.
/// </summary>
public sealed class XCountDownSlideBar : XUIBehaviour
{
    public delegate string XCountDownTextFormat(int cur, int max);

    public enum STATE { START_SLIDE = 0, STOP_SLIDE = 1 }

    private Slider? m_sliderBar;
    private STATE m_state = STATE.STOP_SLIDE;
    private double m_from;
    private double m_targetValue;
    private int m_seconds;
    private DateTime m_startTime;
    private SceneObject? m_barInfo;
    private SceneObject? m_percent;
    private Action? m_cb;
    private XCountDownTextFormat? m_formatCb;

    public void StartCountDown(int seconds) => StartCountDown(seconds, true);

    public void StartCountDown(int seconds, bool isCountDown)
    {
        // Stand also ends a run in progress, and it does not invoke the finish callback.
        if (seconds < 1) Stand(isCountDown ? 0 : 1);
        else Run(isCountDown ? 1 : 0, isCountDown ? 0 : 1, seconds);
    }

    /// <summary>What is left of a longer run.</summary>
    public void StartCountDown(int seconds, int totalSeconds, bool isCountDown)
    {
        if (seconds < 1 || totalSeconds < 1)
        {
            Stand(isCountDown ? 0 : 1);
            return;
        }
        // With 30 of 120 seconds left, elapsed is 0.75: a countdown goes from 0.25 to 0, a filling
        // bar from 0.75 to 1, both in 30 seconds.
        double elapsed = (totalSeconds - seconds) / (double)totalSeconds;
        Run(isCountDown ? 1 - elapsed : elapsed, isCountDown ? 0 : 1, seconds);
    }

    /// <summary>Called at the end of every run.</summary>
    public void SetOnFinish(Action? cb) => m_cb = cb;

    public void FormatBarInfoText(XCountDownTextFormat cb) => m_formatCb = cb;

    public void SetSlideValue(float value)
    {
        if (FindSlider() is { } slider) slider.Value = value;
    }

    public float GetSlideValue() => FindSlider()?.Value ?? 0;

    public override void OnStart()
    {
        base.OnStart();
        m_barInfo = xSubObject("BarInfo");
        m_percent = xSubObject("percent");
        m_barInfo?.SetActive(false);
        m_percent?.SetActive(true);
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_state != STATE.START_SLIDE) return;
        if (TimeMgr.Now < m_startTime) m_startTime = TimeMgr.Now; // the clock had been ahead when it began
        double passed = Math.Clamp((TimeMgr.Now - m_startTime).TotalSeconds / m_seconds, 0, 1);
        float v = (float)(m_from + (m_targetValue - m_from) * passed);
        SetSlideValue(v);
        ShowTexts(v);
        if (passed < 1) return;
        // Stopped before the callback, which may start the next run; the other way round would
        // stop that run at once.
        m_state = STATE.STOP_SLIDE;
        m_cb?.Invoke();
    }

    private void Run(double from, double to, int seconds)
    {
        m_from = from;
        m_targetValue = to;
        m_seconds = seconds;
        m_startTime = TimeMgr.Now;
        SetSlideValue((float)from);
        m_state = STATE.START_SLIDE;
    }

    private void Stand(float value)
    {
        m_state = STATE.STOP_SLIDE;
        SetSlideValue(value);
    }

    private void ShowTexts(float v)
    {
        if (m_barInfo is { ActiveSelf: true } && m_barInfo.GetComponentInChildren<Label>() is { } info)
        {
            int cur = (int)MathF.Round(v * m_seconds);
            info.Text = m_formatCb?.Invoke(cur, m_seconds) ?? $"{cur}/{m_seconds}";
        }
        // Cuts off the fraction of a percent rather than rounding: 0.678 gives 0.67.
        if (m_percent is { ActiveSelf: true } && m_percent.GetComponentInChildren<Label>() is { } percent) percent.Text = LocalizationMgr.Habits.Percent((int)(v * 100) / 100d);
    }

    /// <summary>
    /// Looked up on first use, so that a value can be set before OnStart. While none is found, each
    /// call searches again.
    /// </summary>
    private Slider? FindSlider() => m_sliderBar ??= Object.GetComponentInChildren<Slider>(includeInactive: true);
}
