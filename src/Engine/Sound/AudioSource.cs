namespace Dravo.Engine.Sound;

/// <summary>Plays one clip at a time from a scene object. Without a clip or a loudspeaker it is silent.</summary>
public sealed class AudioSource : Component
{
    private IVoice? _voice;
    private float _volume = 1;

    public AudioClip? Clip { get; set; }

    [Layout]
    public bool Loop { get; set; }

    [Layout]
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            if (_voice is not null) _voice.Volume = _volume;
        }
    }

    public bool IsPlaying => _voice is { IsPlaying: true };

    /// <summary>From the start, also when it plays already.</summary>
    public void Play()
    {
        Stop();
        if (Clip is not null) _voice = Audio.Play(Clip, _volume, Loop);
    }

    public void Pause() => _voice?.Pause();

    public void Resume() => _voice?.Resume();

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    /// <summary>What plays now is heard to its end, whatever becomes of the object.</summary>
    public void LetRing()
    {
        if (!Loop) _voice = null;
    }

    protected internal override void OnDisabled() => Stop();
}
