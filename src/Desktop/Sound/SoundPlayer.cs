using System.Collections.Concurrent;
using Dravo.Engine;
using Dravo.Engine.Sound;
using Dravo.Engine.Sound.Music;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Desktop.Sound;

/// <summary>
/// The loudspeaker: makes clips from their descriptions in the background and plays them.
/// Without a sound card nothing gets ready, until there is one: then music begins, and whatever else repeats.
/// </summary>
public sealed class SoundPlayer : IAudioOutput, IDisposable
{
    private const float SecondsBetweenLooks = 5;

    /// <summary>Clicks and blows can't wait: their sounds must be there before the first one, those of clicks at once, and they stay.</summary>
    private static readonly string[] s_short = ["ui_", "hit_", "battle_"];

    /// <summary>Heard within the first minutes. Each takes seconds to be composed the first time on a machine, and one would arrive in silence.</summary>
    private static readonly string[] s_first = ["city", "battle1", "victory", "map"];

    private readonly Task<(SoundLibrary Sounds, MusicLibrary Music)> _libraries;
    private readonly SoundCard _card = new();
    private readonly ConcurrentDictionary<string, Takes> _takes = new();
    private readonly Dictionary<string, int> _turns = [];
    private readonly List<Voice> _voices = [];
    private readonly MusicMarks _marks = new();
    private readonly TaskCompletionSource _hasCard = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private float _untilNextLook = SecondsBetweenLooks;

    public SoundPlayer(string home)
    {
        _libraries = Task.Run(() => Read(home));
        _hasCard.Task.ContinueWith(_ => Prepare(), TaskScheduler.Default);
    }

    private SoundLibrary Sounds => _libraries.GetAwaiter().GetResult().Sounds;

    private MusicLibrary Music => _libraries.GetAwaiter().GetResult().Music;

    private static TimeSpan Now => TimeSpan.FromMilliseconds(Environment.TickCount64);

    public float MasterVolume
    {
        set => _card.Volume = value;
    }

    public IVoice Play(AudioClip clip, float volume, bool loop)
    {
        // Victory and defeat are told from their beginning, and once.
        bool isOnce = clip.IsMusic && Music.Pieces.GetValueOrDefault(clip.Name) is { Once: true };
        bool goesOn = clip.IsMusic && !isOnce;
        float place = goesOn ? _marks.Find(clip.Name, Now) : 0;
        Takes takes = _takes.GetOrAdd(clip.Name, _ => Keep(clip.Name, Make(clip, place)));
        Leftovers.Shared.Take(takes);
        int turn = _turns[clip.Name] = _turns.GetValueOrDefault(clip.Name) + 1;
        Voice voice = new(_card, takes, turn, clip.IsMusic, loop && !isOnce)
        {
            Volume = volume,
            Place = place,
            Stopped = goesOn ? second => _marks.Set(clip.Name, second, Now) : null,
        };
        _voices.Add(voice);
        return voice;
    }

    /// <summary>Once a frame: starts what has become ready, feeds streams, moves fades, forgets what is over.</summary>
    public void Update(float seconds)
    {
        if (_card.Device != 0) _hasCard.TrySetResult();
        if ((_untilNextLook -= seconds) <= 0) LookAfterCard();
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (_voices[i].Update(seconds)) continue;
            Takes takes = _voices[i].Takes;
            _voices[i].Dispose();
            _voices.RemoveAt(i);
            if (!IsHeard(takes)) takes.Leave();
        }
    }

    public void Dispose()
    {
        foreach (Voice voice in _voices) voice.Dispose();
        _card.Dispose();
    }

    private static (SoundLibrary, MusicLibrary) Read(string home)
    {
        SoundLibrary sounds = new SoundLibrary(home, Log.Error);
        return (sounds, new MusicLibrary(home, sounds.Materials, Log.Error));
    }

    private void LookAfterCard()
    {
        _untilNextLook = SecondsBetweenLooks;
        if (!_card.IsMissing) return;
        foreach (Voice voice in _voices) voice.Wait();
        _card.Reopen();
    }

    private bool IsHeard(Takes takes)
    {
        foreach (Voice voice in _voices)
            if (voice.Takes == takes) return true;
        return false;
    }

    private Takes Keep(string name, Task<ITake[]> made) =>
        new(made, () => _takes.TryRemove(name, out _)) { Stays = Array.Exists(s_short, family => name.StartsWith(family, StringComparison.Ordinal)) };

    private void Prepare()
    {
        foreach (string family in s_short)
            foreach (string name in Sounds.Descriptions.Keys.Where(name => name.StartsWith(family, StringComparison.Ordinal)))
                _takes.GetOrAdd(name, _ => Keep(name, Task.FromResult(BuildOrKeepSilent(name, BuildSound))));
        foreach (string name in s_first) BuildOrKeepSilent(name, piece => [OpenPiece(piece, 0)]);
    }

    private async Task<ITake[]> Make(AudioClip clip, float place)
    {
        await _hasCard.Task;
        return await Task.Run(() => BuildOrKeepSilent(clip.Name, name => clip.IsMusic ? [OpenPiece(name, place)] : BuildSound(name)));
    }

    /// <summary>What is described wrongly is told once and heard as a second of silence: others go on.</summary>
    private static ITake[] BuildOrKeepSilent(string name, Func<string, ITake[]> build)
    {
        try
        {
            ITake[] takes = build(name);
            if (takes.Length > 0 && Array.TrueForAll(takes, static take => take.Length > 0)) return takes;
            Log.Error($"nothing is heard of {name}: its description has no length or no takes");
        }
        catch (Exception mistake)
        {
            Log.Error(mistake.Message);
        }
        return [new ShortTake(new short[Samples.PerSecond])];
    }

    private Piece OpenPiece(string name, float place)
    {
        Piece piece = new Piece(BuiltThings.Shared, Music.DescriptionOf(name), () => Samples.From(Music.Build(name)));
        piece.Read(Samples.At(place));
        return piece;
    }

    private ITake[] BuildSound(string name) =>
        [.. Enumerable.Range(0, Sounds.Find(name).Takes).Select(take => new ShortTake(Samples.From(Sounds.Build(name, take))))];
}
