using Dravo.Engine.Sound;

namespace Dravo.Client;

public sealed partial class GlobalManager
{
    internal AudioSource m_bgm = null!;
    private string m_bgmName = "";

    /// <summary>A piece that still loads comes too late once another is wanted.</summary>
    private int m_wantedPieces;

    /// <summary>Plays a piece in a loop; the one that plays already begins again.</summary>
    public void PlayBackGroundMusic(string name) => StartRoutine(PlayBackGroundMusicAsync(name));

    /// <summary>Lets a piece that plays already go on undisturbed.</summary>
    internal void GoOnWith(AudioClip piece)
    {
        if (m_bgm.Clip != piece || !m_bgm.IsPlaying) PlayBackGroundMusic(piece.Name);
        else m_wantedPieces++;
    }

    public void StopBackGroundMusic()
    {
        if (m_bgm.Clip is not null) m_bgm.Stop();
    }

    public void ResumeBackGroundMusic()
    {
        if (m_bgm.Clip is not null) m_bgm.Play();
    }

    public IEnumerator PlayBackGroundMusicAsync(string name)
    {
        int wanted = ++m_wantedPieces;
        if (name != m_bgmName || m_bgm.Clip is null)
        {
            AsyncRoutine<AudioClip> load = this.StartRoutine<AudioClip>(ResourceManager.LoadAssetAsync<AudioClip>(name));
            if (!load.isOver) yield return load.routineHandle;
            if (wanted != m_wantedPieces) yield break;
            m_bgm.Clip = load.Value;
        }
        m_bgmName = name;
        m_bgm.Loop = true;
        m_bgm.Play();
    }
}
