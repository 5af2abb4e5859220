/*
 * Moves its object toward a cell before the target on each render frame. Charge sets target, speed
 * and callback, UpdateTarget swaps the target on the way, and arrival, a missing goal or too great
 * a distance all end in StopCharge, which calls back. While the target is null or dead the charge
 * neither moves nor ends; it goes on with a new target or ends by StopCharge.
 */
namespace Dravo.Client;

public interface IChargeController
{
    void Charge(SceneObject go, float speed, float farDist, CsCallbackFunc? cb);
    void StopCharge();
    void UpdateTarget(SceneObject? go);
}

/// <summary>Rushes its object to the cell before a target and reports the end.</summary>
public sealed class ChargeController : XFreezableBehaviour, IChargeController
{
    private const int GapRows = 2;
    /// <summary>
    /// Compared with a squared distance, so arrival means within about 0.32 units.
    /// </summary>
    private const float NearSquared = 0.1f;

    private bool m_isCharging;
    private float m_speed;
    private SceneObject? m_target;
    private float m_farDist;
    private CsCallbackFunc? m_cb;

    public override void OnStart() => ListenToFreeze();

    /// <param name="farDist">A goal more rows away than this ends the charge.</param>
    public void Charge(SceneObject go, float speed, float farDist, CsCallbackFunc? cb)
    {
        (m_target, m_speed, m_farDist, m_cb) = (go, speed, farDist, cb);
        m_isCharging = true;
        BattleNews.Charged(Object, go, speed, farDist);
    }

    public void UpdateTarget(SceneObject? go)
    {
        if (go == m_target) return;
        m_target = go;
        BattleNews.ChargedAnother(Object, go);
    }

    public void StopCharge()
    {
        // Cleared before the callback, so that a new charge begun inside it stays running.
        m_isCharging = false;
        m_cb?.Invoke(XEvent.Empty);
        BattleNews.EndedCharge(Object);
    }

    public override void OnRenderFrameUpdate()
    {
        if (!m_isCharging || m_target.IsNullOrDead()) return;
        // The goal is worked out anew on each frame, so the charge follows a moving target.
        if (m_target.GetFrontGridPosition(GapRows) is not { } goal || GridManager.instance.GetGridZDistance(Object.Position, goal) > m_farDist)
        {
            StopCharge();
            return;
        }
        Object.Position = Steering.Towards(Object.Position, goal, m_speed * BattleTime.deltaTime);
        Object.LookAt(m_target.Position);
        if (Vector3.DistanceSquared(Object.Position, goal) < NearSquared) StopCharge();
    }
}

public static partial class BattleComponentEx
{
    public static IChargeController? GetChargeController(this SceneObject o) => o.GetComponent<IChargeController>();
}
