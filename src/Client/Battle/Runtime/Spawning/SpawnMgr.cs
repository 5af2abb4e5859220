namespace Dravo.Client;

/// <summary>One wave of monsters.</summary>
public sealed class WaveConfig
{
    public int head_grid = GridManagerBase.NO_GRID;

    /// <summary>The monster whose picture stands for the wave.</summary>
    public string? monster_id;

    public List<string> hero_ids = [];
    public JsonTree? monster_factor;
}

/// <summary>Reads waves from the "spawn" table and keeps them until the next battle begins.</summary>
public sealed class SpawnMgr
{
    private readonly Dictionary<string, WaveConfig> m_spawns = [];

    public static SpawnMgr instance { get; } = new();

    public void Init() => m_spawns.Clear();

    public WaveConfig getSpawnConfig(string spawn_id)
    {
        if (m_spawns.TryGetValue(spawn_id, out WaveConfig? known)) return known;
        SpawnRow row = ConfigManager.tables.Row<SpawnRow>(spawn_id)
            ?? throw new KeyNotFoundException($"the spawn table has no row {spawn_id}");
        GridManager grid = GridManager.instance;
        WaveConfig wave = new WaveConfig
        {
            head_grid = GridManagerBase.ComposeGridID(grid.GetRefPosGX(), grid.GetRefPosGZ() + row.Dist),
            hero_ids = row.Heros,
            monster_factor = row.MonsterFactor,
            monster_id = row.MonsterId,
        };
        // Kept only when it is whole: half a wave would be a battle against nobody.
        m_spawns.Add(spawn_id, wave);
        return wave;
    }

    public static bool IsSpawnNotConfigOrNull(string spawnID) =>
        ConfigManager.tables.Row<SpawnRow>(spawnID) is not { } row || row.Heros.Count == 0;
}
