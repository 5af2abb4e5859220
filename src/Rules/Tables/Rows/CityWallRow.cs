namespace Dravo.Rules;

/// <summary>A level of the wall.</summary>
[Table("city_wall")]
public sealed class CityWallRow : BuildingRow
{
    public float DmgDecr => Tree.GetFloat("dmg_decr");
}
