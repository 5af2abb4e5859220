/*
 * Plays the sounds that FCMain asks for as the chest opens, closes, refuses to open or changes its
 * lock. Each has a name and a delay in seconds, and all go through Play, which leaves the sound to
 * a delayed call.
 */
namespace Dravo.Client;

/// <summary>What a chest lets hear. An empty name is silent.</summary>
public sealed class FCSound : Component
{
    [Layout] public string m_SoundClose = "";
    [Layout] public float m_SoundCloseDelay = 0.25f;
    [Layout] public string m_SoundOpen = "";
    [Layout] public float m_SoundOpenDelay;
    [Layout] public string m_SoundOpenFailed = "";
    [Layout] public float m_SoundOpenFailedDelay;
    [Layout] public string m_SoundSetLock = "";
    [Layout] public float m_SoundSetLockDelay;
    [Layout] public string m_SoundSetUnlock = "";
    [Layout] public float m_SoundSetUnlockDelay;
    [Layout] public string m_SoundProp = "";
    [Layout] public float m_SoundPropDelay = 0.25f;

    public void PlayOpen()
    {
        // Opening may give two sounds, each on its own delay: by default the lid at once and the
        // prop 0.25 seconds later.
        Play(m_SoundOpen, m_SoundOpenDelay);
        Play(m_SoundProp, m_SoundPropDelay);
    }

    public void PlayClose() => Play(m_SoundClose, m_SoundCloseDelay);

    public void PlayOpenFailed() => Play(m_SoundOpenFailed, m_SoundOpenFailedDelay);

    public void PlayLock(bool isLocked)
    {
        if (isLocked) Play(m_SoundSetLock, m_SoundSetLockDelay);
        else Play(m_SoundSetUnlock, m_SoundSetUnlockDelay);
    }

    private void Play(string sound, float delay)
    {
        // Name and delay are taken at the time of the call, so changing the fields later doesn't
        // alter a sound that is already waiting.
        if (sound.Length > 0) CallLater(delay, () => UIMgr.instance.PlaySound(sound));
    }
}
