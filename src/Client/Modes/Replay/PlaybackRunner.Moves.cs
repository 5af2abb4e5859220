/*
 * Moves fighters by single orders, as the last link in the chain that Play runs through. It serves
 * only fighters without an entry in m_tracks; those who have one are set in place by
 * PlaceFighters, and an order given here as well would pull them two ways. Most kinds become one
 * call on the fighter's move controller, while teleports and charges have methods of their own
 * because their target needs sorting out first.
 */
namespace Dravo.Client;

/// <summary>Fighters that go, fly and turn, in records that don't hold their ways.</summary>
public sealed partial class PlaybackRunner
{
    /// <summary>A path as a record holds it.</summary>
    public static Vector3[] ListToVectors(List<object?> path) =>
        [.. path.OfType<IEnumerable>().Select(static place => ListToVector([.. place.Cast<object>().Select(static n => Convert.ToSingle(n, CultureInfo.InvariantCulture))]))];

    private void __play_move(string type, JsonTree action)
    {
        // Whose way is known is put on it.
        if (m_tracks.ContainsKey(keyToUID(action.GetString("uid"))) || ActorOf(action) is not { } actor || actor.GetMoveController() is not { } mover) return;
        float time = action.GetFloat("keep_time"), speed = action.GetFloat("speed");
        // Read before the kind is known. An action without a place gives the zero vector here,
        // which is harmless as long as its case doesn't use pos.
        Vector3 pos = Place(action);
        switch (type)
        {
            case "move_to_front_line":
                // The order needs a living enemy to run to; if he is gone, the fighter gets no new
                // order.
                if (GetHero(action.GetString("target_uid")) is { IsDestroyed: false } enemy) mover.MoveToFrontLine(enemy, action.GetInt("dist"), speed);
                break;
            case "move_to_pos":
                mover.RunToFixedPos(pos, speed);
                break;
            case "stop_move":
                mover.StopMove();
                break;
            case "teleport":
                Teleport(actor, pos, action);
                break;
            case "set_pos":
                // The cast chooses between the overloads, one of which takes an object and the
                // other a point to lock on to.
                MoveController.Teleport(actor, pos, (SceneObject?)null);
                break;
            case "mod_pos":
                actor.CheckAddComponent<PositionModifier>().ModifyPosition(pos, speed, time);
                break;
            case "hitback":
                mover.MoveTo(pos, time);
                break;
            case "hitfly":
                // The 30 is used when the action holds no angle; jumpAndAttack falls back to 50 in
                // the same way.
                mover.HitFly(pos, time, action.GetFloat("angle", 30));
                break;
            case "charge" or "update_charge" or "stop_charge":
                Charge(type, actor, action);
                break;
            case "circle_move":
                // Differs from line_move only in its delay, which is 0 here and read from the
                // action there. Points such as [[1, 0, 2], [3, 0, 4]] become two vectors.
                mover.PathMove(ListToVectors(action.GetObjectList("points")), time, Ease.Linear, 0);
                break;
            case "line_move":
                mover.PathMove(ListToVectors(action.GetObjectList("points")), time, Ease.Linear, action.GetFloat("delayTime"));
                break;
            case "jumpAndAttack":
                actor.GetJumpAndAttackController()?.JumpAndAttack(pos, time, action.GetFloat("fireAngle", 50));
                break;
            case "bounce":
                actor.GetBounceController()?.Bounce(action.GetFloat("height"), action.GetFloat("floating_time"), time);
                break;
            case "forward":
                actor.SetForward(Place(action, "forward"));
                break;
            case "change_speed":
                mover.SetSpeed(speed);
                break;
        }
    }

    private void Teleport(SceneObject actor, Vector3 pos, JsonTree action)
    {
        object? target = action.GetObject("target");
        // A target is either a point or a fighter's uid: [4, 0, 9] locks on to that place, "12" is
        // looked up by GetHero. Strings are ruled out by name because a string is itself an
        // IEnumerable, of characters.
        if (target is IEnumerable and not string && action.GetFloatList("target") is { Count: 3 } point) MoveController.Teleport(actor, pos, ListToVector(point));
        else MoveController.Teleport(actor, pos, target is null ? null : GetHero(action.GetString("target")));
    }

    private void Charge(string type, SceneObject actor, JsonTree action)
    {
        if (actor.GetChargeController() is not { } charge) return;
        // May be null. Stopping ignores the target and an update passes the null on, but a new
        // charge starts only with somebody to run at.
        SceneObject? target = GetHero(action.GetString("target"));
        if (type == "stop_charge") charge.StopCharge();
        else if (type == "update_charge") charge.UpdateTarget(target);
        else if (target is not null) charge.Charge(target, action.GetFloat("speed"), action.GetInt("far_dist"), null);
    }
}
