namespace Dravo.Rules;

/// <summary>What the Grand Cup is doing.</summary>
public enum CupPhase { SignUp, Score, ScoreOver, Sixteen, Over }

/// <summary>
/// The week of the Grand Cup in the server's local time: sign-up until Wednesday, score matches on that day between two hours, and
/// from Thursday to Sunday one round a day between the same hours.
/// </summary>
public static class CupWeek
{
    public const int Rounds = 4;

    /// <summary>What goes on at a moment, and until when.</summary>
    public static (CupPhase Phase, DateTimeOffset End) At(DateTimeOffset local, int start, int end)
    {
        DateTimeOffset today = local.Midnight();
        int day = DayOf(local);
        bool hasBegun = local.Hour >= start, hasEnded = local.Hour >= end;
        return day switch
        {
            1 or 2 => (CupPhase.SignUp, today.AddDays(3 - day).AddHours(start)),
            3 when !hasBegun => (CupPhase.SignUp, today.AddHours(start)),
            3 when !hasEnded => (CupPhase.Score, today.AddHours(end)),
            3 => (CupPhase.ScoreOver, today.AddDays(1).AddHours(start)),
            4 when !hasBegun => (CupPhase.ScoreOver, today.AddHours(start)),
            < 7 => (CupPhase.Sixteen, today.AddDays(7 - day).AddHours(end)),
            _ when !hasEnded => (CupPhase.Sixteen, today.AddHours(end)),
            _ => (CupPhase.Over, today.AddDays(1)),
        };
    }

    /// <summary>Monday 1 to Sunday 7.</summary>
    public static int DayOf(DateTimeOffset local) => local.WeekDay();

    /// <summary>The midnight at which a week begins.</summary>
    public static DateTimeOffset MondayOf(DateTimeOffset local) => local.Midnight().AddDays(1 - DayOf(local));

    /// <summary>The day of a round: 1, from sixteen to eight, is Thursday.</summary>
    public static int DayOfRound(int round) => round + 3;

    /// <summary>The place in the bracket that the winner of a match takes; places 1 to 16 begin, 31 is the champion's.</summary>
    public static int Next(int place) => (place + place % 2) / 2 + 16;

    /// <summary>The round in which somebody at a place fights next: 1 to 4, 5 for the champion, 0 for no place at all.</summary>
    public static int RoundOf(int place) => place switch { <= 16 => 1, <= 24 => 2, <= 28 => 3, <= 30 => 4, 31 => 5, _ => 0 };

    /// <summary>The two places whose winner takes this one.</summary>
    public static (int A, int B) Before(int place) => (2 * (place - 16) - 1, 2 * (place - 16));
}
