namespace Dravo.Rules;

/// <summary>A boss on the world map.</summary>
[Table("world_boss")]
public sealed class WorldBossRow : TableRow
{
    public int Type => Tree.GetInt("type");
    public string LevelTag => Tree.GetString("level_tag");
    public List<int> LevelRange => Tree.GetIntList("level_range");
    public int Level => Tree.GetInt("level");
    public string Map => Tree.GetString("map");
    [Refers<SpawnRow>] public string SpawnId => Tree.GetString("spawn_id");
    [Text] public string Name => Tree.GetString("name");
    [Refers<ItemRow>(Every = 2)] public List<string> Items => Tree.GetStringList("items");
}
