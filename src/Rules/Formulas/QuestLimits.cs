namespace Dravo.Rules;

/// <summary>When a quest is open and when a box of the day opens, by the rows of the tables "task" and "daily_active_reward".</summary>
public static class QuestLimits
{
    /// <summary>A score that nobody reaches.</summary>
    private const int Never = 1000;

    public static bool IsQualified(QuestRow task, int level, int vip) =>
        level >= task.OpenLevel && (task.OpenVipLevelRange is not [var lowest, var highest] || (vip >= lowest && vip <= highest));

    /// <summary>Week days go from Monday, 1, to Sunday, 7. They are those of the game, not of the calendar.</summary>
    public static bool IsRightWeekDay(List<int> days, DateTimeOffset local) =>
        days.Count == 0 || days.Contains(local.AddHours(-GameDay.StartHour).WeekDay());

    /// <param name="early">How many hours before its time the quest counts already.</param>
    public static bool IsRightTime(QuestRow task, DateTimeOffset local, int early = 0) =>
        task.OpenTime is not [var from, var to] || (local.Hour >= from - early && local.Hour < to);

    /// <summary>The points that open a box. They rise with the player's level, which must not close a box again.</summary>
    /// <param name="opened">The points with which it has opened today; 0 while it is closed.</param>
    public static int NeededScore(DailyActiveRewardRow? box, int level, int opened)
    {
        if (opened > 0) return opened;
        int needed = Never;
        List<int> steps = box?.Score ?? [];
        for (int i = 0; i + 1 < steps.Count && level >= steps[i]; i += 2) needed = steps[i + 1];
        return needed;
    }
}
