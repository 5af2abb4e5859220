using System.Diagnostics;
using Dravo.Engine;
using Dravo.Engine.Sound;
using Dravo.Engine.Sound.Synthesis;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Sound;

/// <summary>
/// One playing of a clip that may still be in the making: a stream that is mixed with the others beside the pictures. Music and what
/// repeats wait for their making and for a sound card; a short sound that comes too late to fit its moment is dropped.
/// </summary>
/// <param name="turn">Counts the playings of this clip: its takes are heard in turn.</param>
internal sealed unsafe class Voice(SoundCard card, Takes takes, int turn, bool isMusic, bool repeats) : IVoice, IDisposable
{
    /// <summary>A new place may take seconds to build, and nobody feeds the stream meanwhile.</summary>
    private const int BytesAhead = 10 * Samples.PerSecond * sizeof(short);

    /// <summary>Pieces of music pass into each other. One that is told once would lose its first notes.</summary>
    private const float SecondsBetweenPieces = 1.2f;

    /// <summary>What is cut off in the middle clicks.</summary>
    private const float SecondsToEnd = 0.15f;

    /// <summary>Room for several loud ones at a time; what goes beyond the top is cut off.</summary>
    private const float Headroom = 0.69f;

    private static readonly TimeSpan s_tooLate = TimeSpan.FromMilliseconds(250);

    private readonly long _askedAt = Stopwatch.GetTimestamp();
    private SDL_AudioStream* _stream;
    private ITake? _take;
    private int _next;
    private float _fade = isMusic && repeats ? 0 : 1;
    private bool _isFed;
    private bool _isPaused;
    private bool _isStopped;

    public Takes Takes => takes;

    public bool IsPlaying { get; private set; } = true;

    public float Volume { private get; set; } = 1;

    /// <summary>The second that is heard now, or will be first.</summary>
    public float Place
    {
        get => (float)FindPlace() / Samples.PerSecond;
        init => _next = Samples.At(value);
    }

    /// <summary>Hears at which second it was stopped.</summary>
    public Action<float>? Stopped { get; init; }

    private bool IsTooLate => !isMusic && !repeats && Stopwatch.GetElapsedTime(_askedAt) > s_tooLate;

    public void Pause()
    {
        _isPaused = true;
        if (_stream is not null) SDL_UnbindAudioStream(_stream);
    }

    public void Resume()
    {
        _isPaused = false;
        if (_stream is not null) SDL_BindAudioStream(card.Device, _stream);
    }

    public void Stop()
    {
        if (!_isStopped) Stopped?.Invoke(Place);
        _isStopped = true;
        IsPlaying = false; // though it may still fade
    }

    /// <returns>False when it is over.</returns>
    public bool Update(float seconds)
    {
        if (takes.Made.IsFaulted)
        {
            Log.Exception(takes.Made.Exception!.InnerException!, "making a sound");
            return IsPlaying = false;
        }
        if (_stream is null && !Begin()) return IsPlaying = !_isStopped && !IsTooLate;
        Fade(seconds);
        if (_isStopped) return _fade > 0 && IsHeard();
        if (!_isPaused) Feed();
        return IsPlaying = IsHeard();
    }

    /// <summary>The sound card is gone. Whatever can waits for the next, to go on from the same place.</summary>
    public void Wait()
    {
        _next = FindPlace();
        Dispose();
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(_stream);
        _stream = null;
    }

    private bool Begin()
    {
        if (!takes.Made.IsCompleted || card.Device == 0 || _isPaused || _isStopped || IsTooLate) return false;
        _take = takes.Made.Result[turn % takes.Made.Result.Length];
        SDL_AudioSpec format = new() { format = SDL_AUDIO_S16, channels = 2, freq = Recording.SampleRate };
        _stream = SDL_CreateAudioStream(&format, null);
        SDL_BindAudioStream(card.Device, _stream); // before that it takes no samples
        return true;
    }

    private void Fade(float seconds)
    {
        float step = seconds / (isMusic ? SecondsBetweenPieces : SecondsToEnd);
        _fade = Math.Clamp(_fade + (_isStopped ? -step : step), 0, 1);
        SDL_SetAudioStreamGain(_stream, Headroom * card.Volume * Volume * _fade);
    }

    private void Feed()
    {
        while (!_isFed && SDL_GetAudioStreamQueued(_stream) < BytesAhead)
        {
            ReadOnlySpan<short> samples = _take!.From(_next);
            int length = Math.Min(Samples.PerSecond, samples.Length);
            fixed (short* first = samples)
                if (length == 0 || !SDL_PutAudioStreamData(_stream, (nint)first, length * sizeof(short))) return;
            _next = (_next + length) % _take.Length;
            if (_next > 0 || repeats) continue;
            SDL_FlushAudioStream(_stream);
            _isFed = true;
        }
    }

    private bool IsHeard() => !_isFed || SDL_GetAudioStreamAvailable(_stream) > 0;

    private int FindPlace()
    {
        if (_stream is null) return _next;
        int place = (_next - SDL_GetAudioStreamQueued(_stream) / sizeof(short)) % _take!.Length;
        return place < 0 ? place + _take.Length : place;
    }
}
