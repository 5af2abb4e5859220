/*
 * Throws the fighter up through a BounceController and leaves the composite on the first logic
 * frame after the floating and keep times have passed. Start notes the position before the throw
 * and End writes it back, wherever the bounce had got to.
 */
namespace Dravo.Client;

/// <summary>Thrown straight up, and back to where it was.</summary>
public sealed class XBounceState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private string m_fx_uid = "";
    private Vector3 m_oldPos;
    private float m_over_time;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        string fx = Ps.FxId;
        m_fx_uid = fx.Length > 0 ? BattleNews.PutOn(sceneObject, sceneObject, fx) : "";
        Play("Idle");
        m_oldPos = sceneObject.Position;
        (float floating, float keep) = (Ps.FloatingTime, Ps.KeepTime);
        // Started at 10 with floating 0.5 and keep 1, the control is over after 11.5.
        m_over_time = GetTime() + floating + keep;
        sceneObject.CheckAddComponent<BounceController>()!.Bounce(Ps.Height, floating, keep);
    }

    public override void OnLogicFrameUpdate()
    {
        if (GetTime() > m_over_time) LeaveComposite();
    }

    public override void End()
    {
        base.End();
        if (m_fx_uid.Length > 0) BattleNews.TakeOff(sceneObject, m_fx_uid);
        // Cut short, it would go on rising from the ground.
        sceneObject.GetBounceController()?.Stop();
        sceneObject.Position = m_oldPos;
    }
}
