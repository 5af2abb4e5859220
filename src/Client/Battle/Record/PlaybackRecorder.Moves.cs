/*
 * Notes the orders and blows that move a fighter, each at the moment it is reported. Fighters are
 * written by Key and places by Place, then Note passes the action on as for all other events.
 * Where a fighter stands at the end of each step is not told here but in the tracks that
 * RecordStep collects.
 */
namespace Dravo.Client;

/// <summary>What the battle reports of fighters that go, fly and turn.</summary>
public sealed partial class PlaybackRecorder
{
    public void RecordHitBack(SceneObject actor, Vector3 pos, float time)
    {
        if (isNeedRecord) Note("hitback", "uid", Key(actor), "pos", Place(pos), "keep_time", time);
    }

    public void RecordHitFly(SceneObject actor, Vector3 pos, float time, float angle)
    {
        if (isNeedRecord) Note("hitfly", "uid", Key(actor), "pos", Place(pos), "keep_time", time, "angle", angle);
    }

    public void RecordBounce(SceneObject actor, float height, float floatingTime, float keepTime)
    {
        if (isNeedRecord) Note("bounce", "uid", Key(actor), "height", height, "keep_time", keepTime, "floating_time", floatingTime);
    }

    /// <summary>
    /// Each point becomes a list of three numbers, in the order of the way. "ease" and "delayTime"
    /// are not among the listed keys and so are stored at full length.
    /// </summary>
    public void RecordLineMove(SceneObject actor, Vector3[] points, float keepTime, string ease, float delayTime)
    {
        if (!isNeedRecord) return;
        List<List<float>> path = [.. points.Select(Place)];
        Note("line_move", "uid", Key(actor), "points", path, "keep_time", keepTime, "ease", ease, "delayTime", delayTime);
    }

    public void RecordCharge(SceneObject actor, SceneObject target, float speed, float farDist)
    {
        if (isNeedRecord) Note("charge", "uid", Key(actor), "target", Key(target), "speed", speed, "far_dist", farDist);
    }

    public void RecordStopCharge(SceneObject actor) => RecordActor("stop_charge", actor);

    public void RecordUpdateChargeTarget(SceneObject actor, SceneObject? target)
    {
        // A charge may lose its target: null is written as "".
        if (isNeedRecord) Note("update_charge", "uid", Key(actor), "target", Key(target));
    }

    public void RecordMoveToFrontLine(SceneObject actor, SceneObject target, int dist, float speed)
    {
        // The target goes in with its full uid, under a key of its own, unlike the short names
        // under "target". A reader must not look it up among the short names.
        if (isNeedRecord) Note("move_to_front_line", "uid", Key(actor), "target_uid", FullUid(target), "dist", dist, "speed", speed);
    }

    public void RecordMoveToPos(SceneObject actor, Vector3 pos, float speed)
    {
        if (isNeedRecord) Note("move_to_pos", "uid", Key(actor), "pos", Place(pos), "speed", speed);
    }

    public void RecordStopMove(SceneObject actor) => RecordActor("stop_move", actor);

    public void RecordChangeMoveSpeed(SceneObject actor, float speed)
    {
        if (isNeedRecord) Note("change_speed", "uid", Key(actor), "speed", speed);
    }

    /// <summary>
    /// Here "target" is the short name of a fighter, or "" for none. The overload below writes a
    /// place under the same key, so a reader has to tell text from a list of numbers.
    /// </summary>
    public void RecordTeleport(SceneObject actor, Vector3 pos, SceneObject? lockTarget)
    {
        if (isNeedRecord) Note("teleport", "uid", Key(actor), "target", Key(lockTarget), "pos", Place(pos));
    }

    public void RecordTeleport(SceneObject actor, Vector3 pos, Vector3 lockTarget)
    {
        if (isNeedRecord) Note("teleport", "uid", Key(actor), "target", Place(lockTarget), "pos", Place(pos));
    }

    public void RecordModifyPosition(SceneObject actor, Vector3 pos, float speed, float time)
    {
        if (isNeedRecord) Note("mod_pos", "uid", Key(actor), "keep_time", time, "speed", speed, "pos", Place(pos));
    }

    /// <summary>
    /// The direction is rounded as places are.
    /// </summary>
    public void RecordForwardChange(SceneObject actor, Vector3 forward)
    {
        if (isNeedRecord) Note("forward", "uid", Key(actor), "forward", Place(forward));
    }
}
