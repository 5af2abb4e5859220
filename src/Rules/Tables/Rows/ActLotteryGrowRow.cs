namespace Dravo.Rules;

/// <summary>A level of the player at the festival: what it takes and what it adds.</summary>
[Table("act_lottery_grow")]
public sealed class ActLotteryGrowRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int NeedExp => Tree.GetInt("need_exp");
    public float AddPercent => Tree.GetFloat("add_percent");
}
