using Dravo.Engine.Figures;
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>Plays the clips of a figure for the battle. In a saddle every clip is the one that keeps the seat.</summary>
public sealed class FigureClips : Component, IClipPlayer
{
    private static readonly Vector4 s_friend = new(0.18f, 0.62f, 1, 0.78f), s_foe = new(1, 0.29f, 0.23f, 0.78f);

    private static readonly HashSet<string> s_missingSounds = [];

    private Animation m_animation = null!;
    private Model m_model = null!;
    private AudioSource? m_audio;
    private string[] m_clips = [];

    public IReadOnlyList<string> Clips => m_clips;

    /// <summary>A model whose bodies play for the battle: a rider and its mount have clips of their own.</summary>
    public static SceneObject? Make(string path)
    {
        if (ResourceManager.Load<SceneObject>(path)?.Clone() is not { } made) return null;
        foreach (Animation body in made.GetComponentsInChildren<Animation>(includeInactive: true))
        {
            body.AnimatesOnlyWhileVisible = true;
            body.Object.CheckAddComponent<FigureClips>();
        }
        return made;
    }

    /// <summary>
    /// Rings tell friend from foe; the other side is mirrored, so that all turn their open side to the camera.
    /// </summary>
    public static void ShowSide(SceneObject fighter)
    {
        (bool isMirrored, Vector4 ring) = (!fighter.IsMainPlayerHero(), fighter.IsOnOwnSide() ? s_friend : s_foe);
        foreach (Model body in fighter.GetComponentsInChildren<Model>(includeInactive: true)) (body.IsMirrored, body.RingColour) = (isMirrored, ring);
    }

    public float Length(string clip) => m_animation.LengthOf(NameOf(clip));

    public void Play(string clip, bool atOnce, bool backwards, CLIP_WRAP wrap)
    {
        if (m_animation[NameOf(clip)] is not { } state) return;
        state.Speed = backwards ? -1 : 1;
        state.Time = backwards ? state.Length : 0;
        state.Enabled = true;
        state.WrapMode = wrap switch
        {
            CLIP_WRAP.LOOP => WrapMode.Loop,
            CLIP_WRAP.HOLD => WrapMode.ClampForever,
            _ => WrapMode.Default,
        };
        if (atOnce) m_animation.Play(state.Name);
        else m_animation.CrossFade(state.Name);
    }

    public void SetRunning(bool on)
    {
        if (m_animation.Current is { } state) state.Enabled = on;
        if (on) m_audio?.Resume();
        else m_audio?.Pause();
    }

    public void PlaySound(string sound, bool isLoop)
    {
        m_audio ??= Object.CheckAddComponent<AudioSource>();
        (m_audio.Clip, m_audio.Loop) = (SoundOf(sound), isLoop);
        m_audio.Play();
    }

    public void StopSound() => m_audio?.Stop();

    protected override void OnCreated()
    {
        m_animation = Object.GetComponent<Animation>()!;
        m_model = Object.GetComponent<Model>()!;
        IEnumerable<string> plain = m_animation.Clips.Select(static c => c.Name).Where(static n => !RideClip.Is(n));
        // A mount moves under its rider as it moves alone.
        m_clips = m_model.Shape.AttachPoints.ContainsKey(AttachPoint.RideOn) ? [.. plain, .. plain.Select(RideClip.Of)] : [.. plain];
    }

    /// <summary>Most figures have no sounds of their own. What is missing is looked for once, not at every blow.</summary>
    public static AudioClip? SoundOf(string sound)
    {
        if (s_missingSounds.Contains(sound)) return null;
        AudioClip? found = ResourceManager.Find<AudioClip>(sound);
        if (found is null) s_missingSounds.Add(sound);
        return found;
    }

    /// <summary>A rider is made on his feet and set into the saddle afterwards.</summary>
    private string NameOf(string clip) => m_model.Mount is not null ? RideClip.Of(clip) : RideClip.Plain(clip);
}
