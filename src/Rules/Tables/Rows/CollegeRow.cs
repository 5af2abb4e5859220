namespace Dravo.Rules;

/// <summary>A level of the college.</summary>
[Table("college")]
public sealed class CollegeRow : BuildingRow
{
    public int AddPoint => Tree.GetInt("add_point");
}
