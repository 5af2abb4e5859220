using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>A team on its way over the land, as client and server speak of it: who has sent it (a_) and to whom or what it goes (t_).</summary>
public sealed class MarchRecord : TypedTree
{
    public string Uid => Tree.GetString("uid");

    /// <summary>A <see cref="RELATION_TYPE"/>.</summary>
    public int Type => Tree.GetInt("type");

    /// <summary>An <see cref="ATTACK_STATE"/>.</summary>
    public int State => Tree.GetInt("state");

    public string AUid => Tree.GetString("a_uid");
    public string AName => Tree.GetString("a_name");
    public int APosx => Tree.GetInt("a_posx");
    public int APosy => Tree.GetInt("a_posy");

    public string TUid => Tree.GetString("t_uid");
    public string TName => Tree.GetString("t_name");
    public string THeadId => Tree.GetString("t_head_id");
    public int TLevel => Tree.GetInt("t_level");

    /// <summary>A <see cref="CASTLE_TYPE"/>.</summary>
    public int TCastleType => Tree.GetInt("t_castle_type");

    public string TResourceType => Tree.GetString("t_resource_type");
    public int TQualityType => Tree.GetInt("t_quality_type");

    /// <summary>The heroes who are out, by uid.</summary>
    public JsonTree? Heroes => Tree.GetSubJsonTree("heroes");

    public DateTime StartTime => Tree.GetTime("start_time");
    public DateTime ArriveTime => Tree.GetTime("arrive_time");
    public int TotalSec => Tree.GetInt("total_sec");
    public DateTime GuardStartTime => Tree.GetTime("guard_start_time");
    public DateTime GuardEndTime => Tree.GetTime("guard_end_time");

    /// <summary>Seconds from home to the target, for a rally that has not set out yet.</summary>
    public int Way => Tree.GetInt("way");

    /// <summary>The marches of those who have joined the rally.</summary>
    public JsonTree? Relations => Tree.GetSubJsonTree("relations");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator MarchRecord?(JsonTree? tree) => tree?.As<MarchRecord>();
}
