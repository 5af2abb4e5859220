namespace Dravo.Rules;

/// <summary>What the search for another castle costs.</summary>
[Table("search_castle_cost")]
public sealed class SearchCastleCostRow : TableRow
{
    public int Searches => Tree.GetInt("count");
    [Price] public int Money => Tree.GetInt("money");
}
