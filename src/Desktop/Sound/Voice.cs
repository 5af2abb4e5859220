using Dravo.Engine.Sound;
using Raylib_cs;

namespace Dravo.Desktop.Sound;

/// <summary>One playing of a clip that may still be in the making.</summary>
internal abstract class Voice(Task<byte[][]> takes) : IVoice, IDisposable
{
    protected bool IsStopped { get; private set; }

    protected bool IsPaused { get; private set; }

    /// <summary>What hasn't begun by now needn't any more.</summary>
    protected virtual bool IsTooLate => false;

    public bool IsPlaying { get; protected set; } = true;

    public abstract float Volume { set; }

    public virtual void Pause() => IsPaused = true;

    public virtual void Resume() => IsPaused = false;

    public virtual void Stop()
    {
        IsStopped = true;
        IsPlaying = false;
    }

    /// <returns>False when it is over.</returns>
    public bool Update(float seconds)
    {
        if (!takes.IsCompleted) return IsPlaying = !IsStopped && !IsTooLate;
        if (takes.IsFaulted)
        {
            Engine.Log.Exception(takes.Exception.InnerException!, "making a sound");
            return IsPlaying = false;
        }
        bool isHeard = Sound(takes.Result, seconds);
        IsPlaying = isHeard && !IsStopped; // what was stopped may still fade
        return isHeard;
    }

    public abstract void Dispose();

    protected abstract bool Sound(byte[][] takes, float seconds);
}

/// <summary>A short sound that plays once; several may play over each other. One that is stopped in the middle fades, or it would click.</summary>
internal sealed class ShotVoice(Task<byte[][]> takes, Func<byte[][], Raylib_cs.Sound> load, TimeSpan tooLate) : Voice(takes)
{
    private const float FadeSeconds = 0.15f;

    private readonly long _askedAt = System.Diagnostics.Stopwatch.GetTimestamp();
    private Raylib_cs.Sound? _sound;
    private float _volume = 1;
    private float _fade = 1;

    protected override bool IsTooLate => System.Diagnostics.Stopwatch.GetElapsedTime(_askedAt) > tooLate;

    public override float Volume
    {
        set
        {
            _volume = value;
            if (_sound is { } sound) Raylib.SetSoundVolume(sound, value);
        }
    }

    public override void Pause()
    {
        base.Pause();
        if (_sound is { } sound) Raylib.PauseSound(sound);
    }

    public override void Resume()
    {
        base.Resume();
        if (_sound is { } sound) Raylib.ResumeSound(sound);
    }

    public override void Dispose()
    {
        if (_sound is not { } sound) return;
        Raylib.StopSound(sound);
        Raylib.UnloadSoundAlias(sound);
        _sound = null;
    }

    protected override bool Sound(byte[][] takes, float seconds)
    {
        if (IsStopped) return Fade(seconds);
        if (_sound is { } sound) return IsPaused || Raylib.IsSoundPlaying(sound);
        if (IsTooLate) return false;
        _sound = sound = Raylib.LoadSoundAlias(load(takes));
        Raylib.SetSoundVolume(sound, _volume);
        Raylib.PlaySound(sound);
        return true;
    }

    private bool Fade(float seconds)
    {
        _fade -= seconds / FadeSeconds;
        if (_sound is not { } sound || _fade <= 0 || !Raylib.IsSoundPlaying(sound)) return false;
        Raylib.SetSoundVolume(sound, _volume * _fade);
        return true;
    }
}

/// <summary>Music and everything that repeats. Music fades in and out, so that pieces pass into each other.</summary>
internal sealed class StreamVoice(Task<byte[][]> takes, bool loop, bool fades, float begin = 0) : Voice(takes)
{
    private const float FadeSeconds = 1.2f;

    // Raylib reads from this memory while it plays, so the garbage collector must not move it.
    private byte[]? _file;
    private Music _music;
    private float _volume = 1;
    private float _fade = fades ? 0 : 1;

    public override float Volume
    {
        set => _volume = value;
    }

    /// <summary>Hears at which second it was stopped.</summary>
    public Action<float>? Stopped { get; init; }

    public override void Stop()
    {
        if (!IsStopped) Stopped?.Invoke(_file is null ? begin : Raylib.GetMusicTimePlayed(_music));
        base.Stop();
    }

    public override void Dispose()
    {
        if (_file is null) return;
        Raylib.UnloadMusicStream(_music);
        _file = null;
    }

    protected override bool Sound(byte[][] takes, float seconds)
    {
        if (_file is null)
        {
            if (IsStopped) return false;
            Start(takes[0]);
        }
        float step = fades ? seconds / FadeSeconds : 1;
        _fade = Math.Clamp(_fade + (IsStopped ? -step : step), 0, 1);
        if (IsStopped && _fade <= 0) return false;
        if (IsPaused) return true;
        Raylib.SetMusicVolume(_music, _volume * _fade);
        Raylib.UpdateMusicStream(_music);
        return loop || Raylib.IsMusicStreamPlaying(_music);
    }

    private void Start(byte[] wave)
    {
        _file = GC.AllocateUninitializedArray<byte>(wave.Length, pinned: true);
        wave.CopyTo(_file, 0);
        _music = Raylib.LoadMusicStreamFromMemory(".wav", _file);
        _music.Looping = loop;
        Raylib.PlayMusicStream(_music);
        if (begin > 0) Raylib.SeekMusicStream(_music, begin);
    }
}
