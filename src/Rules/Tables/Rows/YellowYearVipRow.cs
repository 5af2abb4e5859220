namespace Dravo.Rules;

/// <summary>The gift for yearly members of the partner's club.</summary>
[Table("yellow_year_vip")]
public sealed class YellowYearVipRow : TableRow
{
    [Refers<ItemRow>(Every = 2)] public List<string> Reward => Tree.GetStringList("reward");
}
