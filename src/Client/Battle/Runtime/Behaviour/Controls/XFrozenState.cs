namespace Dravo.Client;

/// <summary>Holds its pose for a time.</summary>
public sealed class XFrozenState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private float m_overTime;
    private string m_fx_uid = "";

    public override bool IsCanUseActivateSkill => false;

    public override bool IsCanPauseAnimation => false;

    public string fx_id => Ps.FxId;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // The state takes it off itself.
        m_fx_uid = BattleNews.PutOn(sceneObject, Sender, fx_id, time: 0);
        m_animCtrl.PauseCurrentAnimation();
        m_overTime = GetTime() + Ps.HoldTime;
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_overTime) LeaveComposite();
    }

    public override void End()
    {
        if (m_fx_uid.Length > 0) BattleNews.TakeOff(sceneObject, m_fx_uid);
        m_fx_uid = "";
        // One that dies in a rage skill's freeze falls when the battle goes on.
        if (!m_behaviorCtrl.IsPaused()) m_animCtrl.ResumeCurrentAnimation();
        base.End();
    }
}
