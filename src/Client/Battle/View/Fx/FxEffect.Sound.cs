using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>What is heard of an effect.</summary>
public abstract partial class FxEffect
{
    private AudioClip? m_audioClip;
    private AudioSource? m_audio;

    public void PlaySound()
    {
        if (m_audioClip is null || m_audio is null) return;
        (m_audio.Clip, m_audio.Loop) = (m_audioClip, false);
        m_audio.Play();
    }

    public void PauseSound() => m_audio?.Pause();

    public void StopSound()
    {
        m_audioClip = null;
        if (m_audio is null) return;
        m_audio.Stop();
        m_audio.Clip = null;
        m_audio = null;
    }

    /// <summary>Many are over before their sound is: an arrow has arrived while the string still hums. One that is held has nobody to go on with.</summary>
    private void LeaveSound()
    {
        if (!m_paused) m_audio?.LetRing();
        StopSound();
    }

    /// <summary>A sound that was over before the pause is not heard again.</summary>
    private void ResumeSound() => m_audio?.Resume();

    /// <summary>Sounds without a folder lie in "sound/".</summary>
    private static string SoundPath(string sound) => sound.Contains('/') ? sound : "sound/" + sound;

    private void StartSound(string sound)
    {
        if (sound.Length == 0 || Audio.Output is null) return;
        m_audioClip = ResourceManager.LoadAudioClip(SoundPath(sound));
        m_audio = Object.CheckAddComponent<AudioSource>();
        PlaySound();
    }
}
