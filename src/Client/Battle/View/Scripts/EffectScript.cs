/*
 * Works as a small state machine run once a frame. m_EffectState holds the stage that is asked
 * for, m_CurEffectState the one whose clock is running; Show moves a stage from the first to the
 * second, and Drop ends it. A hit can lead to the projectile and the projectile to the damage,
 * each by writing the next request. The durable stage leads nowhere, and the spinning plane runs
 * apart from all stages.
 */
namespace Dravo.Client;

/// <summary>
/// Plays a staged effect from its own place towards a target: a lasting effect, a blow, a projectile, the damage. Each
/// stage may start the next within the same frame. It can also spin an object around itself in a rising spiral.
/// </summary>
public sealed class EffectScript : Component
{
    public enum EFFECTSTATE { DURABLE = 0, HIT = 1, PROJECT = 2, DMG = 3, NOEFFECT = 4 }

    /// <summary>The stage to start in the next frame.</summary>
    [Layout] public EFFECTSTATE m_EffectState = EFFECTSTATE.NOEFFECT;

    /// <summary>
    /// Only the stage named here has its time counted.
    /// </summary>
    public EFFECTSTATE m_CurEffectState = EFFECTSTATE.NOEFFECT;

    [Layout] public SceneObject? m_Plane;
    /// <summary>
    /// Radians in each frame, not in each second; m_fUpSpeed is likewise a height for each frame.
    /// </summary>
    [Layout] public float m_fRotSpeed = 0.01f;
    [Layout] public float m_fLength = 1;
    [Layout] public float m_fMaxHeight = 10;
    [Layout] public float m_fUpSpeed = 0.01f;
    public float m_fAngle;
    public Vector3 m_vPlaneTR;

    [Layout] public SceneObject? m_Durable, m_HitEffect, m_Projectile, m_DmgEffect;
    /// <summary>
    /// Seconds that a stage is shown. For the projectile it is the longest flight, after which it
    /// counts as arrived wherever it is.
    /// </summary>
    [Layout] public float m_fDurationDealy, m_fHitDealy, m_fProjectileDealy, m_fDMGDealy;
    /// <summary>
    /// Distance covered in each frame, and also how near the target point counts as arrived.
    /// </summary>
    [Layout] public float m_fProjectileSpeed;
    [Layout] public Vector3 m_vFirePostion;
    public Vector3 m_vFireDir;
    public float m_fCurDurTime, m_fCurDmgTime, m_fCurHitTime, m_fCurProTime;
    public SceneObject? m_CurDurable, m_CurHitEffect, m_CurDmgEffect, m_CurProjectile;
    /// <summary>
    /// Seconds that the projectile stays where it arrived before it is dropped.
    /// </summary>
    [Layout] public float m_fDalatTime;
    public float m_fCurDalatTime;
    [Layout] public SceneObject? m_Target;
    [Layout] public float m_fDeviation = 0.5f;
    public Vector3 m_vTargetPos;
    [Layout] public string m_szTargetHurtAmi = "";

    private static float FrameTime => World.Current.Clock.DeltaTime;

    public void SetTarget(SceneObject? Target) => m_Target = Target;

    protected override void OnStarted()
    {
        if (m_Plane.IsAlive()) m_Plane.Position = Vector3.Zero;
        m_vPlaneTR.Y = Object.Position.Y;
    }

    protected override void OnFrame()
    {
        // The order carries the chain: a hit that ends asks for the projectile, which is launched
        // further down in this same frame, and likewise for the damage. In another order each step
        // would come a frame later. A request whose template or target is missing stays in
        // m_EffectState until both are there.
        if (m_Plane.IsAlive()) SpinPlane(m_Plane);
        if (m_Durable.IsAlive()) RunDurable(m_Durable);
        if (m_HitEffect.IsAlive()) RunHit(m_HitEffect);
        if (m_Target.IsAlive() && m_Projectile.IsAlive()) RunProjectile(m_Target, m_Projectile);
        if (m_Target.IsAlive() && m_DmgEffect.IsAlive()) RunDamage(m_Target, m_DmgEffect);
    }

    private void SpinPlane(SceneObject plane)
    {
        Vector3 own = Object.Position;
        m_fAngle += m_fRotSpeed;
        (float sin, float cos) = MathF.SinCos(m_fAngle);
        // Only the height is carried over from the last frame; X and Z are worked out anew on a
        // circle of radius m_fLength. With a speed of 0.01 and a height of 10 one climb takes
        // about 1000 frames, and then it starts again from the object's own height.
        m_vPlaneTR = new Vector3(own.X + sin * m_fLength, m_vPlaneTR.Y + m_fUpSpeed, own.Z + cos * m_fLength);
        plane.Position = m_vPlaneTR;
        if (m_vPlaneTR.Y >= own.Y + m_fMaxHeight) m_vPlaneTR.Y = own.Y;
    }

    private void RunDurable(SceneObject template)
    {
        if (m_EffectState == EFFECTSTATE.DURABLE)
        {
            Show(ref m_CurDurable, template, Object.Position, Object.Rotation, EFFECTSTATE.DURABLE);
            m_fCurDurTime = 0;
        }
        else if (m_CurEffectState == EFFECTSTATE.DURABLE && (m_fCurDurTime += FrameTime) >= m_fDurationDealy)
        {
            Drop(ref m_CurDurable);
        }
    }

    private void RunHit(SceneObject template)
    {
        if (m_EffectState == EFFECTSTATE.HIT)
        {
            Show(ref m_CurHitEffect, template, Object.Position, Object.Rotation, EFFECTSTATE.HIT);
            // A delay of 0 or less keeps the hit on show, and no projectile follows. The same
            // holds if its object is destroyed before the time is up.
            m_fCurHitTime = 0;
        }
        else if (m_CurEffectState == EFFECTSTATE.HIT && m_fHitDealy > 0 && (m_fCurHitTime += FrameTime) >= m_fHitDealy && m_CurHitEffect.IsAlive())
        {
            Drop(ref m_CurHitEffect);
            if (m_Projectile.IsAlive()) m_EffectState = EFFECTSTATE.PROJECT;
        }
    }

    private void RunProjectile(SceneObject target, SceneObject template)
    {
        if (m_EffectState == EFFECTSTATE.PROJECT) Launch(target, template);
        else if (m_CurEffectState == EFFECTSTATE.PROJECT) Fly(target);
    }

    private void Launch(SceneObject target, SceneObject template)
    {
        m_fCurDalatTime = 0;
        Quaternion turn = Rotations.Look(target.Position - m_vFirePostion, Vector3.UnitY);
        Show(ref m_CurProjectile, template, m_vFirePostion, turn, EFFECTSTATE.PROJECT);
        // Fixed at launch, so the projectile does not follow a target that moves. The point lies
        // m_fDeviation above the target's position.
        m_vTargetPos = target.Position + Vector3.UnitY * m_fDeviation;
        Vector3 way = m_vTargetPos - m_vFirePostion;
        // Normalizing a zero vector would give NaN, which would spoil the projectile's position;
        // with no way to go the direction stays zero.
        m_vFireDir = way == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(way);
        m_fCurProTime = 0;
    }

    private void Fly(SceneObject target)
    {
        if (!m_CurProjectile.IsAlive()) return;
        m_fCurProTime += FrameTime;
        // Nearer than one step counts as there, or the projectile could jump past the point. With
        // a speed of 0.5 and 1.2 to go it moves to 0.7, then to 0.2, and has arrived.
        bool hasArrived = m_fCurProTime >= m_fProjectileDealy
            || Vector3.Distance(m_CurProjectile.Position, m_vTargetPos) <= m_fProjectileSpeed;
        if (!hasArrived)
        {
            m_CurProjectile.Position += m_vFireDir * m_fProjectileSpeed;
            return;
        }
        // Counted from the frame of arrival on. The projectile no longer moves, so it still counts
        // as arrived in the frames after.
        m_fCurDalatTime += FrameTime;
        if (m_fCurDalatTime < m_fDalatTime) return;
        Drop(ref m_CurProjectile);
        if (m_szTargetHurtAmi.Length > 0) target.GetComponent<Animation>()?.Play(m_szTargetHurtAmi);
        if (m_DmgEffect.IsAlive()) m_EffectState = EFFECTSTATE.DMG;
    }

    private void RunDamage(SceneObject target, SceneObject template)
    {
        if (m_EffectState == EFFECTSTATE.DMG)
        {
            // Shown where the target is now, which may differ from the point the projectile flew
            // to.
            Show(ref m_CurDmgEffect, template, target.Position, Object.Rotation, EFFECTSTATE.DMG);
            m_fCurDmgTime = 0;
        }
        else if (m_CurEffectState == EFFECTSTATE.DMG && (m_fCurDmgTime += FrameTime) >= m_fDMGDealy && m_CurDmgEffect.IsAlive())
        {
            Drop(ref m_CurDmgEffect);
        }
    }

    private void Show(ref SceneObject? effect, SceneObject template, Vector3 position, Quaternion rotation, EFFECTSTATE stage)
    {
        // What is left of an earlier run of this stage goes first, so that a stage has one object
        // at most.
        if (effect.IsAlive()) effect.Destroy();
        effect = template.Clone();
        (effect.Position, effect.Rotation) = (position, rotation);
        // The request is cleared together with the start; left standing, it would make a new clone
        // each frame.
        effect.SetActive(true);
        (m_EffectState, m_CurEffectState) = (EFFECTSTATE.NOEFFECT, stage);
    }

    private void Drop(ref SceneObject? effect)
    {
        if (effect.IsAlive()) effect.Destroy();
        effect = null;
        // Only the running stage is cleared. Callers write the next request after this.
        m_CurEffectState = EFFECTSTATE.NOEFFECT;
    }
}
