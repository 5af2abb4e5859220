/*
 * Reads one wave: its enemies through a spawn id, its time, level and score, and whether it is a
 * boss wave.
 */
namespace Dravo.Rules;

/// <summary>A wave of the Pie Watch.</summary>
[Table("endless_monster")]
public sealed class EndlessMonsterRow : TableRow
{
    [Refers<SpawnRow>] public string SpawnId => Tree.GetString("spawn_id");
    public int WaveTime => Tree.GetInt("wave_time");
    public int Level => Tree.GetInt("level");
    public int Score => Tree.GetInt("score");
    public bool Boss => Tree.GetBool("boss");
}
