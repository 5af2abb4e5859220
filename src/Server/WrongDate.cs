using Dravo.Server.Storage;

namespace Dravo.Server;

/// <summary>
/// For a while the clock was days ahead, and now it is right again. What was noted meanwhile moves back by as much, or everybody would wait for
/// the wrong date to come. Nothing begins anew by it, so it pays nothing twice.
/// </summary>
internal static class WrongDate
{
    /// <summary>One day ahead may be another time zone.</summary>
    public static bool Is(int day, ServerClock clock) => day > clock.Day + 1;

    public static void Correct(RecordWriter record, int wrong, ServerClock clock)
    {
        var ahead = wrong - clock.Day;
        DateTime since = clock.StartOf(wrong - 1);
        foreach (var (path, value) in Values(record.Record.Tree, "").ToList())
        {
            if (value is string text && ServerClock.Parse(text, DateTime.MinValue) is var time && time >= since) record.Set(path, time.AddDays(-ahead));
            else if (IsOurs(record, path) && value is int or long && Convert.ToInt64(value) is var number)
            {
                if (number == wrong || number == wrong - 1) record.Set(path, (int)number - ahead);
                else if (number == wrong / 7) record.Set(path, clock.Week);
            }
        }
    }

    /// <summary>A player's own numbers may be anything. Days and weeks are only noted where he doesn't see them.</summary>
    private static bool IsOurs(RecordWriter record, string path) => record is not PlayerWriter || path.StartsWith(PlayerWriter.Hidden, StringComparison.Ordinal);

    private static IEnumerable<(string Path, object? Value)> Values(JsonTree tree, string root) => tree.SelectMany(member => member.Value is JsonTree inner
        ? Values(inner, $"{root}{member.Key}.")
        : [(root + member.Key, member.Value)]);
}
