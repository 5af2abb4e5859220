namespace Dravo.Rules;

/// <summary>A kind of mount.</summary>
[Table("mount_type")]
public sealed class MountTypeRow : TableRow
{
    public string FirstId => Tree.GetString("first_id");
}
