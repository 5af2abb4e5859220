/*
 * Reads a skill's columns: its texts, timing, targeting, effects, summoning and teleport. Each
 * property asks the row's tree anew and keeps nothing itself. TableColumn takes a column's name
 * from the first text literal in the getter's compiled code, and the kind of value it expects from
 * the property's type. So a changed literal reads another column, a literal used by two properties
 * breaks the dictionary in TableColumn.Of, and a changed type changes what MissedIn accepts.
 */
namespace Dravo.Rules;

/// <summary>A skill of a fighter: whom it reaches, and what it does there.</summary>
[Table("skill")]
public sealed class SkillRow : TableRow
{
    /// <summary>
    /// Not the row's Id, which is the name it stands under in its table; this is a column of its
    /// own.
    /// </summary>
    public string SkillId => Tree.GetString("skill_id");
    [Text] public string Name => Tree.GetString("name");
    [Text] public string Desc => Tree.GetString("desc");
    [Text] public string LevelupDesc => Tree.GetString("levelup_desc");
    public string Icon => Tree.GetString("icon");
    public int SkillType => Tree.GetInt("skill_type");
    public int SkillAttr => Tree.GetInt("skill_attr");
    public int DamageType => Tree.GetInt("damage_type");
    public string SkillConditionType => Tree.GetString("skill_condition_type");
    public int ActivateLevel => Tree.GetInt("activate_level");
    public string ExecuteActionId => Tree.GetString("execute_action_id");
    public float PrepareActionKeepTime => Tree.GetFloat("prepare_action_keep_time");
    public string SoundId => Tree.GetString("sound_id");
    public int Cd => Tree.GetInt("cd");
    public int TargetType => Tree.GetInt("target_type");
    public int TargetCamp => Tree.GetInt("target_camp");
    /// <summary>
    /// Members may be numbers or texts of numbers: MissedIn takes [1, "4"], but not a lone 4.
    /// </summary>
    public List<int> TargetRange => Tree.GetIntList("target_range");
    public int TargetCount => Tree.GetInt("target_count");
    public int TargetFilterType => Tree.GetInt("target_filter_type");
    public string AttackType => Tree.GetString("attack_type");
    public float ExecuteDepth => Tree.GetFloat("execute_depth");
    /// <summary>
    /// Can be null, so a reader has to check; MissedIn asks for an object here, not a list or a
    /// text.
    /// </summary>
    public JsonTree? TargetEffect => Tree.GetSubJsonTree("target_effect");
    public JsonTree? SelfEffect => Tree.GetSubJsonTree("self_effect");
    public JsonTree? ExecuteFx => Tree.GetSubJsonTree("execute_fx");
    public JsonTree? PrepareFx => Tree.GetSubJsonTree("prepare_fx");
    public int FirstCd => Tree.GetInt("first_cd");
    /// <summary>
    /// MissedIn wants a real true or false: 1 or the text "true" is refused.
    /// </summary>
    public bool IsIncludeSelf => Tree.GetBool("is_include_self");
    /// <summary>
    /// A list despite its singular name, with ids of effect rows.
    /// </summary>
    [Refers<EffectRow>] public List<string> SkillEffectId => Tree.GetStringList("skill_effect_id");
    [Refers<FxRow>] public string ShakeFxId => Tree.GetString("shake_fx_id");
    public float ShakeDelay => Tree.GetFloat("shake_delay");
    public List<int> TargetTypeParams => Tree.GetIntList("target_type_params");
    /// <summary>
    /// A float, unlike skill_type or target_type, so MissedIn lets an empty text pass.
    /// </summary>
    public float HpConditionType => Tree.GetFloat("hp_condition_type");
    public float HpConditionPercent => Tree.GetFloat("hp_condition_percent");
    /// <summary>
    /// An empty list passes MissedIn, since All is true for no members; code that takes the first
    /// one has to check.
    /// </summary>
    public List<float> ExecuteBeginTime => Tree.GetFloatList("execute_begin_time");
    public string ExecuteState => Tree.GetString("execute_state");
    public bool IsBvrSkill => Tree.GetBool("is_bvr_skill");
    public bool IsMoveSkill => Tree.GetBool("is_move_skill");
    public List<int> BvrSkillDistance => Tree.GetIntList("bvr_skill_distance");
    public List<int> SmallTargetRange => Tree.GetIntList("small_target_range");
    public int SmallTargetRangeCount => Tree.GetInt("small_target_range_count");
    public int SmallTargetRangeCamp => Tree.GetInt("small_target_range_camp");
    public int TargetOverlay => Tree.GetInt("target_overlay");
    public int PriorityType => Tree.GetInt("priority_type");
    public string PriorityParams => Tree.GetString("priority_params");
    public string SummonMonsterId => Tree.GetString("summon_monster_id");
    public float SummonKeepTime => Tree.GetFloat("summon_keep_time");
    public bool SummonNonTrackable => Tree.GetBool("summon_non_trackable");
    public List<string> SummonEffectIds => Tree.GetStringList("summon_effect_ids");
    public int TeleportTargetType => Tree.GetInt("teleport_target_type");
    public float TeleportBeginTime => Tree.GetFloat("teleport_begin_time");
    public int SummonCount => Tree.GetInt("summon_count");
    public int SummonPos => Tree.GetInt("summon_pos");
    public float SummonPropPercent => Tree.GetFloat("summon_prop_percent");
    public float ExecuteStateKeepTime => Tree.GetFloat("execute_state_keep_time");
    public int NeedDiamond => Tree.GetInt("need_diamond");
}
