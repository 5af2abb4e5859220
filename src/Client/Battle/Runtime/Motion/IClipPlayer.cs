namespace Dravo.Client;

public enum CLIP_WRAP { DEFAULT, LOOP, HOLD }

/// <summary>
/// The clips of one model by name. A figure that is drawn moves with them; without one they are only names and lengths.
/// </summary>
public interface IClipPlayer
{
    IReadOnlyList<string> Clips { get; }

    /// <summary>Seconds; 0 for a clip that does not exist.</summary>
    float Length(string clip);

    /// <param name="atOnce">Without cross-fade.</param>
    void Play(string clip, bool atOnce, bool backwards, CLIP_WRAP wrap);

    /// <summary>Off, the model keeps its pose.</summary>
    void SetRunning(bool on);

    /// <summary>A sound that goes with the clip; a loop sounds as long as the clip runs.</summary>
    void PlaySound(string sound, bool isLoop);

    void StopSound();
}
