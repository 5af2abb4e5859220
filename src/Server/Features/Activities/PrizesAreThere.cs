namespace Dravo.Server.Features;

/// <summary>Whoever earns a prize that nobody knows couldn't do any more what he earns it by, or come in, and a contest would never be over.</summary>
[DataCheck]
internal sealed class PrizesAreThere : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (ActivityRow row in data.Tables.Rows<ActivityRow>())
        {
            ActivityRound round = new ActivityRound(row, 0, 0);
            IEnumerable<string> steps = round.Steps.Select(static step => step.Reward), sent = round.IsRanked ? PlacePrize.Of(row).Select(static prize => prize.Key) : steps;
            foreach (string key in sent.Distinct())
                if (row.MailReward?.GetSubJsonTree(key) is null && data.Tables.Row<MailTemplateRow>(key) is null) report.Error("activity", row.Id, $"gives {key}, which neither its mail_reward nor table mail_template has");
            if (round.Type != ACTIVITY_TYPE.SCORE_RANK) continue;
            foreach (string key in steps.Distinct())
                if (row.ScoreMailReward?.GetSubJsonTree(key) is null) report.Error("activity", row.Id, $"gives {key}, which its score_mail_reward lacks");
        }
    }
}
