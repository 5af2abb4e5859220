/*
 * Turns one held press into a series of clicks. OnPress resets the state and starts the updates;
 * SmartUpdate then clicks whenever m_nextClickTime has passed and sets the next time. Release,
 * disabling, dragging or leaving the object stops it. Clicks go to the listener with their running
 * number, or as an OnClick message if there is none.
 */
namespace Dravo.Client;

/// <summary>Clicks again and again while it is held, faster and faster. With an item it shows that item's tip first.</summary>
public sealed class XRepeatButton : XUIBehaviour
{
    public delegate void RepeatButtonCallback(int clickCount);

    /// <summary>
    /// The factor grows from 1 by 0.25 a click, so it gets here after 32 clicks; from then on the
    /// wait is 0 and each update that gets this far clicks.
    /// </summary>
    private const float FastestFactor = 9;

    private readonly float m_interval = 0.2f;
    private readonly float m_pressDelay = 0.8f;
    private float m_increaseFactor = 1;
    private bool m_isPressed;
    private double m_nextClickTime;
    /// <summary>
    /// True from the press until the tip has been shown, so that it opens once per press.
    /// </summary>
    private bool isDelay;
    private double m_currentClickTime;
    private RepeatButtonCallback? m_cb;
    private int m_clickCount;
    private Touch? m_touch;

    /// <summary>The item whose tip is shown.</summary>
    public JsonTree? Item { get; set; }

    public void SetListener(RepeatButtonCallback cb) => m_cb = cb;

    public void CancelPress()
    {
        m_isPressed = false;
        StopSmartUpdate();
    }

    public override void OnStart()
    {
        base.OnStart();
        m_waitInterval = 0.02f;
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (!m_isPressed) return;
        // Once cancelled, the press stays dead even if the pointer comes back; only a new OnPress
        // starts it again.
        if (m_touch is { } touch && (touch.Hovered != Object || touch.IsDrag))
        {
            CancelPress();
            return;
        }
        TipDelay();
        double now = World.Current.Clock.Time;
        if (now < m_nextClickTime) return;
        float wait = 0;
        if (m_increaseFactor < FastestFactor)
        {
            m_increaseFactor += 0.25f;
            // The base is below 1, so a growing exponent shortens the wait: 0.2^1.25 is about 0.13
            // s after the first click, 0.2^1.5 about 0.09 s after the second.
            wait = MathF.Pow(m_interval, m_increaseFactor);
        }
        m_clickCount++;
        if (m_touch is not null) m_touch.IsUsedUp = true;
        m_nextClickTime = now + wait;
        if (m_cb is not null) m_cb(m_clickCount);
        else Object.SendMessage("OnClick");
    }

    protected override void OnDisabled() => CancelPress();

    [Message]
    private void OnPress(bool isPressed)
    {
        m_increaseFactor = 1;
        m_clickCount = 0;
        m_isPressed = isPressed;
        m_touch = isPressed ? Touch.Current : null;
        if (isPressed)
        {
            // The first click and the tip are both due 0.8 s after the press; a shorter press
            // causes neither here.
            m_nextClickTime = m_currentClickTime = World.Current.Clock.Time + m_pressDelay;
            isDelay = true;
            StartSmartUpdate();
            return;
        }
        StopSmartUpdate();
        // m_isPressed is already false, so this call closes the tip if there is an Item.
        TipDelay();
    }

    private void TipDelay()
    {
        if (Item is null) return;
        if (isDelay && m_isPressed && World.Current.Clock.Time >= m_currentClickTime)
        {
            UITip.dealyTips(Object, Item);
            isDelay = false;
        }
        else if (!m_isPressed)
        {
            UITip.Close();
        }
    }
}
