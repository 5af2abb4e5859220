/*
 * Once the base class has attached the picture, Init looks up the bone and hands radius and speed
 * to an Orbit. Each rendered frame then moves the picture about the bone's present position and
 * afterwards corrects its distance.
 */
namespace Dravo.Client;

/// <summary>An attached picture that circles about its attach point.</summary>
[FxKind("surround")]
public sealed class SurroundFxEffect : AttachFxEffect
{
    private const float Slack = 1;

    private readonly Orbit m_orbit = new();
    private float m_surroundRadius;
    private SceneObject? m_bone;

    public override void Init(FxRecord ps)
    {
        // Cleared before anything can return early, so that a failed start leaves no bone of an
        // earlier use and OnRenderFrameUpdate does nothing.
        m_bone = null;
        base.Init(ps);
        if (State != STATE.INITED) return;
        m_surroundRadius = ps.SurroundRadius;
        m_orbit.Init(m_surroundRadius, ps);
        m_bone = m_hero?.GetAnimationController()?.CheckFindAttach(attach_point);
        if (m_bone is null) OnPlayOver();
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_paused || IsFirstStep || !m_bone.IsAlive()) return;
        try
        {
            // Orbit keeps whatever distance it finds, so KeepRadius has to follow and measure the
            // result of this move.
            m_orbit.Move(Object, m_bone.Position, GetTime());
            KeepRadius(m_bone);
        }
        catch (Exception e)
        {
            Log.Exception(e);
            OnPlayOver();
        }
    }

    /// <summary>Pulled back when it is far off its circle; a fighter that turns or jumps may leave it behind.</summary>
    private void KeepRadius(SceneObject bone)
    {
        Vector3 out_ = Object.Position - bone.Position;
        float distance = out_.Length();
        if (distance < 1e-5f) Object.Position = bone.Position + bone.Forward * m_surroundRadius;
        else if (MathF.Abs(distance - m_surroundRadius) > Slack)
            Object.Position = Steady.Lerp(Object.Position, bone.Position + out_ / distance * m_surroundRadius, Math.Clamp(m_orbit.Speed * BattleTime.deltaTime, 0, 1));
    }
}
