namespace Dravo.Client;

/// <summary>
/// Parts of a screen that opens come one after the other: ribbons drop, rows and boxes follow each other. All is over before
/// a player could click it, and where nobody watches there is none of it.
/// </summary>
public sealed class Arrival : Component
{
    private const float Length = 0.1f, Step = 0.018f;
    private const int MostSteps = 5;

    private Widget? m_widget;
    private float m_age, m_delay, m_moved, m_alpha, m_shown;

    /// <summary>The program with a window sets it.</summary>
    public static bool IsOn { get; set; }

    /// <summary>How far above its place it begins, in pixels of the interface.</summary>
    [Layout] public float drop;

    /// <param name="place">Its number among those that arrive together.</param>
    public static void Begin(SceneObject part, int place)
    {
        if (!IsOn) return;
        Arrival arrival = part.GetOrAddComponent<Arrival>();
        arrival.Restart(Math.Min(place, MostSteps) * Step);
    }

    /// <summary>For a screen with an entrance of its own.</summary>
    public static void Skip(SceneObject part) => part.GetComponent<Arrival>()?.End();

    protected override void OnEnabled()
    {
        if (drop != 0 && IsOn) Restart(Step * 2);
    }

    protected override void OnDisabled() => End();

    protected override void OnFrame()
    {
        if (m_widget is null) return;
        // What the screen itself has set meanwhile counts.
        if (m_widget.Alpha != m_shown) m_alpha = m_widget.Alpha;
        m_age += World.Current.Clock.UnscaledDeltaTime;
        float share = Math.Clamp((m_age - m_delay) / Length, 0, 1);
        if (share >= 1) End();
        else Show(share);
    }

    private void Restart(float delay)
    {
        End();
        m_widget = Object.GetComponent<Widget>();
        if (m_widget is null) return;
        (m_age, m_delay, m_alpha) = (0, delay, m_widget.Alpha);
        Show(0);
    }

    private void Show(float share)
    {
        m_widget!.Alpha = m_shown = m_alpha * share;
        if (drop == 0) return;
        float above = drop * (1 - share) * (1 - share);
        Object.LocalPosition += new Vector3(0, above - m_moved, 0);
        m_moved = above;
    }

    private void End()
    {
        if (m_widget is not { } widget) return;
        m_widget = null;
        if (widget.Alpha == m_shown) widget.Alpha = m_alpha;
        m_moved = 0;
        // The layout may have put it in its place while it was on its way there.
        if (drop != 0) widget.InvalidateLayout();
    }
}
