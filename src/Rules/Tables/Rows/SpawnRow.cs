/*
 * Reads a battle's heroes, monster and distance from its row.
 */
namespace Dravo.Rules;

/// <summary>Who stands against the player in a battle.</summary>
[Table("spawn")]
public sealed class SpawnRow : TableRow
{
    [Refers<ObjectRow>] public List<string> Heros => Tree.GetStringList("heros");
    [Refers<ObjectRow>] public string MonsterId => Tree.GetString("monster_id");
    /// <summary>
    /// For an object column NamedBy takes the keys as the ids, so the keys have to name rows of
    /// PropertyDescRow's table.
    /// </summary>
    [Refers<PropertyDescRow>] public JsonTree? MonsterFactor => Tree.GetSubJsonTree("monster_factor");
    public int Dist => Tree.GetInt("dist", 20);
}
