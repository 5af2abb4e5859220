/*
 * Plays the damage clip once with the fighter's own sound and resumes the last state when the
 * length of the clip has passed.
 */
namespace Dravo.Client;

/// <summary>Flinches.</summary>
public sealed class XLeanBackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_timeOver;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        PlayWithSound("Damage", false, OwnSound("Damage"));
        m_timeOver = GetTime() + m_animCtrl.GetAnimationLength("Damage");
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_timeOver) m_behaviorCtrl.ResumeLastState();
    }
}
