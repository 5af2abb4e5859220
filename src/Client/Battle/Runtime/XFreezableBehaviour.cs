namespace Dravo.Client;

/// <summary>
/// Base of a fighter's components that stand still while the battle is paused or another fighter casts its rage skill.
/// Call <see cref="ListenToFreeze"/> when the component starts.
/// </summary>
public abstract class XFreezableBehaviour : XBattleSmartBehaviour
{
    private CsCallbackFunc? m_freezeListener;

    /// <summary>The component's time, which stands still while it does.</summary>
    protected float StandingTime => m_paused ? m_lastPauseTime - m_pauseKeepTime : GetTime();

    protected void ListenToFreeze() => CombatFreezeManager.SetListener(this, m_freezeListener ??= CheckFreeze);

    protected void StopListeningToFreeze()
    {
        if (m_freezeListener is not null) CombatFreezeManager.RemoveListener(this, m_freezeListener);
    }

    /// <summary>Runs whenever the freeze may have changed for this component.</summary>
    public virtual void CheckFreeze(XEvent e)
    {
        if (CombatFreezeManager.IsShouldBeFreeze(Object, null)) Pause();
        else Resume();
    }

    protected override void OnDestroyed()
    {
        if (!GlobalManager.isQuitting) StopListeningToFreeze();
    }
}
