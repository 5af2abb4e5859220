namespace Dravo.Rules;

/// <summary>A visual effect in a battle.</summary>
[Table("fx")]
public sealed class FxRow : TableRow
{
    public string Type => Tree.GetString("type");
    public string ResPath => Tree.GetString("res_path");
    public float KeepTime => Tree.GetFloat("keep_time");
    public string SrcBone => Tree.GetString("src_bone");
    public string Sound => Tree.GetString("sound");
    public float Speed => Tree.GetFloat("speed");
    [Refers<FxRow>] public string HitFx => Tree.GetString("hit_fx");
    public float Angle => Tree.GetFloat("angle");
    public float Width => Tree.GetFloat("width");
    public float Height => Tree.GetFloat("height");
    public string TgtBone => Tree.GetString("tgt_bone");
    public List<float> Intensity => Tree.GetFloatList("intensity");
    public string Color1 => Tree.GetString("color1");
    public float SurroundRadius => Tree.GetFloat("surround_radius");
    public float SurroundSpeed => Tree.GetFloat("surround_speed");
    public int SurroundCoor => Tree.GetInt("surround_coor");
    public string Material => Tree.GetString("material");
    public List<string> SrcBones => Tree.GetStringList("src_bones");
}
