/*
 * Holds a number that three buttons change, and tells a callback about it. Setup and buttons both
 * end in UpdateUI, which rewrites the label and then invokes the callback, so a press at a limit
 * reports the same number again.
 */
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Picks a number with the buttons minus, plus and max.</summary>
public sealed class XSelectNumWidget : XUIBehaviour
{
    private int m_minNum;
    private int m_maxNum;
    private int m_interval = 1;
    private int m_num;
    private UIEventCallback? m_cb;

    public int GetNum() => m_num;

    public void SetSelectNumWidget(int min, int max, UIEventCallback? cb) => SetSelectNumWidget(min, max, min, 1, cb);

    /// <summary>The callback hears the starting number at once.</summary>
    public void SetSelectNumWidget(int min, int max, int defaultNum, int interval, UIEventCallback? cb)
    {
        (m_minNum, m_maxNum, m_num, m_interval, m_cb) = (min, max, defaultNum, interval, cb);
        UpdateUI();
    }

    public override void OnStart()
    {
        base.OnStart();
        // The limit is read at the press, so a later SetSelectNumWidget counts without new
        // listeners.
        if (Object.Find("MaxBtn") is { ActiveSelf: true } most) most.SetListener(() => Choose(m_maxNum));
        // Stops a step at the limit: from 5 with interval 10 and minimum 1 it gives 1, not -5.
        xButton("ReduceBtn").SetListener(() => Choose(Math.Max(m_num - m_interval, m_minNum)));
        xButton("AddBtn").SetListener(() => Choose(Math.Min(m_num + m_interval, m_maxNum)));
    }

    private void Choose(int num)
    {
        m_num = num;
        UpdateUI();
    }

    private void UpdateUI()
    {
        if (xLabel("Label") is { } label) label.Text = $"{m_num}/[ffff00]{m_maxNum}";
        m_cb?.Invoke(JsonTree.Create("num", m_num));
    }
}
