using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>An activity as it stands for one player: what its row tells everybody, and over it his days, his progress and his place.</summary>
public sealed class ActivityRecord : ActivityRow
{
    /// <summary>"running", "showing" when only its results are still to be seen, or "closed".</summary>
    public string Status => Tree.GetString("status");

    public DateTime StartTime => Tree.GetTime("start_time");
    public DateTime EndTime => Tree.GetTime("end_time");
    public bool Viewed => Tree.GetBool("viewed");

    /// <summary>How far the player has come.</summary>
    public int Value => Tree.GetInt("value");

    /// <summary>The same, or in a contest his points.</summary>
    public int Ps0 => Tree.GetInt("ps_0");

    public int Score => Tree.GetInt("score");

    /// <summary>From 0; -1 without a place.</summary>
    public int RankNo => Tree.GetInt("rank_no");

    /// <summary>The first of all, by place.</summary>
    public JsonTree? RankList => Tree.GetSubJsonTree("rank_list");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator ActivityRecord?(JsonTree? tree) => tree?.As<ActivityRecord>();
}
