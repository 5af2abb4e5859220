/*
 * Picks the keys on which a fixed number of voices take one chord after another. Next gathers the
 * chord's keys within reach, Choose lists the ways to share them out, and PriceOf rates each way
 * so that the cheapest wins. The winner is remembered and prices the following chord, so one
 * instance must get its chords in the order they sound.
 */
namespace Dravo.Engine.Sound.Music;

/// <summary>Spreads chords over voices so that each voice moves as little as a good singer would like.</summary>
public sealed class VoiceLeader(int lowest, int voices)
{
    private const int Range = 21;
    private const int WidestGap = 9;
    private const int PriceOfLeavingMiddle = 1;
    private const int PriceOfParallels = 5;

    private int[]? _last;

    /// <returns>Piano keys from low to high.</returns>
    public int[] Next(Chord chord)
    {
        int[] keys = Enumerable.Range(lowest, Range).Where(key => chord.Tones.Contains(key % 12)).ToArray();
        // Three tones on four voices must all sound, one of them doubled; four tones on three
        // voices need three different ones.
        int needed = Math.Min(voices, chord.Tones.Length);
        // MinBy gives null when no choice is left, which leads to the exception; among equal
        // prices the first one found wins.
        int[] best = Choose(keys, 0, [])
            .Where(choice => choice.Select(key => key % 12).Distinct().Count() >= needed)
            .MinBy(PriceOf) ?? throw new ContentException("No way to spread a chord over the voices.");
        _last = best;
        return best;
    }

    private IEnumerable<int[]> Choose(int[] keys, int from, int[] chosen)
    {
        if (chosen.Length == voices)
        {
            yield return chosen;
            yield break;
        }
        for (int i = from; i < keys.Length; i++)
        {
            // The keys rise, so once one lies too far above the voice below, the later ones do
            // too.
            if (chosen.Length > 0 && keys[i] - chosen[^1] > WidestGap)
            {
                yield break;
            }
            foreach (int[] complete in Choose(keys, i + 1, [.. chosen, keys[i]]))
            {
                yield return complete;
            }
        }
    }

    private int PriceOf(int[] choice)
    {
        // With 48 as the lowest key the middle is 58, so a choice from 52 to 64 costs nothing
        // here.
        int middle = Math.Abs((choice[0] + choice[^1]) / 2 - (lowest + Range / 2));
        int price = middle * PriceOfLeavingMiddle;
        if (_last == null)
        {
            return price;
        }
        for (int voice = 0; voice < voices; voice++)
        {
            price += 2 * Math.Abs(choice[voice] - _last[voice]);
        }
        return price + PriceOfParallels * CountParallels(_last, choice);
    }

    /// <summary>Two voices that keep a fifth or an octave while both move melt into one.</summary>
    private static int CountParallels(int[] before, int[] after)
    {
        int count = 0;
        for (int low = 0; low < before.Length; low++)
        {
            for (int high = low + 1; high < before.Length; high++)
            {
                // Going from 48 and 55 to 50 and 57 counts, since the distance stays 7 and both
                // moved; a fifth that widens to a twelfth does not.
                int distance = before[high] - before[low];
                bool isPure = distance % 12 is 0 or 7;
                if (isPure && after[high] - after[low] == distance && after[low] != before[low])
                {
                    count++;
                }
            }
        }
        return count;
    }
}
