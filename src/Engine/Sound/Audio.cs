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
    private static float s_masterVolume = 1;
    private static IAudioOutput? s_output;

    public static IAudioOutput? Output
    {
        get => s_output;
        set
        {
            s_output = value;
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
}
