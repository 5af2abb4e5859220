namespace Dravo.Client;

/// <summary>Rolls a number from one value to another, unless somebody writes another one meanwhile.</summary>
public sealed class XCounter : Component
{
    public enum STATE { IDLE = 0, RUN = 1, OVER = 2 }

    private int m_initValue;
    private int m_targetValue;
    private float m_duration;
    private double m_startTime;
    private Label? m_label;
    private STATE m_state;
    private string m_shown = "";

    [Layout] public string before_string { get; set; } = "";

    [Layout] public string after_string { get; set; } = "";

    /// <summary>Key of a text that takes the number as {0}; the texts before and after are not used then.</summary>
    [Layout] public string format_string { get; set; } = "";

    public bool isCounting => m_state == STATE.RUN;

    public void StartCount(int initValue, int targetValue, float duration)
    {
        (m_initValue, m_targetValue, m_duration) = (initValue, targetValue, duration);
        m_startTime = World.Current.Clock.Time;
        m_label = Object.GetComponent<Label>();
        m_shown = m_label?.Text ?? "";
        m_state = STATE.RUN;
    }

    public void Stop() => m_state = STATE.IDLE;

    /// <summary>Pulses with the count.</summary>
    public void StartTween(float gianScale)
    {
        if (Object.GetComponent<TweenScale>() is not { } tween) return;
        tween.Duration = m_duration;
        tween.Finished = tween.ResetToBeginning;
        tween.PlayForward();
    }

    /// <summary>After all others have written. Who writes the number to which it rolls lets it go on.</summary>
    protected override void OnLateFrame()
    {
        if (m_state != STATE.RUN) return;
        if (m_label?.Text is { } text && text != m_shown && text != TextOf(m_targetValue))
        {
            Stop();
            return;
        }
        float passed = (float)(World.Current.Clock.Time - m_startTime);
        float t = m_duration > 0 ? Math.Clamp(passed / m_duration, 0, 1) : 1;
        int n = (int)MathF.Round(m_initValue + (m_targetValue - m_initValue) * t);
        if (t >= 1 || n >= m_targetValue)
        {
            n = m_targetValue;
            m_state = STATE.OVER;
        }
        Show(n);
    }

    private void Show(int n)
    {
        if (m_label.IsAlive()) m_label.Text = m_shown = TextOf(n);
    }

    private string TextOf(int n) => format_string.Length > 0 ? Localization.Get(format_string, n) : before_string + WidgetEx.Digits(n) + after_string;
}
