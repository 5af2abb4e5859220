/*
 * Wraps the generic component lookup of a scene object in one extension method per controller, so
 * that callers write o.GetSkillController() and get a typed result. The getters here hold no state
 * and ask the object anew on each call, so an answer can change once a component is added or the
 * object is torn down. None of them creates anything: null means that the object lacks the
 * controller, and the caller has to deal with it. CheckAddComponent is the way to demand a
 * component, since it adds a missing one and therefore needs a concrete type with a parameterless
 * constructor.
 */
namespace Dravo.Client;

/// <summary>
/// Typed access to the controllers on an object; none when the object has none. A controller brings its getter along, in
/// a part of this class at the end of its own file.
/// </summary>
public static partial class SceneObjectComponentEx
{
    /// <summary>The object's component of a type, added when missing.</summary>
    public static T CheckAddComponent<T>(this SceneObject o) where T : Component, new() => o.GetOrAddComponent<T>();

    /// <summary>
    /// Callers that know the object must carry the controller put "!" behind the call, as
    /// AccountController does for the player's object; others go on with "?.".
    /// </summary>
    public static PropController? GetPropController(this SceneObject o) => o.GetComponent<PropController>();
    public static EventController? GetEventController(this SceneObject o) => o.GetComponent<EventController>();

    public static BehaviorController? GetBehaviorController(this SceneObject o) => o.GetComponent<BehaviorController>();

    public static FeatureController? GetFeatureController(this SceneObject o) => o.GetComponent<FeatureController>();
    public static GatewayController? GetGatewayController(this SceneObject o) => o.GetComponent<GatewayController>();
    public static PropertyCDController? GetPropertyCDController(this SceneObject o) => o.GetComponent<PropertyCDController>();
    public static PlayerLocalStorageController? GetPlayerLocalStorageController(this SceneObject o) => o.GetComponent<PlayerLocalStorageController>();
    public static SyncController? GetSyncController(this SceneObject o) => o.GetComponent<SyncController>();
    public static SkillController? GetSkillController(this SceneObject o) => o.GetComponent<SkillController>();
    public static NationController? GetNationCotroller(this SceneObject o) => o.GetComponent<NationController>();
    public static ReviewController? GetReviewController(this SceneObject o) => o.GetComponent<ReviewController>();

    public static CombatController? GetCombatController(this SceneObject o) => o.GetComponent<CombatController>();
    public static RageSkillController? GetRageSkillController(this SceneObject o) => o.GetComponent<RageSkillController>();
    public static EffectController? GetEffectController(this SceneObject o) => o.GetComponent<EffectController>();
    public static MoveController? GetMoveController(this SceneObject o) => o.GetComponent<MoveController>();
    public static BounceController? GetBounceController(this SceneObject o) => o.GetComponent<BounceController>();
    public static JumpAndAttackController? GetJumpAndAttackController(this SceneObject o) => o.GetComponent<JumpAndAttackController>();
    public static FrozenController? GetFrozenController(this SceneObject o) => o.GetComponent<FrozenController>();
    public static FormationController? GetFormationController(this SceneObject o) => o.GetComponent<FormationController>();
    public static PreloadController? GetPreloadController(this SceneObject o) => o.GetComponent<PreloadController>();
    /// <summary>
    /// This lookup and the two after it ask for an interface, so the caller learns only that some
    /// component fulfils it, not which class does. Such a type cannot go through CheckAddComponent,
    /// because an interface has no constructor.
    /// </summary>
    public static IAnimationController? GetAnimationController(this SceneObject o) => o.GetComponent<IAnimationController>();
    public static IAvatarController? GetAvatarController(this SceneObject o) => o.GetComponent<IAvatarController>();
    public static IChargeController? GetChargeController(this SceneObject o) => o.GetComponent<IChargeController>();
}
