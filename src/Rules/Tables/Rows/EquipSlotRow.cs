namespace Dravo.Rules;

/// <summary>A place for equipment.</summary>
[Table("equip_slot")]
public sealed class EquipSlotRow : TableRow
{
    public JsonTree? Class => Tree.GetSubJsonTree("class");
}
