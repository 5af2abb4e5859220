using System.Globalization;

namespace Dravo.Rules;

/// <summary>
/// What a place at the end of a week is worth. The list holds a threshold and a mail in turn: a threshold from 1 ends a band of
/// places, one below 1 and always the last one is a share of all players.
/// </summary>
/// <param name="First">The first place of the band, or the share in percent at which it begins.</param>
/// <param name="Last">The last place of the band, or the share in percent.</param>
/// <param name="Medal">1 to 3 where a single place has one, else 0.</param>
/// <param name="Places">The band as a list shows it: "4-10" or "1%-10%"; empty beside a medal.</param>
public readonly record struct WeeklyReward(int First, double Last, bool IsShare, string Mail, int Medal, string Places)
{
    private const int Medals = 3;

    public static List<WeeklyReward> Read(IReadOnlyList<string> pairs)
    {
        List<WeeklyReward> rewards = [];
        int before = 0;
        double share = 0.01;
        for (int i = 0; i + 1 < pairs.Count; i += 2)
        {
            double threshold = double.Parse(pairs[i], CultureInfo.InvariantCulture);
            if (threshold < 1 || i + 3 >= pairs.Count)
            {
                string places = $"{Math.Round(share * 100)}%-{Math.Round(threshold * 100)}%";
                rewards.Add(new WeeklyReward((int)Math.Round(share * 100), threshold * 100, true, pairs[i + 1], 0, places));
                share = threshold;
                continue;
            }
            int last = (int)threshold;
            string band = last <= Medals ? "" : last == before + 1 ? $"{last}" : $"{before + 1}-{last}";
            rewards.Add(new WeeklyReward(last <= Medals ? last : before, last, false, pairs[i + 1], last <= Medals ? last : 0, band));
            before = last;
        }
        return rewards;
    }

    /// <param name="rank">From 1; 0 without a place, which is worth nothing.</param>
    /// <param name="size">How many have a place.</param>
    /// <returns>The mail, or null.</returns>
    public static string? MailFor(int rank, int size, IReadOnlyList<string> pairs)
    {
        if (rank < 1) return null;
        foreach (WeeklyReward reward in Read(pairs))
            if (reward.IsShare ? (long)rank * 100 / Math.Max(1, size) <= reward.Last : rank >= reward.First && rank <= reward.Last) return reward.Mail;
        return null;
    }
}
