/*
 * Reads a cup's level range, price and rewards from its row.
 */
namespace Dravo.Rules;

/// <summary>A cup for players of some levels.</summary>
[Table("world_rank_match")]
public sealed class WorldRankMatchRow : TableRow
{
    /// <summary>
    /// The Needed rule is set to two members here.
    /// </summary>
    [Needed(Members = 2)] public List<int> LevelRange => Tree.GetIntList("level_range");
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    /// <summary>
    /// These name mail templates rather than items.
    /// </summary>
    [Refers<MailTemplateRow>] public List<string> Reward => Tree.GetStringList("reward");
    public List<string> ScoresMatchReward => Tree.GetStringList("scores_match_reward");
}
