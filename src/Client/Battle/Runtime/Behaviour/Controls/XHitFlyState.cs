/*
 * Throws the fighter to a grid cell and, on landing, puts on the hit effect, adds the attached
 * effects and resumes the last state. Start picks the cell and hands the arc to the move
 * controller; OnSmartUpdate only watches the clock. End stops the flight and sets the fighter on
 * the target cell, or leaves it where it is if no cell was found.
 */
namespace Dravo.Client;

/// <summary>Thrown in an arc to a cell some rows away.</summary>
public sealed class XHitFlyState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private bool m_isFlying;
    private Vector3? m_targetPos;
    private float m_overTime;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_targetPos = null;
        m_isFlying = false;
        Play("Idle");
        int d = Ps.Distance;
        int facing = GridManager.instance.GetDirZFactor(Sender ?? sceneObject);
        // A negative distance turns the throw round: -2 with a facing of 1 looks 2 rows away in
        // direction -1.
        if (GridManager.instance.GetGridByZDistance(sceneObject.Position, Math.Abs(d), facing * (d < 0 ? -1 : 1)) is not { } cell)
        {
            m_behaviorCtrl.ResumeLastState();
            return;
        }
        m_targetPos = GridManager.instance.ToWorldCoord(cell);
        float time = Ps.KeepTime;
        m_overTime = GetTime() + time;
        sceneObject.GetMoveController()!.HitFly(m_targetPos.Value, time, Ps.Angle);
        m_isFlying = true;
    }

    public override void OnSmartUpdate()
    {
        if (!m_isFlying || GetTime() < m_overTime) return;
        // Cleared first, so the landing effects come once per flight.
        m_isFlying = false;
        string fx = Ps.HitFxId;
        if (fx.Length > 0) BattleNews.PutOn(sceneObject, sceneObject, fx);
        foreach (string effect in Ps.AttachEffectId) AddObjectEffecTo(sceneObject, effect, null);
        m_behaviorCtrl.ResumeLastState();
    }

    /// <summary>Cut short, the flight ends on the ground at once.</summary>
    public override void End()
    {
        World.Current.Moves.Stop(sceneObject, MoveController.HitFlyName);
        if (m_targetPos is { } pos) sceneObject.Position = pos;
        base.End();
    }
}
