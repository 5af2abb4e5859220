/*
 * Plays one clip through an IClipPlayer and calls back at chosen moments of it. The name fixes how
 * the clip starts and wraps, Start plays it and notes the time, and OnLogicFrameUpdate fires the
 * events whose moment has come. End drops those still waiting. The event records come from a pool
 * shared by all instances, so each must be freed exactly once, by ClearAnimationEvent or
 * DropTriggered.
 */
namespace Dravo.Client;

/// <summary>One clip of a fighter while it plays, with the moments that wait in it.</summary>
public sealed class XAnimationState : IState
{
    private static readonly SimplePool<FrameEvent> s_fePool = new();

    private readonly List<FrameEvent> m_eventTable = [];
    private readonly List<FrameEvent> m_cleared = [];
    private readonly IClipPlayer m_animation;
    private readonly string m_clip;
    private readonly bool m_isRewind;
    private readonly bool m_startsAtOnce;
    private readonly CLIP_WRAP m_wrap;
    private float m_startTime;
    private bool m_isFiring;

    public XAnimationState(string name, string clip, IClipPlayer animation, bool isRewind)
    {
        m_name = name;
        (m_clip, m_animation, m_isRewind) = (clip, animation, isRewind);
        // Names match by part and case: "Attack12" starts at once like "Attack1", and "Idle2Stun"
        // both starts at once and loops.
        m_startsAtOnce = isRewind || Has("Damage") || Has("Idle2Stun") || Has("Attack1") || Has("Win");
        m_wrap = name == "Death" ? CLIP_WRAP.HOLD : Has("Run") || Has("Idle") || Has("Stun") ? CLIP_WRAP.LOOP : CLIP_WRAP.DEFAULT;

        bool Has(string part) => name.Contains(part, StringComparison.Ordinal);
    }

    public bool isLoop => m_wrap == CLIP_WRAP.LOOP;

    public bool isClipEnabled => state == STATE.START;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_animation.Play(m_clip, m_startsAtOnce, m_isRewind, m_wrap);
        string sound = cfg?.GetString("sound") ?? "";
        if (sound.Length > 0) m_animation.PlaySound(sound, isLoop);
        m_startTime = GetTime();
    }

    public override void End()
    {
        base.End();
        if (isLoop) m_animation.StopSound();
        ClearAnimationEvent();
    }

    public override void Pause()
    {
        if (IsPause()) return;
        base.Pause();
        m_animation.SetRunning(false);
    }

    public override void Resume()
    {
        if (!IsPause()) return;
        base.Resume();
        m_animation.SetRunning(true);
    }

    /// <summary>
    /// The time is measured against the share of the clip played, not in seconds: 0.5 stands for
    /// its middle.
    /// </summary>
    public void AddAnimationEvent(float time, CsCallbackFunc csfunc) => m_eventTable.Add(s_fePool.Allocate().Init(time, csfunc));

    public void ClearAnimationEvent()
    {
        // A callback may clear the table that is being walked; its records wait for the end of the walk.
        if (m_isFiring) m_cleared.AddRange(m_eventTable);
        else foreach (FrameEvent e in m_eventTable) s_fePool.Free(e);
        m_eventTable.Clear();
    }

    /// <summary>The moments run on battle time without pauses, whatever the clip's own speed.</summary>
    public override void OnLogicFrameUpdate()
    {
        if (m_eventTable.Count == 0) return;
        float length = m_animation.Length(m_clip);
        // For example, 0.6 seconds into a clip of 1.2 give 0.5. A clip without length gives the
        // largest value instead of a division by zero.
        float now = length > 0 ? (GetTime() - m_startTime) / length : float.MaxValue;
        m_isFiring = true;
        // Walked by index because a callback may add events, which would make a foreach over the
        // list throw.
        for (int i = 0; i < m_eventTable.Count; i++)
        {
            FrameEvent e = m_eventTable[i];
            if (e.triggered || !e.IsInRange(now)) continue;
            e.triggered = true;
            Guard.Run(e, static fired => fired.OnCall(XEvent.Empty));
            // Cleared in the call: what was added since then waits for its own moment.
            if (m_cleared.Count > 0) break;
        }
        m_isFiring = false;
        DropTriggered();
    }

    /// <summary>
    /// A record is either in m_cleared or still in the table, so none is freed twice. Walking
    /// backwards keeps RemoveAt from shifting entries not yet visited.
    /// </summary>
    private void DropTriggered()
    {
        foreach (FrameEvent e in m_cleared) s_fePool.Free(e);
        m_cleared.Clear();
        for (int i = m_eventTable.Count - 1; i >= 0; i--)
        {
            if (!m_eventTable[i].triggered) continue;
            s_fePool.Free(m_eventTable[i]);
            m_eventTable.RemoveAt(i);
        }
    }
}
