/*
 * Reads an effect's strength, duration, reach, looks and follow-ups from one wide row; each
 * property asks Tree when it is read and keeps no copy. Several columns hold ids of other effects
 * in this same table, so one effect can lead to more, and others lead to skills, visual effects
 * and rising texts. The conversion at the end lets a JsonTree stand where an EffectRow is
 * expected.
 */
using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>What a skill, title or lesson does to a fighter.</summary>
[Table("effect")]
public class EffectRow : TableRow
{
    /// <summary>
    /// The type is itself the id of a row in effect_buf_type, which tells whether it helps or
    /// harms, so a new type needs a row there too.
    /// </summary>
    [Refers<EffectBufTypeRow>] public string EffectType => Tree.GetString("effect_type");
    public string NumericType => Tree.GetString("numeric_type");
    public int Unit => Tree.GetInt("unit");
    public int BuffType => Tree.GetInt("buff_type");
    public float BaseValueAdded => Tree.GetFloat("base_value_added");
    public float LevelGrow => Tree.GetFloat("level_grow");
    public int MaxLevel => Tree.GetInt("max_level");
    public float KeepTime => Tree.GetFloat("keep_time");
    [Refers<FxRow>] public string FxId => Tree.GetString("fx_id");
    /// <summary>
    /// Refers back to this table; whoever follows such ids must reckon with effects that name
    /// further effects.
    /// </summary>
    [Refers<EffectRow>] public List<string> AttachEffectId => Tree.GetStringList("attach_effect_id");
    /// <summary>
    /// All integer lists of this row are read with the flag true, unlike those of the other tables
    /// here; keep it when changing them.
    /// </summary>
    public List<int> Radius => Tree.GetIntList("radius", true);
    public int TargetCount => Tree.GetInt("target_count");
    [Refers<FxRow>] public string StartFxId => Tree.GetString("start_fx_id");
    public int OverlayType => Tree.GetInt("overlay_type");
    public float MaxVal => Tree.GetFloat("max_val");
    public int Distance => Tree.GetInt("distance");
    /// <summary>
    /// Falls back to 1 rather than to nothing, as do Speed and ScaleSpeed.
    /// </summary>
    public float Depth => Tree.GetFloat("depth", 1);
    /// <summary>
    /// The key is "count", not "times", so a search of the data for the property's name finds
    /// nothing.
    /// </summary>
    public int Times => Tree.GetInt("count");
    [Refers<EffectFlowTipRow>] public string FlowId => Tree.GetString("flow_id");
    public List<int> SkillType => Tree.GetIntList("skill_type", true);
    /// <summary>
    /// An effect without an angle of its own gets 30.
    /// </summary>
    public float Angle => Tree.GetFloat("angle", 30);
    public string Event => Tree.GetString("event");
    public float Interval => Tree.GetFloat("interval");
    [Refers<EffectRow>] public List<string> CastEffect => Tree.GetStringList("cast_effect");
    [Refers<SkillRow>] public string SkillId => Tree.GetString("skill_id");
    [Refers<EffectRow>] public string EffectId => Tree.GetString("effect_id");
    public float ConditionRate => Tree.GetFloat("condition_rate");
    [Refers<FxRow>] public string HitFxId => Tree.GetString("hit_fx_id");
    public List<float> Path => Tree.GetFloatList("path");
    public float GoTime => Tree.GetFloat("go_time");
    public float DelayTime => Tree.GetFloat("delay_time");
    public float BackTime => Tree.GetFloat("back_time");
    [Refers<EffectRow>] public List<string> EndEffect => Tree.GetStringList("end_effect");
    public string CompleteFxId => Tree.GetString("complete_fx_id");
    public float Height => Tree.GetFloat("height");
    public float FloatingTime => Tree.GetFloat("floating_time");
    public List<string> CastEffectAttacker => Tree.GetStringList("cast_effect_attacker");
    public List<string> EndEffectSender => Tree.GetStringList("end_effect_sender");
    /// <summary>
    /// Handed out as a bare object because no type is fixed here; callers must test for null and
    /// for the actual type before they calculate with it.
    /// </summary>
    public object? Percent => Tree.GetObject("percent");
    public float Speed => Tree.GetFloat("speed", 1);
    public List<int> SkillAttr => Tree.GetIntList("skill_attr", true);
    public List<int> InDamageType => Tree.GetIntList("in_damage_type", true);
    public float Scale => Tree.GetFloat("scale");
    public float ScaleSpeed => Tree.GetFloat("scale_speed", 1);
    [Refers<EffectRow>] public List<string> AttackerAttachEffectId => Tree.GetStringList("attacker_attach_effect_id");
    [Refers<EffectRow>] public List<string> CastEffectTargets => Tree.GetStringList("cast_effect_targets");
    public string BasePropertyName => Tree.GetString("base_property_name");
    public int DamageType => Tree.GetInt("damage_type");
    public string Bone => Tree.GetString("bone");
    public bool Forever => Tree.GetBool("forever");
    public bool IsRemoveFlag => Tree.GetBool("is_remove_flag");
    public string ConditionEffectId => Tree.GetString("condition_effect_id");
    public string ConditionSkillId => Tree.GetString("condition_skill_id");
    public List<string> ConditionHeroId => Tree.GetStringList("condition_hero_id");
    public string PrefixText => Tree.GetString("prefix_text");
    public string FlowTip => Tree.GetString("flow_tip");
    /// <summary>
    /// Yellow unless the row names another colour.
    /// </summary>
    public string FlowColor => Tree.GetString("flow_color", "yellow");
    public bool NotFlowTip => Tree.GetBool("not_flow_tip");
    public float FlowEffectDelay => Tree.GetFloat("flow_effect_delay");

    /// <summary>
    /// Null goes in and null comes out, without a call to As. The attribute tells the compiler that
    /// a tree that isn't null gives a row that isn't null, so callers with a certain tree need no
    /// check of their own.
    /// </summary>
    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator EffectRow?(JsonTree? tree) => tree?.As<EffectRow>();
}
