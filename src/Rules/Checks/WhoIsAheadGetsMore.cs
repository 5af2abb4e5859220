/*
 * Holds the prizes of neighbours in a ranking against each other and reports where the one ahead
 * gets less. Activities are tried at the places and scores around which their PlacePrize entries
 * change; weekly rewards and the cup become a list of letters, best first, for InOrder; the boss
 * trophies are a plain row of numbers. Holds decides what counts as less.
 */
namespace Dravo.Rules;

/// <summary>In no contest somebody gets less of anything than another who is behind him, whatever both have reached.</summary>
[DataCheck(IsForTests = true)]
internal sealed class WhoIsAheadGetsMore : IDataCheck
{
    private static readonly string[] s_amounts = ["diamond", "money", "honor", "king_score"];
    private static readonly int[] s_sizes = [1, 3, 9, 40, 60, 400, 3000];

    public void Run(GameData data, Report report)
    {
        foreach (ActivityRow activity in data.Tables.Rows<ActivityRow>().Where(static one => IsRanked(one)))
            foreach ((int place, int score) in Close(PlacePrize.Of(activity).ToList()))
            {
                JsonTree? Prize(int at, int with) => PlacePrize.KeyFor(activity, at, with) is { } key ? activity.MailReward?.GetSubJsonTree(key) ?? Letter(data, key) : null;
                // First one place further back at the same score, then one point more at the same
                // place. With a prize at score 100, Close yields 99 and 100, so the step from 99
                // to 100 is tried.
                if (!Holds(Prize(place, score), Prize(place + 1, score)) || !Holds(Prize(place, score + 1), Prize(place, score)))
                    report.Error("activity", activity.Id, $"place {place + 1} with {score} gets less than somebody behind");
            }
        foreach (WeeklyRewardRow week in data.Tables.Rows<WeeklyRewardRow>())
            foreach (int size in s_sizes)
                InOrder(data, report, "weekly_reward", week.Id, Enumerable.Range(1, size).Select(place => WeeklyReward.MailFor(place, size, week.Reward)));
        // The sixteen of the cup are paid by how far they come, the others by their score.
        foreach (WorldRankMatchRow cup in data.Tables.Rows<WorldRankMatchRow>())
            InOrder(data, report, "world_rank_match", cup.Id, cup.Reward.Concat(cup.ScoresMatchReward.Where(static (_, i) => i % 3 == 2)));
        // WorldBossPlaces goes in pairs with the trophies second: of 1, 50, 2, 30 the check sees
        // 50, 30. Equal neighbours pass.
        List<int> trophies = data.Tables.Misc.WorldBossPlaces.Where(static (_, i) => i % 2 == 1).Select(int.Parse).ToList();
        if (!trophies.SequenceEqual(trophies.OrderDescending())) report.Error("world_boss_places: somebody gets less than another who is behind him");
    }

    private static void InOrder(GameData data, Report report, string table, string row, IEnumerable<string?> letters)
    {
        List<string?> steps = [.. letters];
        // Neighbours are enough, because Holds carries over from step to step. Equal keys name the
        // same letter and are skipped.
        for (int i = 1; i < steps.Count; i++)
            if (steps[i] != steps[i - 1] && !Holds(Letter(data, steps[i - 1]), Letter(data, steps[i]))) report.Error(table, row, $"{steps[i - 1]} holds less than {steps[i]}, which is for those behind");
    }

    private static bool IsRanked(ActivityRow one) =>
        (ACTIVITY_TYPE)one.Type is ACTIVITY_TYPE.RECHARGE_RANK or ACTIVITY_TYPE.CONSUME_DIAMOND_RANK or ACTIVITY_TYPE.ACT_LOTTERY or ACTIVITY_TYPE.SCORE_RANK;

    /// <summary>All places and scores at which something changes.</summary>
    private static IEnumerable<(int Place, int Score)> Close(List<PlacePrize> prizes) =>
        from place in prizes.SelectMany(static one => (int[])[one.First, one.Last]).Distinct()
        from score in prizes.SelectMany(static one => (int[])[one.Score - 1, one.Score]).Distinct()
        select (place, score);

    private static MailTemplateRow? Letter(GameData data, string? key) => key is null ? null : data.Tables.Row<MailTemplateRow>(key);

    private static bool Holds(JsonTree? more, JsonTree? less)
    {
        if (less is null) return true;
        // Each amount and each item of the lesser prize must be in the greater one at least as
        // often; what the greater has besides doesn't matter.
        return more is not null && s_amounts.All(amount => more.GetInt(amount) >= less.GetInt(amount))
            && less.GetStringList("item_list").Chunk(2).All(item => Count(more, item[0]) >= Count(less, item[0]));
    }

    /// <summary>
    /// The list goes in pairs of name and amount, and an item named twice adds up: a, 2, a, 3 makes
    /// 5.
    /// </summary>
    private static int Count(JsonTree reward, string item) => reward.GetStringList("item_list").Chunk(2).Where(pair => pair[0] == item).Sum(static pair => int.Parse(pair[1]));
}
