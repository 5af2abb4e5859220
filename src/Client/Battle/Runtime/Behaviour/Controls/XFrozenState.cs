namespace Dravo.Client;

/// <summary>Holds its pose for a time.</summary>
public sealed class XFrozenState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private float m_overTime;
    private string m_fx_uid = "";

    public override bool IsCanUseActivateSkill => false;

    public override bool IsCanPauseAnimation => false;

    public string fx_id => Ps.GetString("fx_id");

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_fx_uid = m_avatarCtrl.AddFX(Sender, fx_id, "");
        // The state takes it away itself.
        if (m_avatarCtrl.GetFx(m_fx_uid) is { } fx) fx.keep_time = 0;
        m_animCtrl.PauseCurrentAnimation();
        m_overTime = GetTime() + Ps.GetFloat("keep_time", 3);
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_overTime) LeaveComposite();
    }

    public override void End()
    {
        if (m_fx_uid.Length > 0) m_avatarCtrl.RemoveFX(m_fx_uid);
        m_fx_uid = "";
        // One that dies in a rage skill's freeze falls when the battle goes on.
        if (!m_behaviorCtrl.IsPaused()) m_animCtrl.ResumeCurrentAnimation();
        base.End();
    }
}
