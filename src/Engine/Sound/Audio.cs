namespace Dravo.Engine.Sound;

/// <summary>One playing of a clip.</summary>
public interface IVoice
{
    bool IsPlaying { get; }

    float Volume { set; }

    void Pause();

    void Resume();

    void Stop();
}

/// <summary>What makes clips audible. The desktop program has one; tests and servers have none.</summary>
public interface IAudioOutput
{
    /// <summary>From 0 to 1, over everything.</summary>
    float MasterVolume { set; }

    IVoice Play(AudioClip clip, float volume, bool loop);
}

/// <summary>The way to the loudspeaker. Without an output all is silent and nothing else changes.</summary>
public static class Audio
{
    /// <summary>Nobody hears two equal sounds apart that begin closer together.</summary>
    private const double SameMoment = 0.05;

    private static readonly Dictionary<string, (IVoice Voice, double Begun)> s_latest = [];
    private static float s_masterVolume = 1;
    private static IAudioOutput? s_output;

    public static IAudioOutput? Output
    {
        get => s_output;
        set
        {
            s_output = value;
            s_latest.Clear();
            if (value is not null) value.MasterVolume = s_masterVolume;
        }
    }

    public static float MasterVolume
    {
        get => s_masterVolume;
        set
        {
            s_masterVolume = Math.Clamp(value, 0, 1);
            if (s_output is not null) s_output.MasterVolume = s_masterVolume;
        }
    }

    /// <summary>
    /// What many do in the same moment, such as raising their shields, is heard once: all together they would be too loud for
    /// any loudspeaker.
    /// </summary>
    /// <returns>None for a silent one.</returns>
    internal static IVoice? Play(AudioClip clip, float volume, bool loop)
    {
        if (s_output is null) return null;
        if (loop || clip.IsMusic) return s_output.Play(clip, volume, loop);
        double now = World.Current.Clock.RealTime;
        if (s_latest.TryGetValue(clip.Name, out (IVoice Voice, double Begun) latest) && latest.Voice.IsPlaying && now - latest.Begun < SameMoment) return null;
        IVoice voice = s_output.Play(clip, volume, loop);
        s_latest[clip.Name] = (voice, now);
        return voice;
    }
}
