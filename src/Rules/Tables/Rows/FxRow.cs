/*
 * Describes one visual effect from the table "fx": what to show, where it starts and ends, and how
 * it flies, circles or lingers. The properties read their keys from Tree on demand, and an effect
 * fills in only the columns that matter to it. One effect can name another as its hit effect,
 * which makes rows form chains.
 */
namespace Dravo.Rules;

/// <summary>A visual effect in a battle.</summary>
[Table("fx")]
public class FxRow : TableRow
{
    public string Type => Tree.GetString("type");
    public string ResPath => Tree.GetString("res_path");
    public float KeepTime => Tree.GetFloat("keep_time");
    public string SrcBone => Tree.GetString("src_bone");
    public string Sound => Tree.GetString("sound");
    /// <summary>
    /// A row without a speed gets 8, so a flying effect still moves.
    /// </summary>
    public float Speed => Tree.GetFloat("speed", 8);
    /// <summary>
    /// Points back into this same table, so whoever follows it from row to row must expect the
    /// chain to end, or to come round again.
    /// </summary>
    [Refers<FxRow>] public string HitFx => Tree.GetString("hit_fx");
    public float Angle => Tree.GetFloat("angle");
    public float Width => Tree.GetFloat("width", 1);
    public float Height => Tree.GetFloat("height");
    /// <summary>
    /// Without a bone of its own the effect aims at Attach_HitPoint, so models need a bone of that
    /// name.
    /// </summary>
    public string TgtBone => Tree.GetString("tgt_bone", "Attach_HitPoint");
    public List<float> Intensity => Tree.GetFloatList("intensity");
    public string Color1 => Tree.GetString("color1");
    public string Color2 => Tree.GetString("color2");
    public float SurroundRadius => Tree.GetFloat("surround_radius");
    public float SurroundSpeed => Tree.GetFloat("surround_speed");
    public int SurroundCoor => Tree.GetInt("surround_coor");
    public float SurroundTime => Tree.GetFloat("surround_time");
    public bool SurroundTargetDieStop => Tree.GetBool("surround_target_die_stop");
    public string Material => Tree.GetString("material");
    /// <summary>
    /// A list under its own key, separate from the single src_bone; filling one does not fill the
    /// other.
    /// </summary>
    public List<string> SrcBones => Tree.GetStringList("src_bones");
    public float FlyTime => Tree.GetFloat("fly_time");
    public float FlyDelay => Tree.GetFloat("fly_delay");
    public bool IsFollowBoneWhenDelay => Tree.GetBool("is_follow_bone_when_delay");
    public int FlyRandomCoor => Tree.GetInt("fly_random_coor");
    public float FlyRandomRadius => Tree.GetFloat("fly_random_radius");
    public float FlyRandomSpeed => Tree.GetFloat("fly_random_speed");
    public bool IsCreateCorpse => Tree.GetBool("is_create_corpse");
    public bool IsAttachAfterHit => Tree.GetBool("is_attach_after_hit");
    public float HitDelayHiddenTime => Tree.GetFloat("hit_delay_hidden_time");
    public float DestroyDelay => Tree.GetFloat("destroy_delay");
}
