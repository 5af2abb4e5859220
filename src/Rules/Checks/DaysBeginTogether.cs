namespace Dravo.Rules;

/// <summary>The hours of which players are told are those at which things do begin anew: all with the game's day.</summary>
[DataCheck(IsForTests = true)]
internal sealed class DaysBeginTogether : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        MiscValues misc = data.Tables.Misc;
        (string Column, int Hour)[] hours =
        [
            ("arena_today_reset_time", misc.ArenaTodayResetTime), ("king_arena_challenge_times_reset_time", misc.KingArenaChallengeTimesResetTime),
            ("signin_reset_time", misc.SigninResetTime), ("task_reset_time", misc.TaskResetTime), ("union_boss_refresh_hour", misc.UnionBossRefreshHour),
            ("vip_daily_reset_time", misc.VipDailyResetTime), ("friend_give_stamina_reset_time", misc.FriendGiveStaminaResetTime.FirstOrDefault()),
        ];
        foreach ((string column, int hour) in hours)
            if (hour != GameDay.StartHour) report.Error("misc", column, $"is {hour}, while the day begins at {GameDay.StartHour}");
    }
}
