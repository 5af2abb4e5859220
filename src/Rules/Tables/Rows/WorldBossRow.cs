namespace Dravo.Rules;

/// <summary>A boss on the world map.</summary>
[Table("world_boss")]
public sealed class WorldBossRow : BossRow
{
    public int Type => Tree.GetInt("type");
    public string LevelTag => Tree.GetString("level_tag");
    [Needed(Members = 2)] public List<int> LevelRange => Tree.GetIntList("level_range");
}
