using Dravo.Engine.Sound;

namespace Dravo.Tests.Support;

/// <summary>Sits where the loudspeaker would be and counts what it would play.</summary>
public sealed class Listener : IAudioOutput, IDisposable
{
    private readonly Dictionary<string, int> _heard = [];

    public Listener() => Audio.Output = this;

    public float MasterVolume { get; set; }

    /// <summary>Each sound's part of all that was heard, the most frequent first; music and places are a ground, no sounds.</summary>
    public IEnumerable<(string Sound, double Share)> Shares()
    {
        double all = _heard.Values.Sum();
        return _heard.OrderByDescending(static sound => sound.Value).Select(sound => (sound.Key, sound.Value / all));
    }

    public IVoice Play(AudioClip clip, float volume, bool loop)
    {
        if (!loop && !clip.IsMusic && volume > 0) _heard[clip.Name] = _heard.GetValueOrDefault(clip.Name) + 1;
        return new Silence();
    }

    public void Dispose() => Audio.Output = null;

    private sealed class Silence : IVoice
    {
        public bool IsPlaying => false;

        public float Volume { get; set; }

        public void Pause() { }

        public void Resume() { }

        public void Stop() { }
    }
}
