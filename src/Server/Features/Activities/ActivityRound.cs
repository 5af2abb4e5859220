namespace Dravo.Server.Features;

/// <summary>One round of an activity, from its first game day to the one after its last. All of it follows from the calendar.</summary>
internal sealed record ActivityRound(ActivityRow Row, int First, int End)
{
    /// <summary>How long one that is over is still told, so that every client hears of its end.</summary>
    public const int DaysClosed = 5;

    private const int YearsOfLasting = 10;
    private const int DaysOfWeek = 7;

    public string Id { get; } = Row.Id;
    public ACTIVITY_TYPE Type { get; } = (ACTIVITY_TYPE)Row.Type;

    /// <summary>The deed that counts; none where each visit does, "=level" for the player's level.</summary>
    public string Deed { get; } = Row.Deed;

    public string Of { get; } = Row.Of;

    public bool IsRanked => Type is ACTIVITY_TYPE.RECHARGE_RANK or ACTIVITY_TYPE.CONSUME_DIAMOND_RANK or ACTIVITY_TYPE.ACT_LOTTERY or ACTIVITY_TYPE.SCORE_RANK;

    /// <summary>It never ends, so nobody can miss it.</summary>
    public bool IsLasting => Row.Days == 0;

    /// <summary>The first day as players read it: of one that was moved, what the table says by now.</summary>
    public int Shown => IsLasting ? First : Math.Max(First, End - Row.Days);

    /// <summary>Members of a guild collect together.</summary>
    public bool IsOfGuilds => Row.ScoreType == 6;

    /// <summary>What has to be reached and the key of what it brings, in order; none where things are swapped.</summary>
    public IReadOnlyList<(int Goal, string Reward)> Steps => field ??= StepsOf(Row);

    /// <summary>The first of that type that is on.</summary>
    /// <param name="begun">Rounds in which somebody has a part: for each row their first days, with "end", and "paid" once they are over.</param>
    public static ActivityRound? On(GameTables tables, ACTIVITY_TYPE type, int day, JsonTree begun) =>
        tables.Rows<ActivityRow>().Where(row => row.Type == (int)type).Select(row => Latest(row, day, begun)).FirstOrDefault(one => one.IsOn(day));

    /// <summary>Everything that is on, was a few days ago, or is announced.</summary>
    public static List<ActivityRound> Known(GameTables tables, int today, JsonTree begun) =>
        tables.Rows<ActivityRow>().Select(row => Latest(row, today, begun)).Where(one => today < one.End + DaysClosed && today >= one.First - one.DaysAhead).ToList();

    public bool IsOn(int day) => day >= First && day < End;

    /// <summary>Announced, or over and still to be looked at.</summary>
    public bool IsShowing(int day) => DaysAhead > 0 && !IsOn(day) && day < End + DaysAhead;

    public JsonTree RewardOf(GameTables tables, string key) => Row.Tree.GetSubJsonTree($"mail_reward.{key}") ?? tables.Need<MailTemplateRow>(key);

    private int DaysAhead => Row.Announce;

    private static List<(int, string)> StepsOf(ActivityRow row)
    {
        if ((ACTIVITY_TYPE)row.Type == ACTIVITY_TYPE.FIRST_CHARGE) return [(1, row.Tree.GetString("reward"))];
        if ((ACTIVITY_TYPE)row.Type is ACTIVITY_TYPE.EXCHANGE_GOODS or ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS) return [];
        List<string> pairs = row.ScoreReward is { Count: > 0 } scores ? scores : row.Reward;
        return pairs.Chunk(2).Where(static pair => pair.Length == 2 && int.TryParse(pair[0], out _)).Select(static pair => (int.Parse(pair[0]), pair[1])).ToList();
    }

    /// <summary>Whoever moves an activity while it is on moves its end: it stays the round that people have begun, or they would get everything once more.</summary>
    private static ActivityRound Latest(ActivityRow row, int today, JsonTree begun)
    {
        ActivityRound planned = Planned(row, today);
        foreach ((string key, object? round) in begun.GetSubJsonTree(row.Id) ?? JsonTree.Empty)
        {
            (int first, int end, bool isOver) = (int.Parse(key), ((JsonTree)round!).GetInt("end"), ((JsonTree)round).GetBool("paid"));
            if (planned.First < end && first < planned.End && (!isOver || planned.End <= end)) return planned with { First = first };
            if (!isOver && first <= today && today < end) return new ActivityRound(row, first, end);
        }
        return planned;
    }

    /// <summary>The round that has begun last, or the next one as soon as it is announced; it is over when the next one begins. Game days are counted from a Monday.</summary>
    private static ActivityRound Planned(ActivityRow row, int today)
    {
        (int days, int ahead) = (row.Days, row.Announce);
        if (row.WeekDay is > 0 and var weekDay)
        {
            int first = today - (today - (weekDay - 1)) % 7;
            return new ActivityRound(row, first, first + Math.Min(days, DaysOfWeek));
        }
        DateTime seen = new DateTime((today + ahead) * TimeSpan.TicksPerDay);
        if (row.Day > 0)
        {
            // Without a month of its own it comes every month.
            DateTime month = new DateTime(seen.Year, row.Month > 0 ? row.Month : seen.Month, 1);
            if (StartIn(month) > seen) month = row.Month > 0 ? month.AddYears(-1) : month.AddMonths(-1);
            (int first, int next) = (DayOf(StartIn(month)), DayOf(StartIn(row.Month > 0 ? month.AddYears(1) : month.AddMonths(1))));
            return new ActivityRound(row, first, Math.Min(first + days, next));
        }
        return new ActivityRound(row, 1, DayOf(new DateTime(seen.Year + YearsOfLasting, 1, 1)));

        static int DayOf(DateTime date) => (int)(date.Ticks / TimeSpan.TicksPerDay);

        // A shorter month has it on its last day.
        DateTime StartIn(DateTime month) => month.AddDays(Math.Min(row.Day, DateTime.DaysInMonth(month.Year, month.Month)) - 1);
    }
}
