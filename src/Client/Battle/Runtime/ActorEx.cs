/*
 * Answers questions about an actor from its behaviour state, its properties or its tag. StateName,
 * Flag and Text do the reading and turn a missing controller into "" or false, so the questions
 * built on them need no checks of their own. That also decides the answer for an actor without
 * behaviour: it counts as neither dead nor asleep.
 */
namespace Dravo.Client;

/// <summary>Questions about actors: fighters, corpses and the player's own object.</summary>
public static partial class ActorEx
{
    public static bool IsDead(this SceneObject actor) => StateName(actor) == "Death";

    /// <summary>
    /// IsDead is asked only of an actor that has passed IsAlive.
    /// </summary>
    public static bool IsNullOrDead([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] this SceneObject? o) =>
        !o.IsAlive() || o.IsDead();

    public static bool IsDeadOrSleeping(this SceneObject actor) => StateName(actor) is "Death" or "Sleep";

    /// <summary>
    /// Lists the states outside combat, so a new state counts as combat until it is added here. So
    /// does "", the answer for an actor without behaviour.
    /// </summary>
    public static bool IsInCombatState(this SceneObject actor) => StateName(actor) is not ("Death" or "Sleep" or "Happy" or "CombatOver");

    /// <summary>Whether fighters may aim at the actor.</summary>
    public static bool IsTrackable([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this SceneObject? actor)
    {
        if (!actor.IsAlive()) return false;
        // A replay's figures have no behaviour.
        if (GlobalManager.instance.isPlayback) return !Flag(actor, "view_obj_death");
        // Outside a replay, an actor without behaviour cannot be aimed at.
        return actor.GetBehaviorController()?.IsTrackable() ?? false;
    }

    public static bool IsCorpse(this SceneObject o) => o.Tag == GlobalManager.TAG_CORPSE;

    public static bool IsLogicObject(this SceneObject o) => o.Tag == GlobalManager.TAG_LOGIC_OBJECT;

    public static bool IsLandmine(this SceneObject actor) => Flag(actor, "is_landmine");

    public static bool IsSummonMonster(this SceneObject actor) => Flag(actor, "is_summon");

    public static bool IsCaptive(this SceneObject actor) => Flag(actor, "is_captive");

    public static bool IsTower(this SceneObject actor) => Flag(actor, "is_tower");

    public static bool IsArtifactHero(this SceneObject actor) => Text(actor, "type") == "artifact";

    public static bool IsSoldier(this SceneObject actor) => Text(actor, "type") == "soldier";

    /// <summary>Whether the hero fights for the player.</summary>
    public static bool IsMainPlayerHero(this SceneObject hero) =>
        GlobalManager.main_combat_actor is { } own && Text(hero, "camp") == Text(own, "camp");

    /// <summary>Whether the hero fights for whoever looks on. In the replay of a raid on his own castle those are the others.</summary>
    public static bool IsOnOwnSide(this SceneObject hero) =>
        hero.IsMainPlayerHero() != (GlobalManager.instance.currentBattleState?.IsSeenFromSideB ?? false);

    /// <summary>
    /// Null fails the pattern too, so one test covers null, destroyed and inactive.
    /// </summary>
    public static bool IsNullOrNotActivate([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] this SceneObject? o) =>
        o is not { IsDestroyed: false, ActiveSelf: true };

    public static bool IsStarted(this SceneObject o) => o.GetPropController() is { isStarted: true };

    /// <summary>
    /// Does nothing for an actor without an event controller.
    /// </summary>
    public static void FireBattleEvent(this SceneObject o, string name, JsonTree ps) => o.GetEventController()?.FireEvent(name, ps);

    /// <summary>Towers don't turn.</summary>
    public static void LookAt(this SceneObject o, SceneObject? target)
    {
        // An actor's own place gives no direction to look in.
        if (target is null || target == o || o.IsTower()) return;
        // Takes the overload for a place, so this does not call itself.
        o.LookAt(target.Position);
    }

    /// <summary>
    /// The states are compared by name, so renaming one silently changes the answers above.
    /// </summary>
    private static string StateName(SceneObject actor) => actor.GetBehaviorController()?.currentStateName ?? "";

    private static bool Flag(SceneObject actor, string property) => actor.GetPropController()?.GetBool(property) ?? false;

    private static string Text(SceneObject actor, string property) => actor.GetPropController()?.GetString(property) ?? "";
}
