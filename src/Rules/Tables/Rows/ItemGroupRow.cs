namespace Dravo.Rules;

/// <summary>Things from which one is drawn or offered, each with count and weight.</summary>
[Table("item_group")]
public sealed class ItemGroupRow : TableRow
{
    public string Category => Tree.GetString("category");
    [Refers<ItemRow>(Every = 3), Needed] public List<string> Items => Tree.GetStringList("items");
}
