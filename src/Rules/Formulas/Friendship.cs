namespace Dravo.Rules;

/// <summary>What friends may do for each other, and how often.</summary>
public static class Friendship
{
    public const int HoursBetweenGifts = 24;

    /// <summary>More than a day of whole hours must lie between two gifts to the same friend.</summary>
    public static bool MayGive(DateTime last, DateTime now) => Math.Abs(Math.Floor((now - last).TotalHours)) > HoursBetweenGifts;

    /// <summary>Whether it is time for new suggestions.</summary>
    public static bool MaySuggest(GameTables tables, DateTime last, DateTime now) =>
        Math.Abs(Math.Floor((now - last).TotalSeconds)) > tables.Misc.FriendSuggestRefreshMinSecond;

    public static int GiftFor(GameTables tables, int level) => tables.Row<ActorGrowRow>($"{level}")?.GiftStamina ?? 0;

    public static int MostFriends(GameTables tables, int level) => tables.Row<ActorGrowRow>($"{level}")?.MaxFriend ?? 0;
}
