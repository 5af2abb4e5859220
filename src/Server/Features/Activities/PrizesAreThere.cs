namespace Dravo.Server.Features;

/// <summary>A contest whose prize nobody knows would never be over.</summary>
[DataCheck]
internal sealed class PrizesAreThere : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (ActivityRow row in data.Tables.Rows<ActivityRow>())
        {
            IEnumerable<string> keys = row.ScoreReward.Where(static (_, i) => i % 2 == 1);
            if (new ActivityRound(row, 0, 0).IsRanked) keys = keys.Concat(PlacePrize.Of(row).Select(static prize => prize.Key));
            foreach (var key in keys.Distinct())
                if (row.MailReward?.GetSubJsonTree(key) is null && data.Tables.Row<MailTemplateRow>(key) is null) report.Error("activity", row.Id, $"gives {key}, which neither its mail_reward nor table mail_template has");
        }
    }
}
