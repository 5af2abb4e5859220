namespace Dravo.Client;

/// <summary>Where nothing at home helps any more, old levels do: they bring meals and experience.</summary>
public static partial class NextClick
{
    /// <summary>
    /// The latest that can be swept, since one press is worth ten fights there, or else the latest that can be fought. Null while the team is strong enough,
    /// or can become so at home, or while others only have to come along.
    /// </summary>
    internal static LevelsRow? Practice
    {
        get
        {
            if (!GuideHand.instance.IsTeaching || !IsTooWeak || IsTeamToChange) return null;
            LevelsRow? swept = Known.LastOrDefault(CanSweep);
            if (swept is not null && (PowerFromHome < PowerNeeded || !Team.Exists(NeedsCare))) return swept;
            return Team.Exists(CanGrow) ? null : swept ?? Known.LastOrDefault(CanFight);
        }
    }

    private static IEnumerable<LevelsRow> Known =>
        ConfigManager.tables.Rows<LevelsRow>().Where(static row => row.Type == (int)MAINLINE_LEVEL_TYPE.Common && Campaign.GetLevel(row.Id) is { } level && Campaign.IsLevelPass(level));

    private static string AfterSweeps() => !CanPress("SweepsLevelRewardUI", "Close") ? "" : Practice is { } level && CanSweep(level) ? "againBtn" : "Close";

    /// <summary>The fight that runs is for an old level.</summary>
    internal static bool IsOldFight => Fought is { } level && Campaign.IsLevelPass(Campaign.GetLevel(level.Id)!);

    private static bool CanFight(LevelsRow level) => Campaign.IsCanEnterLevel(JsonTree.Create("level_id", level.Id), out _);

    /// <summary>Without paying diamonds for it, and with stamina left for the fight itself.</summary>
    private static bool CanSweep(LevelsRow level) => Campaign.IsLevelMaxStarPass(level.Id)
        && Player.GetItemController()!.GetItemCount(Campaign.sweepsTicketItemID) >= Campaign.multiSweepsTimes
        && Player.GetPropController()!.GetInt("stamina") >= level.NeedStamina * Campaign.multiSweepsTimes + (Campaign.NewLevel?.NeedStamina ?? 0);
}
