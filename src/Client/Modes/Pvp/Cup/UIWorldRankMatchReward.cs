/*
 * Lists the rewards for one place in a zone's final sixteen. ShowMatchReward packs the zone and
 * the place into the event, and OnShow uses the place as an index both for its name and for the
 * zone's mail template, from which the list is filled.
 */
namespace Dravo.Client;

/// <summary>What one place among the last sixteen brings.</summary>
[Screen("WorldRankMatchRewardUI")]
public sealed class UIWorldRankMatchReward : XUI
{
    /// <summary>
    /// The index is the place number, 0 to 4, so the order must match that of the zone's Reward
    /// list.
    /// </summary>
    private static readonly string[] s_places = ["s_reward_champion", "s_reward_runner_up", "s_top_4", "s_top_8", "s_top_16"];

    /// <param name="rewardID">The number of the place: 0 for the champion.</param>
    public static void ShowMatchReward(int zone_id, string rewardID) =>
        UIMgr.instance.ShowUI("WorldRankMatchRewardUI", JsonTree.Create("zoneID", zone_id, "rewardID", rewardID));

    /// <summary>Empty for a place without a name.</summary>
    public static string NameOfPlace(int place) => place >= 0 && place < s_places.Length ? Localization.Get(s_places[place]) : "";

    [Sample]
    private static void OpenSample() => ShowMatchReward(1, "1");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        WorldRankMatchRow zone = WorldRankMatchController.GetCfgByID(e.ps.GetInt("zoneID"));
        int place = e.ps.GetInt("rewardID");
        List<int> levels = zone.LevelRange;
        xLabel("title")!.Text = Localization.Get("s_world_rank_match_reward_title", levels.FirstOrDefault(), levels.LastOrDefault(), NameOfPlace(place));
        xWidget<XRewardRow>("list")!.SetRewards(ConfigManager.tables.Row<MailTemplateRow>(zone.Reward.ElementAtOrDefault(place) ?? ""));
    }
}
