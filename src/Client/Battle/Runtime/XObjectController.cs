/*
 * Gathers an object's components into a list at start, in the order of a type table rather than
 * the order in which they were attached; types the object lacks are skipped, and the replay
 * variant supplies a table of its own.
 */
namespace Dravo.Client;

/// <summary>A fighter's components in the order in which the loop runs them.</summary>
public class XObjectController : XBattleSmartBehaviour
{
    private static readonly Type[] s_order =
    [
        typeof(CombatController), typeof(BehaviorController), typeof(EventController), typeof(EffectController),
        typeof(RageSkillController), typeof(SummonMonsterController), typeof(ModifierController), typeof(IAvatarController),
        typeof(AnimationController), typeof(MoveController), typeof(ChargeController), typeof(PositionModifier), typeof(BounceController),
    ];

    public readonly List<XBattleSmartBehaviour> a = [];

    /// <summary>
    /// Virtual because static fields are not overridden: OnStart would read the base table even for
    /// a replay object if it used s_order directly.
    /// </summary>
    protected virtual Type[] Order => s_order;

    public override void OnStart()
    {
        foreach (Type type in Order)
            if (Object.GetComponent(type) is XBattleSmartBehaviour part) a.Add(part);
    }
}

/// <summary>The same for a replay's objects, which only move and draw.</summary>
public sealed class XViewObjectController : XObjectController
{
    /// <summary>
    /// A component whose type is not named here, such as CombatController, stays out of the list
    /// even if the object has it.
    /// </summary>
    private static readonly Type[] s_order =
    [
        typeof(MoveController), typeof(BounceController), typeof(ChargeController), typeof(PositionModifier),
        typeof(IAvatarController), typeof(ModifierController), typeof(EventController), typeof(AnimationController),
        typeof(JumpAndAttackController), typeof(FrozenController),
    ];

    protected override Type[] Order => s_order;
}
