using System.Diagnostics.CodeAnalysis;

namespace Dravo.Client;

/// <summary>
/// An effect at work: its row, and over it who has sent it, with which skill, and who bears it. The state into which it puts
/// its bearer reads the same.
/// </summary>
public sealed class EffectRecord : EffectRow
{
    /// <summary>Its own id. Its row may name another effect there.</summary>
    public new string EffectId { get => Tree.GetString("effect_id"); set => Tree.SetString("effect_id", value); }

    public int Level { get => Tree.GetInt("level", 1); set => Tree.SetInt("level", value); }
    public SceneObject? Sender { get => Tree.GetSceneObject("sender"); set => Tree.SetObject("sender", value); }
    public SceneObject? Master { get => Tree.GetSceneObject("master"); set => Tree.SetObject("master", value); }
    public string BelongSkillId { get => Tree.GetString("belong_skill_id"); set => Tree.SetString("belong_skill_id", value); }
    public JsonTree? SkillProp { get => Tree.GetSubJsonTree("skill_prop"); set => Tree.SetSubJsonTree("skill_prop", value); }
    public string Camp { get => Tree.GetString("camp"); set => Tree.SetString("camp", value); }
    public string AttackerUid { get => Tree.GetString("attacker_uid"); set => Tree.SetString("attacker_uid", value); }
    public string AttackerId { get => Tree.GetString("attacker_id"); set => Tree.SetString("attacker_id", value); }
    public JsonTree? AttackerCp { get => Tree.GetSubJsonTree("attacker_cp"); set => Tree.SetSubJsonTree("attacker_cp", value); }
    public int AttackerLevel { get => Tree.GetInt("attacker_level"); set => Tree.SetInt("attacker_level", value); }
    public List<SceneObject>? Targets { get => Tree.GetObject("targets") as List<SceneObject>; set => Tree.SetObject("targets", value); }
    public Vector3? AreaCenter { get => Tree.GetObject("area_center") as Vector3?; set => Tree.SetObject("area_center", value); }

    /// <summary>The skill whose own numbers it changes.</summary>
    public JsonTree? Prop => Tree.GetSubJsonTree("prop");

    /// <summary>What an effect was that cast this one at its end.</summary>
    public JsonTree? LastEffectCtx { get => Tree.GetSubJsonTree("last_effect_ctx"); set => Tree.SetSubJsonTree("last_effect_ctx", value); }

    /// <summary>How often it may act; without a number as often as there is cause.</summary>
    public int MostTimes => Tree.GetInt("count", int.MaxValue);

    /// <summary>A share of something, or one for each target in turn.</summary>
    public float Share => Tree.GetFloat("percent");

    public List<float> Shares => Tree.GetFloatList("percent", true);

    /// <summary>Seconds for which a state holds its bearer.</summary>
    public float HoldTime => Tree.GetFloat("keep_time", 3);

    /// <summary>How strong a blow in return is; without a number it has no force.</summary>
    public float CounterDepth => Tree.GetFloat("depth");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator EffectRecord?(JsonTree? tree) => tree?.As<EffectRecord>();
}
