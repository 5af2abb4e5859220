using System.Collections.Concurrent;
using Dravo.Engine;
using Dravo.Engine.Sound;
using Dravo.Engine.Sound.Music;
using Dravo.Engine.Sound.Synthesis;
using Raylib_cs;

namespace Dravo.Desktop.Sound;

/// <summary>
/// The loudspeaker: makes clips from their descriptions in the background and plays them.
/// A sound that is not ready when it is asked for is made at once; one that comes too late to fit its moment is dropped.
/// Without a sound card nothing gets ready, until there is one: then music begins, and whatever else repeats.
/// </summary>
public sealed class SoundPlayer : IAudioOutput, IDisposable
{
    /// <summary>Samples in each of a stream's two stores, which are refilled once a frame: music goes on while a new place is built.</summary>
    private const int StreamStore = 16384;

    private const float SecondsBetweenLooks = 5;

    private static readonly TimeSpan s_tooLate = TimeSpan.FromMilliseconds(250);
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(2);

    private readonly SoundLibrary _sounds;
    private readonly MusicLibrary _music;
    private readonly ConcurrentDictionary<string, Task<byte[][]>> _takes = new();
    private readonly Dictionary<string, Raylib_cs.Sound[]> _loaded = [];
    private readonly Dictionary<string, int> _nextTake = [];
    private readonly List<Voice> _voices = [];
    private readonly MusicMarks _marks = new();
    private readonly TaskCompletionSource _hasCard = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private float _masterVolume = 1;
    private float _untilNextLook;

    public SoundPlayer(string home)
    {
        _sounds = new SoundLibrary(home);
        _music = new MusicLibrary(home, _sounds.Materials);
        Alsa.KeepQuietWithoutCard();
        Raylib.SetAudioStreamBufferSizeDefault(StreamStore);
        LookForCard();
        if (!_hasCard.Task.IsCompleted) Log.Info("no sound card: playing without sound");
    }

    private static TimeSpan Now => TimeSpan.FromMilliseconds(Environment.TickCount64);

    public float MasterVolume
    {
        set => Raylib.SetMasterVolume(_masterVolume = value);
    }

    public IVoice Play(AudioClip clip, float volume, bool loop)
    {
        Task<byte[][]> takes = _takes.GetOrAdd(clip.Name, _ => Make(clip));
        Voice voice = clip.IsMusic ? GoOnWith(clip.Name, takes, loop)
            : loop ? new StreamVoice(takes, loop, fades: false)
            : new ShotVoice(takes, data => Load(clip.Name, data), s_tooLate);
        voice.Volume = volume;
        _voices.Add(voice);
        return voice;
    }

    /// <summary>Once a frame: starts what has become ready, feeds streams, moves fades, forgets what is over.</summary>
    public void Update(float seconds)
    {
        if (!_hasCard.Task.IsCompleted && (_untilNextLook -= seconds) <= 0) LookForCard();
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (_voices[i].Update(seconds)) continue;
            _voices[i].Dispose();
            _voices.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (Voice voice in _voices) voice.Dispose();
        foreach (Raylib_cs.Sound sound in _loaded.Values.SelectMany(sounds => sounds)) Raylib.UnloadSound(sound);
        // A sound server that has ended before never answers, and a game that waits for it can't be started again.
        if (_hasCard.Task.IsCompleted) Task.Run(Raylib.CloseAudioDevice).Wait(s_patience);
    }

    private void LookForCard()
    {
        _untilNextLook = SecondsBetweenLooks;
        Raylib.SetTraceLogLevel(TraceLogLevel.None); // else it complains each time
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady()) return;
        Raylib.SetMasterVolume(_masterVolume);
        _hasCard.SetResult();
        Task.Run(PrepareShortSounds);
    }

    /// <summary>Victory and defeat are always told from their beginning.</summary>
    private StreamVoice GoOnWith(string piece, Task<byte[][]> takes, bool loop)
    {
        if (_music.Pieces[piece].Once) return new StreamVoice(takes, loop, fades: true);
        return new StreamVoice(takes, loop, fades: true, _marks.Find(piece, Now)) { Stopped = place => _marks.Set(piece, place, Now) };
    }

    /// <summary>Clicks and blows can't wait: their sounds must be there before the first one, those of clicks at once.</summary>
    private void PrepareShortSounds()
    {
        foreach (string family in (string[])["ui_", "hit_", "battle_"])
            foreach (string name in _sounds.Descriptions.Keys.Where(name => name.StartsWith(family, StringComparison.Ordinal)))
                _takes.GetOrAdd(name, _ => Task.FromResult(BuildSound(name)));
    }

    private async Task<byte[][]> Make(AudioClip clip)
    {
        await _hasCard.Task;
        return await Task.Run(() => Build(clip));
    }

    private byte[][] Build(AudioClip clip) =>
        clip.IsMusic ? [WaveFile.Pack(_music.Build(clip.Name))] : BuildSound(clip.Name);

    private byte[][] BuildSound(string name) =>
        [.. Enumerable.Range(0, _sounds.Descriptions[name].Takes).Select(take => WaveFile.Pack(_sounds.Build(name, take)))];

    /// <summary>The takes of a sound in turn, so that what repeats often never sounds like a machine.</summary>
    private Raylib_cs.Sound Load(string name, byte[][] takes)
    {
        if (!_loaded.TryGetValue(name, out Raylib_cs.Sound[]? sounds))
            _loaded[name] = sounds = [.. takes.Select(LoadSound)];
        int take = _nextTake[name] = (_nextTake.GetValueOrDefault(name, -1) + 1) % sounds.Length;
        return sounds[take];
    }

    private static Raylib_cs.Sound LoadSound(byte[] file)
    {
        Wave wave = Raylib.LoadWaveFromMemory(".wav", file);
        Raylib_cs.Sound sound = Raylib.LoadSoundFromWave(wave);
        Raylib.UnloadWave(wave);
        return sound;
    }
}
