/*
 * Brings live objects into a form that can be stored as text: fighters become names, places lists
 * of numbers, and health a share. The methods that record events call these while they put an
 * action together. Missing objects become "" or 0 instead of an error.
 */
namespace Dravo.Client;

/// <summary>How fighters, places and parameters are written into actions.</summary>
public sealed partial class PlaybackRecorder
{
    /// <summary>Parameters that hold objects of the program, as ones of text and numbers only.</summary>
    public JsonTree? PropObjectToString(JsonTree? ps)
    {
        if (ps is null) return null;
        JsonTree written = new JsonTree();
        foreach ((string key, object? value) in ps)
        {
            // Left out altogether, so a reader cannot tell null from absent. Callbacks mean
            // nothing outside the running program.
            if (value is null || key is "on_hit" or "userdata" || value is Delegate or XEventHandler) continue;
            // The name of the key decides first: under "target", "sender" or a name with "object"
            // in it, whatever is no fighter becomes "". A Vector3 is taken apart only under a name
            // with "pos" or "forward", and without rounding.
            written[key] = key is "target" or "sender" || key.Contains("object") ? Key(value as SceneObject)
                : key == "targets" ? FullUids(value)
                : value is Vector3 place && (key.Contains("pos") || key.Contains("forward")) ? new List<float> { place.X, place.Y, place.Z }
                : value;
        }
        return written;
    }

    /// <summary>The short name of a fighter, "" for none.</summary>
    private string Key(SceneObject? actor)
    {
        string uid = FullUid(actor);
        // UIDToKey gives a number to each uid it has not met, so an empty one must not reach it.
        return uid.Length > 0 ? UIDToKey(uid) : "";
    }

    private static string FullUid(SceneObject? actor) => actor?.GetPropController()?.GetString("uid") ?? "";

    /// <summary>
    /// Entries that are no fighters are skipped.
    /// </summary>
    private static List<string> FullUids(object actors) =>
        actors is IEnumerable all ? [.. all.OfType<SceneObject>().Select(FullUid)] : [];

    /// <summary>"a" for the player's side.</summary>
    private static string Side(SceneObject? player) => player is not null && player == GlobalManager.instance.currentBattleState?.GetAPlayer ? "a" : "b";

    private static List<float> Place(Vector3 v) => [XUtil.RoundToN(v.X, 3), XUtil.RoundToN(v.Y, 3), XUtil.RoundToN(v.Z, 3)];

    private static float HpShare(SceneObject actor) =>
        actor.GetCombatController() is { } combat ? BattleHelper.Share(combat.GetHP(), combat.GetMaxHP()) : 0;

    private static float HpShare(FormationController? side) => side is null ? 0 : BattleHelper.Share(side.GetHp(), side.GetMaxHp());
}
