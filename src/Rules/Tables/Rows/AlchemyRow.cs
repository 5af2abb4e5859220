namespace Dravo.Rules;

/// <summary>A box that the alchemy tower opens.</summary>
[Table("alchemy")]
public sealed class AlchemyRow : TableRow
{
    public string Name => Tree.GetString("name");
    [Refers<ItemRow>(IsPrice = true)] public string NeedItemId => Tree.GetString("need_item_id");
    public int NeedTime => Tree.GetInt("need_time");
}
