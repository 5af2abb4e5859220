namespace Dravo.Rules;

/// <summary>A gift for reaching a level, for members of the partner's club.</summary>
[Table("yellow_level")]
public sealed class YellowLevelRow : TableRow
{
    public int Level => Tree.GetInt("level");
    [Refers<ItemRow>(Every = 2)] public List<string> Reward => Tree.GetStringList("reward");
}
