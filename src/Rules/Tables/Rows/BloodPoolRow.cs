namespace Dravo.Rules;

/// <summary>A level of the building where healing is made.</summary>
[Table("blood_pool")]
public sealed class BloodPoolRow : BuildingRow
{
    public float Produce => Tree.GetFloat("produce");
}
