namespace Dravo.Rules;

/// <summary>Things that give a resource.</summary>
[Table("resource_item")]
public sealed class ResourceItemRow : TableRow
{
    [Refers<ItemRow>(IsPrice = true)] public List<string> ItemList => Tree.GetStringList("item_list");
}
