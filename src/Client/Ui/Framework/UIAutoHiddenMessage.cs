/*
 * Shows a message for about three seconds and then closes itself. OnShow sets the text and the
 * time left; SmartUpdate counts down and closes the screen.
 */
namespace Dravo.Client;

/// <summary>A toast: one line that goes away by itself.</summary>
[Screen("AutoHiddenMessageUI")]
public sealed class UIAutoHiddenMessage : XUI
{
    public enum STATE { HIDDEN = 0, SHOW = 1 }

    private readonly float m_delayTime = 3;
    private float m_hiddenTime;
    private STATE m_state;

    public override void OnStart()
    {
        base.OnStart();
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string msg = e.ps.GetString("msg");
        // Text that begins with "s_" is taken for a text key, anything else is shown as it stands.
        if (msg.StartsWith("s_", StringComparison.Ordinal)) xLabel("Label")!.SetTextKey(msg);
        else xLabel("Label")!.Text = msg;
        // A new message during the countdown gets the full time again.
        m_hiddenTime = m_delayTime;
        m_state = STATE.SHOW;
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (m_state != STATE.SHOW) return;
        // With an interval of 0.5, the sixth update brings 3 down to 0 and closes.
        m_hiddenTime -= m_waitInterval;
        if (m_hiddenTime > 0) return;
        m_state = STATE.HIDDEN;
        xLabel("Label")!.Text = "";
        CloseUI();
    }
}
