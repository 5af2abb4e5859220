namespace Dravo.Client;

/// <summary>What is open, what is won, and how often a level may still be tried today.</summary>
public sealed partial class MainlineController
{
    private CampaignProgress Progress => new(ConfigManager.tables, m_propCtrl.__GetJsonTree());

    public bool IsLevelPass(JsonTree level) => CampaignProgress.IsWon(level);

    /// <summary>It has been won before.</summary>
    internal bool IsOld(LevelsRow level) => GetLevel(level.Id) is { } known && IsLevelPass(known);

    public int GetLevelPassCount(string levelID) => GetLevel(levelID)?.GetInt("pass_count") ?? 0;

    public bool IsLevelMaxStarPass(string levelID) => GetLevel(levelID)?.GetInt("star_level") == MaxStars;

    /// <param name="ignoreLevel">Asks whether the player's level is all that may be missing.</param>
    public bool IsAreaActivate(string areaID, bool ignoreLevel) => Ask(() => Progress.IsAreaOpen(areaID, ignoreLevel));

    /// <inheritdoc cref="IsAreaActivate"/>
    public bool IsDungeonActivate(string areaID, string dungeonID, bool ignoreLevel) => Ask(() => Progress.IsDungeonOpen(areaID, dungeonID, ignoreLevel));

    public bool IsMainlineLevelActivate(string levelID) => Ask(() => Progress.IsLevelOpen(levelID));

    /// <summary>
    /// The furthest level that the player may enter. Where the last open area has no open dungeon yet, that is the last level
    /// of the area before it, so that a jump always leads somewhere.
    /// </summary>
    public string? GetLastActivateLevelID()
    {
        List<string> areas = AreaIDs.TakeWhile(area => IsAreaActivate(area, false)).ToList();
        for (int i = areas.Count - 1; i >= 0; i--)
        {
            string area = areas[i];
            string? dungeon = GetArea(area)?.GetStringList("dungeon_ids").TakeWhile(id => IsDungeonActivate(area, id, false)).LastOrDefault();
            if (dungeon is not null) return ConfigManager.tables.Row<DungeonsRow>(dungeon)!.LevelIds.TakeWhile(IsMainlineLevelActivate).LastOrDefault();
        }
        return null;
    }

    /// <summary>The furthest level, if it is still to be won.</summary>
    internal LevelsRow? NewLevel => GetLastActivateLevelID() is { } id && !IsLevelPass(GetLevel(id)!) ? ConfigManager.tables.Row<LevelsRow>(id) : null;

    /// <summary>What the maps mark as the next step.</summary>
    internal LevelsRow? NextStep => Advise(NewLevel);

    /// <summary>Whoever knows better than to fight for the furthest level names another one, or none.</summary>
    internal static Func<LevelsRow?, LevelsRow?> Advise { get; set; } = static level => level;

    public int GetDungeonCurStarNum(JsonTree area, JsonTree dungeon) => GetLevelList(area, dungeon).Sum(static level => level?.GetInt("star_level") ?? 0);

    public int GetDungeonStarCount(JsonTree area, JsonTree dungeon) => MaxStars * dungeon.GetStringList("level_ids").Count;

    public int GetAreaCurStarNum(JsonTree area) => GetDungeonList(area).OfType<JsonTree>().Sum(dungeon => GetDungeonCurStarNum(area, dungeon));

    public int GetAreaStarCount(JsonTree area) => GetDungeonList(area).OfType<JsonTree>().Sum(dungeon => GetDungeonStarCount(area, dungeon));

    /// <summary>How many more stars a star box of an area wants; the boxes share the stars evenly.</summary>
    public int StarsMissing(JsonTree area, int box) =>
        (int)MathF.Ceiling((float)box / ConfigManager.misc.MainlineAreaStarCount * GetAreaStarCount(area) - GetAreaCurStarNum(area) - StarTolerance);

    /// <summary>Its stars are there, and nobody has opened it.</summary>
    public bool IsAreaBoxReady(JsonTree area, int box) => !IsAreaBoxOpened(area, box) && GetAreaStarCount(area) > 0 && StarsMissing(area, box) <= 0;

    /// <summary>The first star box of an area that can be opened; 0 if none can.</summary>
    internal int ReadyAreaBox(JsonTree area) => Enumerable.Range(1, ConfigManager.misc.MainlineAreaStarCount).FirstOrDefault(box => IsAreaBoxReady(area, box));

    public int GetAllDungeonCurStarNum() => GetAreaList().OfType<JsonTree>().Sum(GetAreaCurStarNum);

    /// <summary>Below 0 when the table has become stricter since.</summary>
    public int GetBossLevelRemainingTimes(JsonTree prop) => prop.GetInt("free_times") - prop.GetInt("cur_times");

    public int GetCommonLevelRemainingTimes(JsonTree prop) => GetBossLevelRemainingTimes(prop);

    /// <summary>A gap in the tables closes what lies behind it; screens still show the rest.</summary>
    private static bool Ask(Func<bool> question)
    {
        try
        {
            return question();
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }
}
