using Dravo.Engine.Sound;

namespace Dravo.Tests.Support;

/// <summary>The player's ear: it notes what is given to the loudspeaker, and until when it is heard.</summary>
internal sealed class Loudspeaker : IAudioOutput, IDisposable
{
    /// <summary>Nothing that sounds once lasts longer than it matters to a test.</summary>
    private const float LengthOfSound = 1;

    public Loudspeaker() => Audio.Output = this;

    public List<Sound> Heard { get; } = [];

    /// <summary>What goes on until somebody stops it.</summary>
    public string[] Lasting => [.. Heard.Where(static sound => sound is { Repeats: true, IsPlaying: true }).Select(static sound => sound.Clip.Name).Order(StringComparer.Ordinal)];

    public float MasterVolume { set { } }

    private static double Now => World.Current.Clock.UnscaledTime;

    public IVoice Play(AudioClip clip, float volume, bool loop)
    {
        Sound sound = new Sound(clip, loop, Now);
        Heard.Add(sound);
        return sound;
    }

    public void Dispose() => Audio.Output = null;

    internal sealed record Sound(AudioClip Clip, bool Repeats, double Begun) : IVoice
    {
        private bool _isStopped;

        public bool IsPlaying => !_isStopped && (Repeats || Now - Begun < LengthOfSound);

        public float Volume { set { } }

        public void Pause() { }

        public void Resume() { }

        public void Stop() => _isStopped = true;
    }
}
