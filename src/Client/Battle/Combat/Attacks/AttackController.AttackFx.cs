namespace Dravo.Client;

public abstract partial class AttackController
{
    /// <summary>Launches one of a skill's effects at targets and points, and keeps the attack open until those that fly have arrived.</summary>
    private sealed class AttackFx
    {
        private readonly AttackController m_attack;
        private readonly string m_id;
        private readonly CsCallbackFunc? m_onHit;
        private readonly CsCallbackFunc? m_onOver;
        private CsCallbackFunc? m_onFlightOver;
        private CsCallbackFunc? m_onPointFlightOver;

        /// <summary>Only these kinds report their end, so only they keep the attack waiting.</summary>
        private readonly bool m_reportsEnd;

        public AttackFx(AttackController attack, string id, string type, CsCallbackFunc? on_hit, CsCallbackFunc? on_over)
        {
            (m_attack, m_id, m_onHit, m_onOver) = (attack, id, on_hit, on_over);
            m_reportsEnd = FxHelper.IsFlyFx(type) || FxHelper.IsChainFx(type) || FxHelper.IsFlyColliderFx(type);
        }

        public bool Serves(string id, CsCallbackFunc? on_hit, CsCallbackFunc? on_over) => m_id == id && m_onHit == on_hit && m_onOver == on_over;

        public void ShowOnAttacker(float delay)
        {
            if (delay <= 0) ShowOnAttacker();
            else m_attack.DelayCall(delay, _ => ShowOnAttacker());
        }

        public void LaunchAt(float delay, SceneObject target)
        {
            if (delay <= 0) LaunchAt(target);
            else LaunchLater(delay, target);
        }

        public void LaunchAtPlaceOf(float delay, SceneObject target)
        {
            if (delay <= 0) LaunchAtPlaceOf(target);
            else LaunchAtPlaceLater(delay, target);
        }

        public void LaunchAtPoint(float delay, Vector3 point)
        {
            if (delay <= 0) LaunchAtPoint(point);
            else LaunchAtPointLater(delay, point);
        }

        // Methods of their own: a closure costs nothing where the effect comes at once.
        private void LaunchLater(float delay, SceneObject target) => m_attack.DelayCall(delay, _ => LaunchAt(target));

        private void LaunchAtPlaceLater(float delay, SceneObject target) => m_attack.DelayCall(delay, _ => LaunchAtPlaceOf(target));

        private void LaunchAtPointLater(float delay, Vector3 point) => m_attack.DelayCall(delay, _ => LaunchAtPoint(point));

        private void ShowOnAttacker()
        {
            if (!m_attack.IsAttackerDead()) BattleNews.PutOn(m_attack.m_attackCxt.attacker, m_attack.m_attackCxt.attacker, m_id);
        }

        private void LaunchAt(SceneObject target)
        {
            if (!target.IsNullOrDead()) Launch(target, Vector3.Zero, target, isAtPoint: false);
        }

        /// <summary>The dead and their graves have a place too.</summary>
        private void LaunchAtPlaceOf(SceneObject target)
        {
            if (!target.IsNullOrNotActivate()) Launch(null, target.Position, null, isAtPoint: false);
        }

        private void LaunchAtPoint(Vector3 point) => Launch(null, point, point, isAtPoint: true);

        private void Launch(SceneObject? target, Vector3 point, object? userdata, bool isAtPoint)
        {
            CsCallbackFunc? over = !m_reportsEnd ? null : isAtPoint ? m_onPointFlightOver ??= OnPointFlightOver : m_onFlightOver ??= OnFlightOver;
            // Counted before the launch: an effect that arrives at once reports its end within the call.
            if (m_reportsEnd) Count(1, isAtPoint);
            Flight? made = FxHelper.CreateAttackFx(
                m_attack.m_attackCxt.attacker, m_attack.m_attackCxt.skillProp.BelongSkillId, m_id, target, point, userdata, m_onHit, over);
            if (made is null && m_reportsEnd) Count(-1, isAtPoint);
        }

        private void Count(int change, bool isAtPoint)
        {
            m_attack.m_wait_attack_fx += change;
            if (!isAtPoint) m_attack.m_towardsTargets += change;
        }

        /// <summary>Each point's effect tells its own end.</summary>
        private void OnPointFlightOver(XEvent e)
        {
            Count(-1, isAtPoint: true);
            m_onOver?.Invoke(e);
        }

        /// <summary>Of those at targets the last one tells it for all.</summary>
        private void OnFlightOver(XEvent e)
        {
            Count(-1, isAtPoint: false);
            if (m_attack.m_towardsTargets <= 0) m_onOver?.Invoke(e);
        }
    }
}
