/*
 * Describes a rank from the table "nobility": the stars it takes, the challenges it allows and
 * what it pays.
 */
namespace Dravo.Rules;

/// <summary>A rank of the nobles' arena.</summary>
[Table("nobility")]
public sealed class NobilityRow : TableRow
{
    public int Nobility => Tree.GetInt("nobility");
    public string Name => Tree.GetString("name");
    public string Icon => Tree.GetString("icon");
    public int NeedStars => Tree.GetInt("need_stars");
    /// <summary>
    /// A rank without its own limit allows 5 challenges, so leaving the column out does not close
    /// the arena.
    /// </summary>
    public int MaxChallengeTimes => Tree.GetInt("max_challenge_times", 5);
    public string DailyMailId => Tree.GetString("daily_mail_id");
    public int RewardDiamonds => Tree.GetInt("reward_diamonds");
    [Refers<ItemRow>(Every = 2)] public List<string> RewardItems => Tree.GetStringList("reward_items");
}
