/*
 * Draws guild and world bosses on the land and finds their icons. GuildBossPlace holds the shared
 * drawing and the table lookup, and WorldBossPlace calls both; only guild bosses get a health bar.
 */
namespace Dravo.Client;

[MapPlace(nameof(CASTLE_TYPE.UNION_BOSS))]
internal sealed class GuildBossPlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => Find("union_boss", row)?.ResPath is { Length: > 0 } figure ? $"icon_{figure}" : "";

    public override void Open(string uid) => UIUnionBossCastle.Show(uid);

    public override void Draw(XMapItem tile, JsonTree place)
    {
        Draw(tile, place, "s_union_boss");
        // The last state in the list sets the bar; without states it stays hidden, as UpdateUI
        // left it.
        if (XMapItem.States(place) is { Count: > 0 } states) tile.ShowHealth(states[^1].GetFloat("hp_percent"));
    }

    public static void Draw(XMapItem tile, JsonTree place, string name)
    {
        tile.ShowCastle("");
        // UIWorldMap fills this texture with the boss's picture only if it is active.
        tile.Show("texture");
        tile.Write($"[EBEB07]{WidgetEx.LevelOf(place.GetInt("lvl"))} {Localization.Get(name)}[-]");
    }

    /// <summary>
    /// Goes from the boss row by SpawnId to the spawn row, and by MonsterId to the object row;
    /// callers turn null into no icon.
    /// </summary>
    public static ObjectRow? Find(string table, int row)
    {
        string? spawn = ConfigManager.tables.Row<BossRow>(table, row)?.SpawnId;
        string? monster = ConfigManager.tables.Row<SpawnRow>(spawn ?? "")?.MonsterId;
        return ConfigManager.tables.Row<ObjectRow>(monster ?? "");
    }
}

[MapPlace(nameof(CASTLE_TYPE.WORLD_BOSS))]
internal sealed class WorldBossPlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => GuildBossPlace.Find("world_boss", row)?.Icon ?? "";

    public override void Open(string uid) => UIWorldBossCastle.Show(uid);

    public override void Draw(XMapItem tile, JsonTree place) => GuildBossPlace.Draw(tile, place, place.GetString("name"));
}
