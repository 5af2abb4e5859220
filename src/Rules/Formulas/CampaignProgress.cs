namespace Dravo.Rules;

/// <summary>
/// Which parts of the campaign a player's record has opened: areas in a row, dungeons in each, levels in each. The first of a row
/// is open, any other once all before it is won; dungeons wait for the player's level, too.
/// </summary>
public readonly struct CampaignProgress(GameTables tables, JsonTree record)
{
    private readonly GameTables _tables = tables;
    private readonly JsonTree _record = record;

    /// <summary>A level as the player has it; none when he has not played it.</summary>
    public static bool IsWon(JsonTree? played) => played is not null && (played.GetBool("pass", false) || played.GetInt("star_level", 0) > 0 || played.GetBool("once", false));

    public bool IsWon(string level)
    {
        LevelsRow row = _tables.Need<LevelsRow>(level);
        return IsWon(_record.GetSubJsonTree($"mainline.areas.{row.AreaId}.dungeons.{row.DungeonId}.levels.{level}"));
    }

    /// <param name="ignoreLevel">Asks whether the player's level is all that may be missing.</param>
    public bool IsAreaOpen(string area, bool ignoreLevel = false)
    {
        List<string> areas = _tables.Table("mainline").GetStringList("big_areas");
        int place = areas.IndexOf(area);
        if (place <= 0) return place == 0;
        return (ignoreLevel || IsOldEnough(_tables.Need<DungeonsRow>(DungeonsOf(area)[0]))) && IsDungeonWon(DungeonsOf(areas[place - 1])[^1]);
    }

    /// <inheritdoc cref="IsAreaOpen"/>
    public bool IsDungeonOpen(string area, string dungeon, bool ignoreLevel = false)
    {
        DungeonsRow row = _tables.Need<DungeonsRow>(dungeon);
        if (row.IsClose || (!ignoreLevel && !IsOldEnough(row)) || !IsAreaOpen(area, ignoreLevel)) return false;
        List<string> dungeons = DungeonsOf(area);
        int place = dungeons.IndexOf(dungeon);
        return place == 0 || (place > 0 && IsDungeonWon(dungeons[place - 1]));
    }

    public bool IsLevelOpen(string level)
    {
        LevelsRow row = _tables.Need<LevelsRow>(level);
        if (!IsDungeonOpen(row.AreaId, row.DungeonId)) return false;
        List<string> levels = LevelsOf(row.DungeonId);
        int place = levels.IndexOf(level);
        return place == 0 || (place > 0 && IsWon(levels[place - 1]));
    }

    private bool IsOldEnough(DungeonsRow dungeon) => _record.GetInt("level", 0) >= dungeon.ActivateLevel;

    private bool IsDungeonWon(string dungeon) => IsWon(LevelsOf(dungeon)[^1]);

    private List<string> DungeonsOf(string area) => _tables.Need<MainlineAreaRow>(area).DungeonIds;

    private List<string> LevelsOf(string dungeon) => _tables.Need<DungeonsRow>(dungeon).LevelIds;
}
