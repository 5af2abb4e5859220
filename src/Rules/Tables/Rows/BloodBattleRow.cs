/*
 * Reads a stage's opening level, map, time limit, camera and base score, looking up each column
 * anew whenever its property is read.
 */
namespace Dravo.Rules;

/// <summary>A stage of the long march.</summary>
[Table("blood_battle")]
public sealed class BloodBattleRow : TableRow
{
    public int ActivateLevel => Tree.GetInt("activate_level");
    public string Map => Tree.GetString("map");
    public int MaxBattleTime => Tree.GetInt("max_battle_time");
    public List<string> Camera => Tree.GetStringList("camera");
    public int BattleBaseScore => Tree.GetInt("battle_base_score");
}
