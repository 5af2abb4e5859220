namespace Dravo.Rules;

/// <summary>The daily gift for members of the partner's club.</summary>
[Table("yellow_daily")]
public sealed class YellowDailyRow : TableRow
{
    public int Level => Tree.GetInt("level");
    [Refers<ItemRow>(Every = 2)] public List<string> Reward => Tree.GetStringList("reward");
}
