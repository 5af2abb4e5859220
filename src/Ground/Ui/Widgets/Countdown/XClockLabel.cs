namespace Dravo.Client;

/// <summary>Shows the device's time of day.</summary>
public sealed class XClockLabel : Component
{
    private Label? m_label;
    private int m_second = -1;

    protected override void OnEnabled() => m_label ??= Object.GetComponent<Label>();

    protected override void OnFrame()
    {
        DateTimeOffset now = World.Current.Clock.LocalNow;
        // The text only changes with the second.
        if (m_label is null || now.Second == m_second) return;
        m_second = now.Second;
        m_label.Text = $"{now.Hour:D2}:{now.Minute:D2}:{now.Second:D2}";
    }
}
