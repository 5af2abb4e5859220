using System.Globalization;

namespace Dravo.Rules;

/// <summary>
/// What some places of an activity's ranking bring: the first and the last of them, both from 0, the score that is asked for, and the
/// key of the reward. A festival asks for no score.
/// </summary>
public readonly record struct PlacePrize(int First, int Last, int Score, string Key)
{
    public static IEnumerable<PlacePrize> Of(ActivityRow activity)
    {
        bool isFestival = activity.Type == (int)ACTIVITY_TYPE.ACT_LOTTERY;
        int size = isFestival ? 3 : 4;
        return activity.Reward.Chunk(size).Where(group => group.Length == size)
            .Select(group => new PlacePrize(Number(group[0]), Number(group[1]), isFestival ? 0 : Number(group[2]), group[^1]));
    }

    /// <summary>Whoever misses the score of his own place gets the best prize that he has reached, so that nobody behind him gets more.</summary>
    /// <returns>The key of the reward, or null.</returns>
    public static string? KeyFor(ActivityRow activity, int place, int score) =>
        Of(activity).Where(prize => place >= 0 && place <= prize.Last && score >= prize.Score).Select(static prize => prize.Key).FirstOrDefault();

    private static int Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
