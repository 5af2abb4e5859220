using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server;

/// <summary>
/// For a while the clock was days ahead, and now it is right again. What was noted meanwhile moves back by as much, or everybody would wait for
/// the wrong date to come. Nothing begins anew by it, so it pays nothing twice.
/// </summary>
/// <param name="Last">The last game day that was wrong.</param>
/// <param name="Ahead">By so many days.</param>
internal sealed record WrongDate(int Last, int Ahead)
{
    private const int DaysOfWeek = 7;

    /// <summary>The world has lived through all days in between, one after the other, also those on which nobody was there.</summary>
    public int First => Last - Ahead + 1;

    /// <summary>One day ahead may be another time zone.</summary>
    public static bool Is(int day, ServerClock clock) => day > clock.Today + 1;

    public void Correct(RecordWriter record, ServerClock clock)
    {
        DateTime since = clock.StartOf(First);
        foreach ((string name, object? value) in record.Record.Tree.ToList()) record.Set(name, Moved(value, since, record is not PlayerWriter || name == PlayerWriter.Hidden));
    }

    /// <summary>Weeks have rankings of their own: they would wait for the wrong one, and then stand in its way.</summary>
    public void Correct(WorldCall call)
    {
        foreach (string list in call.World.Scores.Names.ToList())
        {
            int colon = list.LastIndexOf(':') + 1;
            if (!int.TryParse(list.AsSpan(colon), CultureInfo.InvariantCulture, out int week) || !IsWeek(week)) continue;
            foreach (Score score in call.World.Scores[list].All.ToList()) call.SetScore($"{list[..colon]}{call.World.Clock.Week}", score.Uid, score.Points);
            call.ClearScores(list);
        }
    }

    private bool IsWeek(int number) => number <= Last / DaysOfWeek && number > (Last - Ahead) / DaysOfWeek;

    /// <param name="isOurs">A player's own numbers may be anything. Days and weeks are only noted where he doesn't see them.</param>
    private object? Moved(object? value, DateTime since, bool isOurs)
    {
        switch (value)
        {
            case string text when text.Length == ServerClock.LengthOfText && ServerClock.Parse(text, DateTime.MinValue) is var time && time >= since: return ServerClock.Text(time.AddDays(-Ahead));
            case int or long when isOurs && Convert.ToInt64(value) is var number:
                return number >= First && number <= Last ? (int)number - Ahead : number <= Last && IsWeek((int)number) ? (Last - Ahead) / DaysOfWeek : value;
            case JsonTree tree:
                JsonTree moved = tree.CopyTrees();
                foreach ((string name, object? inner) in tree) moved[name] = Moved(inner, since, isOurs);
                return moved;
            case List<object?> list when list.Exists(static one => one is JsonTree): return list.ConvertAll(one => Moved(one, since, isOurs));
            default: return value;
        }
    }
}
