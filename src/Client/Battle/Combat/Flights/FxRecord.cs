using System.Diagnostics.CodeAnalysis;

namespace Dravo.Client;

/// <summary>One effect that is to be seen: its row, and over it where it begins, whom it goes to and who wants to hear of it.</summary>
public sealed class FxRecord : FxRow
{
    private const string Body = "Attach_HitPoint";

    public string FxId { get => Tree.GetString("fx_id"); set => Tree.SetString("fx_id", value); }
    public string Uid { get => Tree.GetString("uid"); set => Tree.SetString("uid", value); }
    public string BelongSkillId { get => Tree.GetString("belong_skill_id"); set => Tree.SetString("belong_skill_id", value); }
    public SceneObject? Sender { get => Tree.GetSceneObject("sender"); set => Tree.SetObject("sender", value); }
    public SceneObject? SrcObject { get => Tree.GetSceneObject("src_object"); set => Tree.SetObject("src_object", value); }
    public SceneObject? TargetObject { get => Tree.GetSceneObject("target_object"); set => Tree.SetObject("target_object", value); }

    /// <summary>Who stands where something goes to a place: it is seen where one sees him.</summary>
    public SceneObject? OverObject => Tree.GetSceneObject("over_object");

    public Vector3? SrcPos { get => Tree.GetObject("src_pos") as Vector3?; set => Tree.SetObject("src_pos", value); }
    public Vector3? TgtPos { get => Tree.GetObject("tgt_pos") as Vector3?; set => Tree.SetObject("tgt_pos", value); }
    public List<SceneObject>? Targets => Tree.GetObject("targets") as List<SceneObject>;
    public object? Userdata { get => Tree.GetObject("userdata"); set => Tree.SetObject("userdata", value); }
    public CsCallbackFunc? OnHit { get => Tree.GetEventCallback("on_hit"); set => Tree.SetObject("on_hit", value); }
    public CsCallbackFunc? OnOver { get => Tree.GetEventCallback("on_over"); set => Tree.SetObject("on_over", value); }

    /// <summary>The place where it begins, when that is no fighter.</summary>
    public Vector3 Start => SrcPos ?? throw new InvalidOperationException($"fx {FxId} has no src_pos");

    /// <summary>The place to which it goes, when that is no fighter.</summary>
    public Vector3 Goal => TgtPos ?? throw new InvalidOperationException($"fx {FxId} has no tgt_pos");

    /// <summary>The attach point on which it begins.</summary>
    public string Muzzle { get => SrcBone is { Length: > 0 } named ? named : Body; set => Tree.SetString("src_bone", value); }

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator FxRecord?(JsonTree? tree) => tree?.As<FxRecord>();
}
