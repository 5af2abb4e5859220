namespace Dravo.Rules;

/// <summary>A kind of rehearsal and its price.</summary>
[Table("xilian")]
public sealed class XilianRow : TableRow
{
    [Price] public int Cost => Tree.GetInt("cost");
    public int Currency => Tree.GetInt("currency");
}
