namespace Dravo.Client;

/// <summary>Which wave has come, and how long the next one takes. It stays open until the watch ends.</summary>
[Screen("WaveCountDown")]
public sealed class UIWaveCountDown : XUI
{
    private int m_shown;

    /// <param name="wave">From 1.</param>
    public static void Show(int wave) => UIMgr.instance.ShowUI("WaveCountDown", JsonTree.Create("wave", wave));

    [Sample]
    private static void OpenSample() => Show(12);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        SetWave(e.ps.GetInt("wave"));
        StartCountDown(0);
    }

    public void SetWave(int wave) => xLabel("wave")!.Text = Localization.Get("s_wave_index", wave);

    /// <summary>The battle calls it again and again; the seconds are its own, so that they stand still with it.</summary>
    public void StartCountDown(int seconds)
    {
        if (seconds == m_shown) return;
        m_shown = seconds;
        xSubObject("count_down_area")!.SetActive(seconds > 0);
        if (seconds > 0) xLabel("count_down")!.Text = Localization.Get("s_watch_next", seconds);
    }
}
