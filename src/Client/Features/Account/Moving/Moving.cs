namespace Dravo.Client;

/// <summary>The rules of moving that the screens check before the server does.</summary>
internal static class Moving
{
    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    /// <summary>Seconds that a nation must be old, on both sides of the way.</summary>
    public static int LeastAge => ConfigManager.misc.ImmigrationIntervalTime2[0];

    /// <summary>Nations beyond that age take everybody.</summary>
    public static int SettledAge => ConfigManager.misc.ImmigrationIntervalTime2[1];

    public static string OwnNation => Player.GetString("nation_id");

    public static int OwnAge => Math.Abs(AgeOf(NationMgr.instance.GetNationData(OwnNation)));

    /// <summary>Somebody from a young nation may go to any that is older than his own.</summary>
    public static bool IsFromYoungNation => OwnAge > LeastAge && OwnAge < SettledAge;

    public static int Price => Prices.Moving(ConfigManager.tables, Player.GetInt("immigrant_times"));

    public static int AgeOf(JsonTree nation) => (int)(GlobalManager.serverUTCTime - nation.GetTime("open_time", GlobalManager.serverUTCTime)).TotalSeconds;

    /// <summary>Where one could move at all, in the order of the pages.</summary>
    public static List<JsonTree> Candidates() => [.. NationMgr.instance.GetNationList(false, false)
        .Where(static nation => !NationMgr.IsHidden(nation) && nation.GetBool("is_open") && nation.GetString("nation_id") != OwnNation && AgeOf(nation) >= 0)
        .OrderBy(static nation => nation.GetInt("nation_id") * nation.GetString("status") switch { "recommend" => 100, "new" => 10, _ => 1 })];
}
