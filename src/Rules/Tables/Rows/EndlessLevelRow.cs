/*
 * Reads the setting of a Pie Watch: its map, time limit, stamina price, skills and items.
 */
namespace Dravo.Rules;

/// <summary>The waves of the Pie Watch.</summary>
[Table("endless_level")]
public sealed class EndlessLevelRow : TableRow
{
    /// <summary>
    /// Ids of waves in endless_monster, each of which names its own spawn.
    /// </summary>
    [Refers<EndlessMonsterRow>] public List<string> Monster => Tree.GetStringList("monster");
    public List<string> ManualSkills => Tree.GetStringList("manual_skills");
    public List<string> Items => Tree.GetStringList("items");
    [Price] public int NeedStamina => Tree.GetInt("need_stamina");
    public string Map => Tree.GetString("map");
    public int MaxBattleTime => Tree.GetInt("max_battle_time");
}
