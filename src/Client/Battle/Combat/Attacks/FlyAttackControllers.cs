/*
 * Runs two kinds of attack whose damage waits for callbacks from their projectiles, which
 * StartAttack hands to AttackTargets. The fly controller deals damage on arrival, around a spot or
 * to the target, and creates a land mine on its first counted hit. The collider controller damages
 * those of the meant camp as they are passed, and its second callback adds the small-range effects
 * around the end position.
 */
namespace Dravo.Client;

/// <summary>Each projectile hits where it arrives.</summary>
[AttackType("fly")]
public sealed class FlyAttackController : AttackController
{
    private readonly CsCallbackFunc m_hit;

    /// <summary>Hits so far.</summary>
    private int m_idx;

    public FlyAttackController() => m_hit = on_fx_hit_target;

    protected override void StartAttack()
    {
        base.StartAttack();
        if (state == STATE.END) return;
        m_idx = 0;
        AttackTargets(m_hit, null);
    }

    private void on_fx_hit_target(XEvent e)
    {
        if (SkillHelper.IsSkillFindSpot(m_attackCxt.skillProp))
        {
            if (e.ps.GetObject("pos") is Vector3 pos) HitAround(pos);
        }
        else if (e.ps.GetSceneObject("target") is not { IsDestroyed: false } target)
        {
            // Aimed at a place, it stands for the whole attack.
            foreach (SceneObject each in m_attackCxt.targets) Do_Damage(each);
        }
        else if (target.IsDead())
        {
            // Leaves before the count, so a later arrival can still create the land mine.
            return;
        }
        else
        {
            Do_Damage(target);
        }
        if (m_idx++ == 0) CreateLandMine();
    }
}

/// <summary>A projectile hits whom it passes, and may leave effects around where it ends.</summary>
[AttackType("fly_collider")]
public sealed class FlyColliderAttackController : AttackController
{
    private readonly CsCallbackFunc m_hit, m_over;

    public FlyColliderAttackController() => (m_hit, m_over) = (on_fx_hit_target, Explode);

    protected override void StartAttack()
    {
        // Asked before the base start, so a dead attacker sends off nothing.
        if (IsAttackerDead()) return;
        base.StartAttack();
        AttackTargets(m_hit, m_over);
    }

    private void on_fx_hit_target(XEvent e)
    {
        // What is gone or has no combat controller is passed without a hit.
        if (e.ps.GetSceneObject("target") is not { IsDestroyed: false } target || target.GetCombatController() is not { } combat) return;
        // With TARGET_CAMP.ENEMY, someone of the attacker's own camp gives isOwn true and isMeant
        // false, so the projectile does him no damage.
        bool isOwn = combat.camp == m_attackCxt.camp;
        bool isMeant = (TARGET_CAMP)m_attackCxt.skillProp.TargetCamp switch
        {
            TARGET_CAMP.ENEMY => !isOwn,
            TARGET_CAMP.MY_TREAM => isOwn,
            _ => true,
        };
        if (isMeant) Do_Damage(target);
    }

    private void Explode(XEvent e)
    {
        if (m_attackCxt.skillProp.SmallTargetEffectIds is not { Count: > 0 } effects || e.ps.GetObject("pos") is not Vector3 pos) return;
        // Each target found around pos gets each of the effects: 3 targets and 2 effects make 6
        // calls.
        foreach (SceneObject target in SkillHelper.FindTargetInSmallRange(m_attackCxt.skillProp, m_attackCxt.camp, pos))
            foreach (string effect in effects) EffectBuilder.AddXObjectEffect(m_attackCxt.attacker, target, m_attackCxt, effect);
    }
}
