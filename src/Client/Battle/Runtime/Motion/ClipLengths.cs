namespace Dravo.Client;

/// <summary>Clips that are only names and lengths: what a fighter moves by when nobody draws it.</summary>
public sealed class ClipLengths : Component, IClipPlayer
{
    private IReadOnlyDictionary<string, float> m_lengths = new Dictionary<string, float>();
    private string[] m_clips = [];

    public IReadOnlyList<string> Clips => m_clips;

    public void Init(IReadOnlyDictionary<string, float> lengths) => (m_lengths, m_clips) = (lengths, [.. lengths.Keys]);

    public float Length(string clip) => m_lengths.GetValueOrDefault(clip);

    public void Play(string clip, bool atOnce, bool backwards, CLIP_WRAP wrap) { }

    public void SetRunning(bool on) { }

    public void PlaySound(string sound, bool isLoop) { }

    public void StopSound() { }
}
