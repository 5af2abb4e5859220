namespace Dravo.Client;

/// <summary>
/// A battle moves its fighters in whole steps, fewer than a good screen has pictures. This draws a fighter on its way from
/// the last step to the next, so that nobody stutters; where it stands for the rules does not change.
/// </summary>
public sealed class StepGlide : Component
{
    /// <summary>Whoever gets further in one step has been put there, and is not seen on the way.</summary>
    private const float LongestStep = 1.2f;

    private Model[] m_bodies = [];
    private Vector3 m_from;
    private int m_step = -1;

    public HudUIBehavior? Hud { get; set; }

    /// <summary>Call it in each step before the fighter moves.</summary>
    public void BeginStep() => (m_from, m_step) = (Object.Position, BattleTime.instance!.frameCount);

    protected override void OnStarted() => m_bodies = [.. Object.GetComponentsInChildren<Model>(includeInactive: true)];

    protected override void OnLateFrame()
    {
        // Who stands still while others go on has no step behind it.
        Vector3 way = m_step == BattleTime.instance!.frameCount ? Object.Position - m_from : Vector3.Zero;
        Vector3 aside = way.LengthSquared() > LongestStep * LongestStep ? Vector3.Zero : way * (BattleTime.stepShare - 1);
        foreach (Model body in m_bodies) body.DrawnAside = aside;
        Hud?.SetAside(aside);
    }
}
