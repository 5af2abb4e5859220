using Dravo.Server.Storage;

namespace Dravo.Server.Neighbours;

/// <summary>What neighbours say. Nothing is said twice on one day in the same place: a nation's channel, a guild, a letter box.</summary>
internal static class VillageTalk
{
    private const double ShareOfStories = 0.6;

    /// <summary>A line for a situation ("greeting", "question", "thanks", "welcome", "join", "friend", "gift", "match", "match_lost", "rally"); null when all were said today.</summary>
    public static string? Line(WorldCall call, string place, string situation)
    {
        List<string> lines = call.World.Village.Book.Replies(situation);
        return Pick(call, place, situation, lines.Count, static _ => true) is { } line ? lines[line] : null;
    }

    /// <summary>
    /// Lines of a channel ("world", "guild", "friend") that answer each other, so each wants another speaker. None when
    /// everything that suits the hour was said today.
    /// </summary>
    public static List<string> Conversation(WorldCall call, string place, string channel)
    {
        List<JsonTree> all = call.World.Village.Book.Talk(channel);
        int hour = call.World.Clock.LocalNow.Hour;
        // Each guild has stories of its own.
        bool IsOwn(int number) => channel != "guild" || Lots.Fraction(Lots.Mix(Lots.Mix(0, place), (ulong)number)) < ShareOfStories;
        bool Suits(int number) => IsOwn(number) && all[number].GetIntList("hours") is [var from, var to] && hour >= from && hour < to;
        return Pick(call, place, channel, all.Count, Suits) is { } talk ? all[talk].GetStringList("lines") : [];
    }

    private static int? Pick(WorldCall call, string place, string kind, int count, Func<int, bool> suits)
    {
        RecordWriter said = call.Shared($"talk.{place}");
        if (said.Int("day") != call.World.Clock.Day)
        {
            said.Remove("said");
            said.Set("day", call.World.Clock.Day);
        }
        List<int> left = Enumerable.Range(0, count).Where(number => !said.Bool($"said.{kind}.{number}") && suits(number)).ToList();
        if (left.Count == 0) return null;
        int next = left[call.World.Dice.Below(left.Count)];
        said.Set($"said.{kind}.{next}", true);
        return next;
    }
}
