namespace Dravo.Rules;

/// <summary>A kind of equipment and which classes wear it.</summary>
[Table("equip_category")]
public sealed class EquipCategoryRow : TableRow
{
    public string Name => Tree.GetString("name");
    public JsonTree? Class => Tree.GetSubJsonTree("class");
}
