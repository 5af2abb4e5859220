namespace Dravo.Client;

/// <summary>
/// The player's castle: its seven buildings, their jobs, and what is learned in them. Everything is read from the property
/// store when it is asked for, so each answer is as fresh as the last reply.
/// </summary>
[ActorComponent(51)]
public sealed partial class TownController : XActorBehaviour
{
    private const int TowerPlace = 10;
    private const float TowerDelay = 0.7f;

    /// <summary>The buildings' screens, by type.</summary>
    private static readonly string[] s_screens =
        ["", "UpgradeStoreUI", "WarCollegeUI", "CityWallUI", "BloodPoolUI", "BattleTempleUI", "NatureTempleUI", "PrisonUI"];

    private static readonly string[] s_resources = ["money", "wood", "water", "crystal"];

    private PropController m_psCtrl = null!;

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
    }

    [Road("worldMap")]
    public static void OpenWorldMapUI() => Roads.Open("WorldMapUI");

    /// <summary>Over the map to the tower that stands on it.</summary>
    public void MoveBabel()
    {
        if (!Roads.CanOpen("WorldMapUI")) return;
        Roads.Open("WorldMapUI", JsonTree.Create("tx", TowerPlace, "ty", TowerPlace));
        DelayCall(TowerDelay, static _ => Roads.Open("babel"));
    }

    /// <summary>Name of the level table and of the icon; "s_" and it is the text. Empty for a type that no building has.</summary>
    public static string GetBuildName(int buildIndex) => TownBuilding.Find(buildIndex)?.Name ?? "";

    public int LevelOf(int buildIndex) => TownBuilding.Find(buildIndex) is { } building ? m_psCtrl.GetInt(building.LevelPath) : 0;

    /// <summary>The row that the next upgrade leads to; null at the last level.</summary>
    public BuildingRow? GetNextLevelCfg(int buildIndex) => TownBuilding.Find(buildIndex)?.After(LevelOf(buildIndex), ConfigManager.tables);

    public JsonTree GetBuildCondition(int buildIndex) =>
        JsonTree.Create("build_name", GetBuildName(buildIndex), "cur_level", TownBuilding.Find(buildIndex) is null ? 1 : LevelOf(buildIndex));

    /// <summary>Whether a building may grow to the level of a row with so many resources. The queue is asked for apart.</summary>
    public bool IsMeetConditions(JsonTree? jt, int wood, int water, int crystal, int buildIndex)
    {
        if (GetBuildInUpgradeCD(buildIndex) || jt is null || jt.IsEmpty()) return false;
        if (jt.GetInt("wood_consume") > wood || jt.GetInt("water_consume") > water || jt.GetInt("crystal_consume") > crystal) return false;
        List<int> needs = jt.GetIntList("pre_build_condition");
        for (int i = 0; i + 1 < needs.Count; i += 2)
            if (GetBuildCondition(needs[i]).GetInt("cur_level") < needs[i + 1]) return false;
        return true;
    }

    /// <summary>Which buildings could be upgraded now, by their names.</summary>
    public JsonTree CheckAllHandele()
    {
        bool isFull = UpgradeQueueMax();
        (int wood, int water, int crystal) = (m_psCtrl.GetInt("wood"), m_psCtrl.GetInt("water"), m_psCtrl.GetInt("crystal"));
        JsonTree ready = new JsonTree();
        foreach (TownBuilding building in TownBuilding.All)
            ready.SetBool(building.Name, !isFull && IsMeetConditions(GetNextLevelCfg(building.Type), wood, water, crystal, building.Type));
        return ready;
    }

    public int GetWoodMaxCapacity() => CapacityOf("wood");

    public int GetWaterMaxCapacity() => CapacityOf("water");

    public int GetCrystalMaxCapacity() => CapacityOf("crystal");

    /// <summary>What the garden may yield of a resource in a while: lessons give it less than half as much again.</summary>
    public int YieldOf(string resource, TimeSpan time)
    {
        TownBuilding garden = TownBuilding.Garden;
        int hourly = ConfigManager.tables.Row<BuildingRow>(garden.Name, m_psCtrl.GetInt(garden.LevelPath))?.Tree.GetInt($"get_{resource}") ?? 0;
        return (int)Math.Ceiling(1.5 * hourly * time.TotalHours);
    }

    public static int GetIndexByResName(string resName) => Array.IndexOf(s_resources, resName) is >= 0 and int index ? index : 1;

    public static string GetResNameByIndex(int index) => index >= 0 && index < s_resources.Length ? s_resources[index] : "";

    /// <summary>What the lessons of war give a hero.</summary>
    public JsonTree GetTownCp(HeroRecord? hero)
    {
        JsonTree bonus = new JsonTree();
        if (hero is null) return bonus;
        foreach (JsonTree skill in getCollegeWarSkill.Values.OfType<JsonTree>())
        {
            if (skill.GetInt("level") < 1 || ConfigManager.tables.Row<CollegeSkillRow>(skill.GetString("id")) is not { } row) continue;
            if (!row.EffectHero.Contains(hero.Id)) continue;
            if (ConfigManager.tables.Row<EffectRow>(row.EffectId) is { } effect)
                bonus.AddFloat(effect.NumericType, XEffect.GetEffectGrowValue(effect, skill.GetInt("level")), keepPositiveInt: true);
        }
        return bonus;
    }

    /// <summary>Opens a building's screen.</summary>
    public void GoToUIByBuildType(int buildIndex)
    {
        if (ScreenOf(buildIndex) is { Length: > 0 } screen) UIMgr.instance.ShowUI(screen, new JsonTree());
    }

    public static string ScreenOf(int buildIndex) => TownBuilding.Find(buildIndex) is null ? "" : s_screens[buildIndex];

    /// <summary>Saves who defends the castle. Nothing is sent for an attack, whose team marches at once.</summary>
    public void UpdateTeamConfig(bool isAttact, List<string> hero_uids, Action? cb)
    {
        if (isAttact) return;
        JsonTree team = new JsonTree();
        foreach (string uid in hero_uids) team[uid] = new JsonTree();
        Server.Ask("/town/updateTownDefenseTeam", JsonTree.Create("team", team), () => cb?.Invoke());
    }

    private int CapacityOf(string resource) =>
        ConfigManager.tables.Row<StoreRow>(m_psCtrl.GetInt("town.store.level", 1))?.Tree.GetInt($"{resource}_capacity") ?? 0;
}

public static partial class SceneObjectComponentEx
{
    public static TownController? GetTownController(this SceneObject o) => o.GetComponent<TownController>();
}
