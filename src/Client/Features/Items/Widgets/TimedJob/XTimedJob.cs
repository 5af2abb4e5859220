using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>
/// Building, making, healing, marching: a bar and the time that is left, both read from the server's clock, so that they are
/// right after any pause. While it runs it can be finished for a price; when it is over it can be collected.
/// </summary>
public sealed class XTimedJob : XPart
{
    /// <summary>Finer steps can't be seen, and each one draws the screen again.</summary>
    private const float BarSteps = 500;

    private DateTime m_start;
    private DateTime m_end;
    private bool m_isRunning;
    private int m_shownSeconds;
    private Slider? m_bar;
    private Action? m_ready;
    private Func<int, int>? m_priceOf;
    private string m_good = "";
    private bool m_canCollect;

    public int remainingSeconds => Math.Max(0, (int)Math.Ceiling((m_end - GlobalManager.serverUTCTime).TotalSeconds));

    /// <param name="ready">Called once at the end; not when the job is over already.</param>
    public XTimedJob Run(DateTime start, DateTime end, Action? ready = null)
    {
        (m_start, m_end, m_ready) = (start, end, ready);
        m_isRunning = end > GlobalManager.serverUTCTime;
        m_shownSeconds = -1;
        Show();
        return this;
    }

    /// <param name="priceOf">The price for the seconds that are left.</param>
    public XTimedJob SetFinishNow(string good, Func<int, int> priceOf, Action finish)
    {
        (m_good, m_priceOf) = (good, priceOf);
        Find<XPriceButton>("finish")?.SetPrice(good, priceOf(remainingSeconds), finish);
        m_shownSeconds = -1;
        Show();
        return this;
    }

    /// <summary>Without it a finished job only says that it is ready.</summary>
    public XTimedJob SetCollect(Action collect)
    {
        m_canCollect = true;
        Part<Button>("collect").SetListener(collect);
        ShowButtons();
        return this;
    }

    public override void OnRenderFrameUpdate()
    {
        if (!m_isRunning) return;
        m_isRunning = m_end > GlobalManager.serverUTCTime;
        Show();
        if (m_isRunning) return;
        Action? ready = m_ready;
        // The callback may start the next job here.
        m_ready = null;
        ready?.Invoke();
    }

    private void Show()
    {
        m_bar ??= Part<Slider>("progress");
        m_bar.Value = MathF.Floor(Progress() * BarSteps) / BarSteps;
        int seconds = m_isRunning ? remainingSeconds : 0;
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        m_bar.Hue = m_isRunning ? BarHue.Experience : BarHue.Health;
        Part<Label>("countdown").Text = m_isRunning ? XCountdown.GetTimeString(XCountdown.GetModeBySeconds(seconds), seconds, "", "", "") : Localization.Get("s_job_ready");
        if (m_isRunning && m_priceOf is not null) Find<XPriceButton>("finish")?.SetPrice(m_good, m_priceOf(seconds));
        ShowButtons();
    }

    private float Progress()
    {
        double whole = (m_end - m_start).TotalSeconds;
        return m_isRunning && whole > 0 ? (float)((GlobalManager.serverUTCTime - m_start).TotalSeconds / whole) : 1;
    }

    private void ShowButtons()
    {
        xSubObject("finish")?.SetActive(m_isRunning && m_priceOf is not null);
        xSubObject("collect")?.SetActive(!m_isRunning && m_canCollect);
    }
}
