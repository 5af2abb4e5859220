namespace Dravo.Rules;

/// <summary>A boss whom many players fight one after the other.</summary>
public abstract class BossRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public string Map => Tree.GetString("map");
    [Refers<SpawnRow>, Needed] public string SpawnId => Tree.GetString("spawn_id");
    public string Name => Tree.GetString("name");
    [Refers<ItemRow>(Every = 2)] public List<string> Items => Tree.GetStringList("items");
}
