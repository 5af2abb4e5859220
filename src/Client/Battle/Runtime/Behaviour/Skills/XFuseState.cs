/*
 * Hides the fighter, strikes once and keeps it on the first target's position. The ride ends
 * through the smart update, when time is up or the target is dead, or through the target's "die"
 * event; both resume the last state. End undoes what Start did: it drops the listener, returns the
 * fighter to its formation place and makes it visible again. m_target stays null if there was
 * nobody to join, and End relies on that.
 */
namespace Dravo.Client;

/// <summary>Vanishes into the first target, strikes, and rides along until its time is over or the target is dead.</summary>
public sealed class XFuseState : XSkillExecuteState
{
    private readonly CsCallbackFunc m_onTargetDied;
    private bool m_isHidden;
    private float m_overTime;
    private string m_hiddenCompleteFxID = "";
    private SceneObject? m_target;

    public XFuseState(string name, BehaviorController ctrl) : base(name, ctrl) =>
        m_onTargetDied = _ => m_behaviorCtrl.ResumeLastState();

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override bool IsCanPauseAnimation => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // Hidden even before a target is known; End shows the fighter again on the path without a
        // target as well.
        BattleNews.SetVisible(sceneObject, false);
        m_hiddenCompleteFxID = Ps.CompleteFxId;
        m_target = FirstTarget;
        if (m_target.IsNullOrDead())
        {
            // A dead target is cleared too, so that End does not send a fighter to its formation
            // place that never left.
            m_target = null;
            m_behaviorCtrl.ResumeLastState();
            return;
        }
        m_target.GetEventController()?.SetEventListener("die", m_propCtrl, m_onTargetDied, false);
        m_isHidden = true;
        m_overTime = GetTime() + KeepTime;
        // The strike comes last because it may kill the target: the listener, the flag and the
        // deadline are then already set.
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
    }

    public override void OnSmartUpdate()
    {
        // Keeps the update from resuming a second time or moving the fighter after End, or when
        // nobody was joined.
        if (!m_isHidden) return;
        if (GetTime() > m_overTime || m_target.IsNullOrDead()) m_behaviorCtrl.ResumeLastState();
        else sceneObject.Position = m_target.Position;
    }

    public override void End()
    {
        base.End();
        m_isHidden = false;
        if (m_target.IsAlive()) m_target.GetEventController()?.RemoveEventListener("die", m_propCtrl, m_onTargetDied);
        // One that found nobody to join has not left its place.
        if (m_target is not null) ReturnToFormation();
        BattleNews.SetVisible(sceneObject, true);
        if (m_hiddenCompleteFxID.Length > 0) BattleNews.PutOn(sceneObject, sceneObject, m_hiddenCompleteFxID);
    }

    private void ReturnToFormation()
    {
        // Without a formation controller there is no place to look up, and the fighter stays where
        // the ride ended.
        if (GlobalManager.instance.GetCurrentFormationController(sceneObject) is not { } side) return;
        Vector3 place = GridManager.instance.GetPlaceInField(side.FindPositionInFormation(sceneObject));
        MoveController.Teleport(sceneObject, place, place + GlobalManager.GetAttackDirection(sceneObject));
    }
}
