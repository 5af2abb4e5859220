/*
 * Looks at its fighter again and again and logs an error when he is high above the ground in a
 * state that doesn't explain it. OnStart sets the interval, starts the updates and fetches the
 * behaviour controller; each SmartUpdate then runs CheckSuck. That measures the ground afresh and
 * compares the current state with the two lists of names.
 */
namespace Dravo.Client;

/// <summary>Reports a fighter who hangs in the air though nothing throws him there.</summary>
public sealed class CheckHeroStuckBug : XActorBehaviour
{
    private const float Tolerance = 1;

    private static readonly string[] s_throws = ["HitBack", "HitFly", "Bounce"];
    private static readonly string[] s_leaps =
        ["Charge", "LeanBackAndDizzy", "CircleMove", "GoAndBackMove", "Happy", "JumpAndAttack", "Banish", "BlinkGoBack", "Fuse"];

    private BehaviorController m_behaviorCtrl = null!;

    /// <summary>The ground below him at the last look.</summary>
    public float groundHeight { get; private set; }

    public override void OnStart()
    {
        base.OnStart();
        groundHeight = HeightBelow(Object.Position);
        m_waitInterval = 0.1f;
        StartSmartUpdate();
        m_behaviorCtrl = Object.GetBehaviorController()!;
    }

    public override void SmartUpdate() => CheckSuck();

    public void CheckSuck()
    {
        Vector3 at = Object.Position;
        groundHeight = HeightBelow(at);
        // The gap must be greater than the tolerance: at 1.5 over ground at 0.5 he passes, at 1.8
        // he is looked at further.
        if (at.Y - groundHeight <= Tolerance || m_behaviorCtrl.currentState is not { } state) return;
        // A composite state is judged only by its parts, where one throw is enough; any other
        // state is judged by its own name against the leaps.
        bool isFlying = state is XCompositeState composite ? s_throws.Any(name => composite.GetSubState(name) is not null) : s_leaps.Contains(state.name);
        if (isFlying) return;
        Log.Error("stuck");
        Log.Error(string.Create(CultureInfo.InvariantCulture,
            $"{Object.Name} stuck({at.X:f2}, {at.Y:f2}, {at.Z:f2}) current state:{state.name} frameCount{World.Current.Clock.FrameCount} groundheight:{groundHeight}"));
    }

    private static float HeightBelow(Vector3 at) => GlobalManager.GetHeight(at.X, at.Z);
}
