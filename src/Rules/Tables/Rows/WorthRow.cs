namespace Dravo.Rules;

/// <summary>What a thing is worth in diamonds.</summary>
[Table("worth")]
public sealed class WorthRow : TableRow
{
    [Price, Needed] public List<float> Diamonds => Tree.GetFloatList("diamonds");
}
