/*
 * Swings an object about its X axis between shut and open, and tells the FCMain above it when a
 * swing starts or a locked lid is tried. Open and Close start a tween and return at once, while
 * Shut jumps to the end. During a swing m_LidStatus already names the goal, so FCMain reads it
 * together with m_ChangingState to know whether the lid rests.
 */
namespace Dravo.Client;

/// <summary>The lid of a chest, on the part that swings.</summary>
public sealed class FCLid : Component
{
    public enum eState { Open = 0, Close = 1 }

    public enum eLockStatus { Locked = 0, Free = 1 }

    [Layout] public float m_MaxOpenAngle = 120;
    [Layout] public Ease m_OpenEaseType = Ease.OutBounce;
    [Layout] public float m_OpenDuration = 0.75f;
    [Layout] public Ease m_CloseEaseType = Ease.InOutQuad;
    [Layout] public float m_CloseDuration = 0.3f;
    [Layout] public eLockStatus m_LockStatus = eLockStatus.Free;

    public eState m_LidStatus { get; private set; } = eState.Close;

    /// <summary>It moves.</summary>
    public bool m_ChangingState { get; private set; }

    /// <summary>From 0, closed, to 1.</summary>
    public float m_OpenValue { get; private set; }

    private FCMain? Chest => Object.GetComponentInParent<FCMain>();

    public void Open()
    {
        if (m_LidStatus != eState.Close || m_ChangingState) return;
        if (m_LockStatus == eLockStatus.Locked)
        {
            // The status stays Close here, so a later call can still open the lid once it is
            // unlocked.
            Chest?.Rattle();
            return;
        }
        Swing(eState.Open, m_OpenDuration, m_OpenEaseType);
        Chest?.ShowOpen();
    }

    public void Close()
    {
        // The lock is not asked: a lid that was locked while open can still be closed.
        if (m_LidStatus != eState.Open || m_ChangingState) return;
        Swing(eState.Close, m_CloseDuration, m_CloseEaseType);
        Chest?.ShowClosed();
    }

    /// <summary>Closed at once, since nobody is there to see it swing.</summary>
    public void Shut()
    {
        // A swing under way would go on turning the lid, and once it is stopped m_ChangingState
        // has to be cleared by hand.
        if (Object.GetComponent<TweenValue>() is { } swing) swing.Enabled = false;
        (m_LidStatus, m_ChangingState) = (eState.Close, false);
        OpenLidByValue(0);
    }

    private void Swing(eState state, float time, Ease ease)
    {
        (m_LidStatus, m_ChangingState) = (state, true);
        // Closing runs the share backwards: at 0.25 the value is 0.75, which is 90 of the default
        // 120 degrees.
        TweenValue swing = TweenValue.Begin(Object, time, share => OpenLidByValue(state == eState.Open ? share : 1 - share));
        (swing.Ease, swing.IsScaled, swing.Finished) = (ease, true, () => m_ChangingState = false);
    }

    private void OpenLidByValue(float value)
    {
        m_OpenValue = value;
        Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -value * m_MaxOpenAngle * MathF.PI / 180);
    }
}
