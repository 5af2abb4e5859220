namespace Dravo.Client;

/// <summary>Buildings that grow: starting, looking whether they are ready, and making them faster.</summary>
public sealed partial class TownController
{
    private const string Study = "war_temple.skill";

    public bool GetBuildInUpgradeCD(int buildIndex) => TownBuilding.Find(buildIndex) is { } building && m_psCtrl.GetBool(building.GrowingPath);

    public DateTime GetBuildUpgradeStartCD(int buildIndex) => TimeOf(buildIndex, "cd_start_time");

    public DateTime GetBuildUpgradeEndCD(int buildIndex) => TimeOf(buildIndex, "cd");

    /// <summary>Whether as many buildings grow as there are builders.</summary>
    public bool UpgradeQueueMax() =>
        TownBuilding.All.Count(building => GetBuildInUpgradeCD(building.Type)) >= ConfigManager.misc.CastleBuildingUpgradeQueue;

    /// <param name="cb">Gets the end of the upgrade as "cd".</param>
    public void UpgradeBuild(int buildIndex, Action<JsonTree>? cb)
    {
        if (TownBuilding.Find(buildIndex) is not { } building) return;
        Server.Ask(building.UpgradeUrl, new JsonTree(), reply => cb?.Invoke(JsonTree.Create("cd", reply.GetTime("cd"))));
    }

    /// <summary>Lets the server finish an upgrade whose time is over.</summary>
    public void BuildUpgradeFinish(int buildIndex, Action? cb)
    {
        if (TownBuilding.Find(buildIndex) is { } building) CheckFinish(building.CheckUrl, cb);
    }

    /// <summary>The same for what else takes its time; healing waits for the player instead.</summary>
    public void BuildSpecialFinish(int specialIndex, Action? cb)
    {
        if (specialIndex == (int)BUILD_SPECIAL_TYPE.BATTLE_SKILL) BattleSkillCheckFinish(cb);
    }

    public void BattleSkillCheckFinish(Action? cb) => CheckFinish("war_temple/checkUpgradeSkillFinish", cb);

    /// <summary>Ends the last minutes of an upgrade for nothing.</summary>
    public void FinishFree(int buildIndex, Action? cb)
    {
        if (TownBuilding.Find(buildIndex) is not { } building) return;
        Finish(building.FreeUrl, JsonTree.Create("diamond", CalUpgradeNeedDiamonds(GetUpgradeRemainingCD(buildIndex))), cb, AskOptions.None);
    }

    public int GetUpgradeRemainingCD(int buildIndex) => GetBuildInUpgradeCD(buildIndex) ? XDateEx.SecondsTo(GetBuildUpgradeEndCD(buildIndex)) : 0;

    public int GetUpgradeBattleTempleSkillRemainingCD() => XDateEx.SecondsTo(upGradeBattleTempleSkillCD);

    public int GetProduceBloodRemainSeconds() => XDateEx.SecondsTo(AltarHealEndTime);

    public static int CalUpgradeNeedDiamonds(int seconds) => TownPrices.Upgrade(ConfigManager.tables, seconds);

    public static int GetProduceNeedDiamond(int seconds) => TownPrices.Healing(ConfigManager.tables, seconds);

    public static int GetUpgradeSkillNeedDiamond(int seconds) => TownPrices.Study(ConfigManager.tables, seconds);

    public static int GetSpeedTypeByBuildIndex(int buildIndex) => TownBuilding.Find(buildIndex)?.Type ?? 0;

    /// <param name="msg">"speed_up_type", "cost_type" (1 items, 2 diamonds) and "params".</param>
    public void SpeedUpgrade(JsonTree msg, Action? cb) => Object.GetMainActorController()!.SpeedUp(msg, () =>
    {
        TellMaps();
        UIMgr.instance.OnEvent("PlayerCastleUI", "UpdateUI", null);
        cb?.Invoke();
    });

    /// <summary>Redraws a building's screen, if it is open.</summary>
    public static void UpdateBuild(int buildIndex)
    {
        if (ScreenOf(buildIndex) is { Length: > 0 } screen) UIMgr.instance.OnEvent(screen, "UpdateUI", null);
    }

    /// <summary>Hub and map list what runs in the castle.</summary>
    public static void TellMaps()
    {
        UIMgr.instance.OnEvent("MainUI", "UpdateAllMyRelation2", null);
        UIMgr.instance.OnEvent("WorldMapUI", "UpdateAllMyRelation2", null);
    }

    /// <summary>The buildings that grow, for lists of what is going on: "build", "start", "end" and "open_ui".</summary>
    public List<JsonTree> GetUpgradeBuildProgressList()
    {
        List<JsonTree> running = [];
        foreach (BUILD_TYPE type in (ReadOnlySpan<BUILD_TYPE>)
            [BUILD_TYPE.STORE, BUILD_TYPE.COLLEGE, BUILD_TYPE.BLOOD_POOL, BUILD_TYPE.CITY_WALL, BUILD_TYPE.BATTLE_TEMPLE, BUILD_TYPE.NATURE_TEMPLE, BUILD_TYPE.PRISON])
        {
            int build = (int)type;
            if (GetBuildInUpgradeCD(build))
                running.Add(JsonTree.Create("build", build, "start", GetBuildUpgradeStartCD(build), "end", GetBuildUpgradeEndCD(build), "open_ui", ScreenOf(build)));
        }
        return running;
    }

    /// <summary>What else runs there, with "special" in place of "build".</summary>
    public List<JsonTree> GetBuildSpecialProgressList()
    {
        List<JsonTree> running = [];
        if (GetHeroesInHeal().Count > 0)
            running.Add(JsonTree.Create("special", (int)BUILD_SPECIAL_TYPE.BLOOD_PRODUCE, "start", AltarHealStartTime, "end", AltarHealEndTime, "open_ui", "BloodPoolUI"));
        if (isBattleTempleSkillUpgrade)
            running.Add(JsonTree.Create("special", (int)BUILD_SPECIAL_TYPE.BATTLE_SKILL, "start", upGradeBattleTempleSkillStartCD, "end", upGradeBattleTempleSkillCD, "open_ui", "BattleTempleUI"));
        return running;
    }

    public string GetBuildSpecialIcon(int specialIndex) => (BUILD_SPECIAL_TYPE)specialIndex switch
    {
        BUILD_SPECIAL_TYPE.BLOOD_PRODUCE => "blood",
        BUILD_SPECIAL_TYPE.BATTLE_SKILL => ConfigManager.tables.Row<WarTempleSkillRow>(getUpgradingSkill)?.Icon ?? "",
        _ => "",
    };

    /// <summary>Countdowns ask this by themselves, so nothing may come between the player and what he is doing.</summary>
    private static void CheckFinish(string url, Action? cb) => Finish(url, null, cb, AskOptions.Silent);

    private static void Finish(string url, JsonTree? body, Action? cb, AskOptions options) => Server.Ask(url, body, () =>
    {
        TellMaps();
        cb?.Invoke();
    }, options: options);

    private DateTime TimeOf(int buildIndex, string name) => TownBuilding.Find(buildIndex) is { } building ? m_psCtrl.GetTime($"{building.Path}.{name}") : default;
}
