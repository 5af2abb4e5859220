/*
 * Pauses the animation controller on the same object and resumes it on the first logic frame after
 * the time has run out.
 */
namespace Dravo.Client;

/// <summary>Holds a replay's object in its pose for a time.</summary>
public sealed class FrozenController : XBattleSmartBehaviour
{
    private IAnimationController? m_animCtrl;
    private float m_overTime;
    private bool m_isFrozen;

    public override void OnStart() => m_animCtrl = Object.GetAnimationController();

    /// <summary>
    /// A second call replaces the end, even with an earlier one: 2 seconds from time 10, then 0.5
    /// from time 11, ends at 11.5.
    /// </summary>
    public void Frozen(float keepTime)
    {
        m_animCtrl?.PauseCurrentAnimation();
        (m_isFrozen, m_overTime) = (true, GetTime() + keepTime);
    }

    public override void OnLogicFrameUpdate()
    {
        if (!m_isFrozen || GetTime() <= m_overTime) return;
        m_isFrozen = false;
        m_animCtrl?.ResumeCurrentAnimation();
    }
}

public static partial class BattleComponentEx
{
    public static FrozenController? GetFrozenController(this SceneObject o) => o.GetComponent<FrozenController>();
}
