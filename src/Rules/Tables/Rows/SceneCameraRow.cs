/*
 * Hands out yaw, see and distance, each with a lower and an upper bound, just as the content has
 * them; a reader has to apply the bounds itself.
 */
namespace Dravo.Rules;

/// <summary>A way of looking at a battlefield.</summary>
[Table("scene_camera")]
public sealed class SceneCameraRow : TableRow
{
    public float Yaw => Tree.GetFloat("yaw");
    public float MinYaw => Tree.GetFloat("min_yaw");
    public float MaxYaw => Tree.GetFloat("max_yaw");
    public float See => Tree.GetFloat("see");
    public float MinSee => Tree.GetFloat("min_see");
    public float MaxSee => Tree.GetFloat("max_see");
    /// <summary>
    /// The one column here under the Needed rule.
    /// </summary>
    [Needed] public float Distance => Tree.GetFloat("distance");
    public float MinDistance => Tree.GetFloat("min_distance");
    public float MaxDistance => Tree.GetFloat("max_distance");
}
