/*
 * Describes whatever can stand in a battle, from the table "object", with looks, place in the
 * formation, skills and properties side by side. Heroes and monsters share the row, so many
 * columns concern only one of them. Its ids are used widely: items, lessons, awakening tasks and
 * hero collections all refer to heroes here.
 */
namespace Dravo.Rules;

/// <summary>A hero, monster or thing that stands in a battle.</summary>
[Table("object")]
public class ObjectRow : TableRow
{
    public string ResPath => Tree.GetString("res_path");
    public string Icon => Tree.GetString("icon");
    public string Name => Tree.GetString("name");
    public string Name2 => Tree.GetString("name2");
    public string Desc => Tree.GetString("desc");
    public int FormationCol => Tree.GetInt("formation_col");
    /// <summary>
    /// Falls back on 1, the model's natural size; a 0 would shrink it to nothing.
    /// </summary>
    public float Scale => Tree.GetFloat("scale", 1);
    public int Quality => Tree.GetInt("quality");
    public int SubQuality => Tree.GetInt("sub_quality");
    public int Star => Tree.GetInt("star");
    public int Level => Tree.GetInt("level");
    [Refers<BehaviorRow>] public string BehaviorId => Tree.GetString("behavior_id");
    public int Talent => Tree.GetInt("talent");
    public int FormationRow => Tree.GetInt("formation_row");
    public string DamageType => Tree.GetString("damage_type");
    public int KillRecoverRageValue => Tree.GetInt("kill_recover_rage_value");
    /// <summary>
    /// A subtree tied to SkillRow, not a single id as in ItemRow.Skill; it may be null for objects
    /// without skills.
    /// </summary>
    [Refers<SkillRow>] public JsonTree? Skill => Tree.GetSubJsonTree("skill");
    [Refers<PropertyDescRow>] public JsonTree? NCp => Tree.GetSubJsonTree("n_cp");
    /// <summary>
    /// Growth is kept apart from the base values in NCp, and either subtree may be null on its own.
    /// </summary>
    [Refers<PropertyDescRow>] public JsonTree? NCpGrow => Tree.GetSubJsonTree("n_cp_grow");
    public string Type => Tree.GetString("type");
    public bool MainActor => Tree.GetBool("main_actor");
    public bool IsNotCreateCorpse => Tree.GetBool("is_not_create_corpse");
    public bool ShowName => Tree.GetBool("show_name");
    public bool ShowBloodBar => Tree.GetBool("show_blood_bar");
    public int EType => Tree.GetInt("e_type");
    public int Gender => Tree.GetInt("gender");
    /// <summary>
    /// The item whose pieces belong to this hero; ActivateItemCount beside it is a price.
    /// </summary>
    [Refers<ItemRow>] public string FragmentId => Tree.GetString("fragment_id");
    [Price] public int ActivateItemCount => Tree.GetInt("activate_item_count");
    [Refers<ItemRow>(Every = 2)] public List<string> DecomposeItem => Tree.GetStringList("decompose_item");
    [Refers<HeroSpeakRow>] public List<string> HeroSpeak => Tree.GetStringList("hero_speak");
    public int MonsterQuality => Tree.GetInt("monster_quality");
    /// <summary>
    /// The fallback of 1 gives a row without the column the lowest step instead of none.
    /// </summary>
    public int QualityLevelShow => Tree.GetInt("quality_level_show", 1);
    public string MonsterType => Tree.GetString("monster_type");
}
