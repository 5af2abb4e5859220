namespace Dravo.Client;

public enum MAINLINE_LEVEL_TYPE { Invalid = 0, Common = 1, Boss = 2 }

/// <summary>
/// The campaign: areas in a row, dungeons in each, levels in each. Joins what the tables say with what the player has done;
/// the record lives in the property store under "mainline" and changes only with the server's replies.
/// </summary>
[ActorComponent(9)]
public sealed partial class MainlineController : XActorBehaviour
{
    private const int MaxStars = 3;

    /// <summary>A sum of shares may miss the whole number it means by this much.</summary>
    private const float StarTolerance = 0.001f;

    private JsonTree? m_mainlineProp;
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private JsonTree m_levelInfo = JsonTree.Empty;
    private JsonTree? m_curLevel;
    private bool m_need_record;

    public int multiExploreTimes => ConfigManager.misc.MainlineMultiExploreTimes;

    public int multiSweepsTimes => ConfigManager.misc.MainlineMultiSweepsTimes;

    public string sweepsTicketItemID => ConfigManager.misc.SweepsUseItemId;

    private static List<string> AreaIDs => ConfigManager.GetStringList("mainline", "big_areas");

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_heroCtrl = Object.GetHeroController()!;
        m_mainlineProp = m_propCtrl.GetSubJsonTree("mainline");
        ExpectLands();
    }

    /// <summary>Everybody comes to the maps of where he is on the campaign's road.</summary>
    private void ExpectLands()
    {
        string land = GetLastActivateLevelID() is { } level ? GetDungeon(null, ConfigManager.tables.Row<LevelsRow>(level)!.DungeonId)!.GetString("bg") : "";
        if (land.Length == 0) return;
        XLand.Expect(land);
        XLand.Expect(XLand.AreaOf(land));
    }

    /// <summary>In the order of the campaign.</summary>
    public List<JsonTree?> GetAreaList() => AreaIDs.ConvertAll(GetArea);

    public JsonTree? GetArea(string areaID)
    {
        if (ConfigManager.tables.Row<MainlineAreaRow>(areaID) is { } row) return Join(m_mainlineProp, "areas." + areaID, row);
        Log.Error("unknown area , id:" + areaID);
        return null;
    }

    public List<JsonTree?> GetDungeonList(JsonTree area) => area.GetStringList("dungeon_ids").ConvertAll(id => GetDungeon(area, id));

    public JsonTree? GetDungeon(JsonTree? area, string dungeonID)
    {
        if (ConfigManager.tables.Row<DungeonsRow>(dungeonID) is { } row) return Join(area, "dungeons." + dungeonID, row);
        Log.Error("unknown dungeons , id:" + dungeonID);
        return null;
    }

    public List<JsonTree?> GetLevelList(JsonTree area, JsonTree dungeon) =>
        dungeon.GetStringList("level_ids").ConvertAll(id => GetLevel(dungeon, id));

    public JsonTree? GetLevel(JsonTree? dungeon, string levelID)
    {
        if (dungeon is null) Log.Error("dungeon is null");
        return RowOfLevel(levelID) is { } row ? Join(dungeon, "levels." + levelID, row) : null;
    }

    public JsonTree? GetLevel(string levelID) =>
        RowOfLevel(levelID) is { } row
            ? Join(m_mainlineProp, $"areas.{row.AreaId}.dungeons.{row.DungeonId}.levels.{levelID}", row)
            : null;

    /// <summary>A level's number as players read it: the last two digits count within the dungeon.</summary>
    public static string GetLevelName(string level_id)
    {
        if (ConfigManager.tables.Row<LevelsRow>(level_id) is null) return "";
        int n = int.Parse(level_id, CultureInfo.InvariantCulture);
        return Localization.Get("s_level_name", n / 100, n % 100);
    }

    private static LevelsRow? RowOfLevel(string levelID)
    {
        LevelsRow? row = ConfigManager.tables.Row<LevelsRow>(levelID);
        if (row is null) Log.Error("unknown level, id:" + levelID);
        return row;
    }

    /// <summary>The player's record with the row behind it; the row alone where the player has not been yet.</summary>
    private static JsonTree Join(JsonTree? parent, string path, JsonTree row)
    {
        // Rows read nothing from a prototype, so a path below one ends in the row again.
        if (parent?.GetSubJsonTree(path) is not { } record) return row;
        record.prototype = row;
        return record;
    }
}

public static partial class SceneObjectComponentEx
{
    public static MainlineController? GetMainlineController(this SceneObject o) => o.GetComponent<MainlineController>();
}
