/*
 * Reads a tower floor: what it takes to enter, where the fight is, which groups of enemies stand
 * there and what it yields.
 */
namespace Dravo.Rules;

/// <summary>A floor of the tower.</summary>
[Table("babel")]
public sealed class BabelRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int NeedLevel => Tree.GetInt("need_level");
    [Price] public int NeedStamina => Tree.GetInt("need_stamina");
    public int Exp => Tree.GetInt("exp");
    /// <summary>
    /// A floor that names no map gets this one, so the map must exist as long as rows rely on it.
    /// </summary>
    public string Map => Tree.GetString("map", "jingjichang");
    public int MonsterQuality => Tree.GetInt("monster_quality");
    [Refers<SpawnRow>] public string Formation => Tree.GetString("formation");
    /// <summary>
    /// The second and third formation have numbered keys, while the first is plain "formation".
    /// </summary>
    [Refers<SpawnRow>] public string Formation2 => Tree.GetString("formation_2");
    [Refers<SpawnRow>] public string Formation3 => Tree.GetString("formation_3");
    [Refers<ItemRow>(Every = 2)] public List<string> Rewards => Tree.GetStringList("rewards");
    [Refers<ItemRow>(Every = 2)] public List<string> BigRewards => Tree.GetStringList("big_rewards");
}
