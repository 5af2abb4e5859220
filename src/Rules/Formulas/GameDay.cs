namespace Dravo.Rules;

/// <summary>The day by which the game counts: tries, quests and gifts are there anew when it begins.</summary>
public static class GameDay
{
    /// <summary>The hour at which it begins, of the server's own time.</summary>
    public const int StartHour = 6;

    /// <summary>What a calendar shows on the day to which that moment belongs.</summary>
    public static DateTimeOffset DateOf(DateTimeOffset local) => local.AddHours(-StartHour);

    /// <summary>Whether what was done then counts for the day that it is now. On the next one it can be done again.</summary>
    public static bool IsToday(DateTime then, DateTimeOffset now) => DateOf(then.In(now.Offset)).DayNumber() == DateOf(now).DayNumber();
}
