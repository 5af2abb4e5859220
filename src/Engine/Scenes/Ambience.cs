using Dravo.Engine.Sound;

namespace Dravo.Engine.Scenes;

/// <summary>What one hears all the time in a place: birds, sea, rain. Silent while the place is put away.</summary>
public sealed class Ambience : Component
{
    private readonly List<IVoice> _voices = [];
    private IReadOnlyList<AudioClip> _sounds = [];

    public void Play(IEnumerable<string> sounds)
    {
        _sounds = [.. sounds.Select(Assets.Load<AudioClip>).OfType<AudioClip>()];
        OnDisabled();
        OnEnabled();
    }

    protected internal override void OnEnabled()
    {
        foreach (AudioClip sound in _sounds)
            if (Audio.Output?.Play(sound, 1, loop: true) is { } voice) _voices.Add(voice);
    }

    protected internal override void OnDisabled()
    {
        foreach (IVoice voice in _voices) voice.Stop();
        _voices.Clear();
    }
}
