namespace Dravo.Rules;

/// <summary>The first gift for members of the partner's club.</summary>
[Table("yellow_novice")]
public sealed class YellowNoviceRow : TableRow
{
    [Refers<ItemRow>(Every = 2)] public List<string> Reward => Tree.GetStringList("reward");
}
