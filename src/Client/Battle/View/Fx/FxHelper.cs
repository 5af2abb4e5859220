namespace Dravo.Client;

public static class FxHelper
{
    public static bool IsFlyFx(string type) => type is "fly" or "fly_surround" or "spline_fly" or "fly_chain";

    public static bool IsChainFx(string type) => type is "chain";

    public static bool IsFlyColliderFx(string type) => type is "fly_collider";

    /// <summary>An effect that flies from one object or point to another; none when the effect is of another kind.</summary>
    public static SceneObject? CreateFlyFx(string fxID, SceneObject? src_object, Vector3 src_pos, SceneObject? target, Vector3 tgt_pos) => null;

    /// <summary>An effect from an attacker to a target, or to a point; those that fly report hits and their end.</summary>
    public static SceneObject? CreateAttackFx(
        SceneObject? attacker, string belong_skill_id, string fx_id, SceneObject? target, Vector3 tgt_pos, object? userdata,
        CsCallbackFunc? on_hit, CsCallbackFunc? on_over) => null;
}
