/*
 * Describes an area of the campaign from the table "mainline_area": the dungeons in it and three
 * sets of star rewards. LevelsRow points back here through AreaId and to the same dungeons through
 * DungeonId, so the two tables have to agree.
 */
namespace Dravo.Rules;

/// <summary>An area of the campaign, with its boxes for stars.</summary>
[Table("mainline_area")]
public sealed class MainlineAreaRow : TableRow
{
    public string Name => Tree.GetString("name");
    [Refers<DungeonsRow>, Needed] public List<string> DungeonIds => Tree.GetStringList("dungeon_ids");
    /// <summary>
    /// Items, money and diamonds with the same last digit make up one box; a fourth box would need
    /// three more properties.
    /// </summary>
    public List<string> StarRewardsItems1 => Tree.GetStringList("star_rewards_items_1");
    public int StarRewardsMoney1 => Tree.GetInt("star_rewards_money_1");
    public int StarRewardsDiamonds1 => Tree.GetInt("star_rewards_diamonds_1");
    public List<string> StarRewardsItems2 => Tree.GetStringList("star_rewards_items_2");
    public int StarRewardsMoney2 => Tree.GetInt("star_rewards_money_2");
    public int StarRewardsDiamonds2 => Tree.GetInt("star_rewards_diamonds_2");
    public List<string> StarRewardsItems3 => Tree.GetStringList("star_rewards_items_3");
    public int StarRewardsMoney3 => Tree.GetInt("star_rewards_money_3");
    public int StarRewardsDiamonds3 => Tree.GetInt("star_rewards_diamonds_3");
}
