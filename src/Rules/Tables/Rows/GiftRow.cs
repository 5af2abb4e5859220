/*
 * Gives the common shape of a reward: currencies, scores, experience and items. It has no Table of
 * its own; MailTemplateRow inherits it, and OnlineRewardRow holds one as a subtree under "reward".
 */
namespace Dravo.Rules;

/// <summary>What a letter, a code or a prize gives.</summary>
public class GiftRow : TableRow
{
    public int Diamond => Tree.GetInt("diamond");
    public int Money => Tree.GetInt("money");
    public int Honor => Tree.GetInt("honor");
    public int WBossScore => Tree.GetInt("w_boss_score");
    public int UnionScore => Tree.GetInt("union_score");
    public int KingScore => Tree.GetInt("king_score");
    public int EndlessScore => Tree.GetInt("endless_score");
    public int Water => Tree.GetInt("water");
    public int Wood => Tree.GetInt("wood");
    public int Crystal => Tree.GetInt("crystal");
    public int Exp => Tree.GetInt("exp");
    public int VipExp => Tree.GetInt("vip_exp");
    public int Energy => Tree.GetInt("energy");
    public int Stamina => Tree.GetInt("stamina");
    public int EMedal => Tree.GetInt("e_medal");
    /// <summary>
    /// Rewards may use either "item_list" or "item". The two are separate columns in the same
    /// paired form, and neither property looks at the other's key.
    /// </summary>
    [Refers<ItemRow>(Every = 2)] public List<string> ItemList => Tree.GetStringList("item_list");
    [Refers<ItemRow>(Every = 2)] public List<string> Item => Tree.GetStringList("item");
}
