/*
 * Gives seven buildings of the castle named members, so that callers needn't pass a BUILD_TYPE.
 * Each member is a thin call with the building's number filled in; no state is kept here, and the
 * work is done by general methods such as LevelOf, UpgradeBuild and BuildUpgradeFinish. The
 * members of a group concern the same building, even where their names differ. A change to how
 * upgrades work belongs in the general methods, where it reaches the seven groups at once.
 */
namespace Dravo.Client;

/// <summary>The same questions for each building, under the names by which other features know them.</summary>
public sealed partial class TownController
{
    public int storelevel => LevelOf((int)BUILD_TYPE.STORE);
    /// <summary>
    /// Warehouse and store are one building here: this and warehouseUpgradeEndTime ask about STORE
    /// like their neighbours.
    /// </summary>
    public bool isUpgradingWarehouse => GetBuildInUpgradeCD((int)BUILD_TYPE.STORE);
    public DateTime upGradeStoreStartCD => GetBuildUpgradeStartCD((int)BUILD_TYPE.STORE);
    public DateTime warehouseUpgradeEndTime => GetBuildUpgradeEndCD((int)BUILD_TYPE.STORE);
    /// <summary>
    /// Can be null, so callers must check it before they read the row.
    /// </summary>
    public BuildingRow? getNextStoreLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.STORE);
    public int GetUpgradeStoreRemainingCD() => GetUpgradeRemainingCD((int)BUILD_TYPE.STORE);
    public void UpgradeStore(Action<JsonTree>? cb) => UpgradeBuild((int)BUILD_TYPE.STORE, cb);
    public void StoreCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.STORE, cb);

    public int collegeLevel => LevelOf((int)BUILD_TYPE.COLLEGE);
    public bool isCollegeUpgrade => GetBuildInUpgradeCD((int)BUILD_TYPE.COLLEGE);
    /// <summary>
    /// Names with CD don't share one kind of value: the start and the end are points in time, while
    /// GetUpgradeCollegeRemainingCD gives a whole number.
    /// </summary>
    public DateTime upGradeCollegeStartCD => GetBuildUpgradeStartCD((int)BUILD_TYPE.COLLEGE);
    public DateTime upGradeCollegeCD => GetBuildUpgradeEndCD((int)BUILD_TYPE.COLLEGE);
    public BuildingRow? getNextCollegeLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.COLLEGE);
    public int GetUpgradeCollegeRemainingCD() => GetUpgradeRemainingCD((int)BUILD_TYPE.COLLEGE);
    /// <summary>
    /// Unlike the other upgrade calls this takes a callback without a parameter: the JsonTree is
    /// dropped, and a null callback is allowed because the wrapper checks for it.
    /// </summary>
    public void upgradeCollegeLevel(Action? cb) => UpgradeBuild((int)BUILD_TYPE.COLLEGE, _ => cb?.Invoke());
    public void CollegeCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.COLLEGE, cb);

    public int cityWallLevel => LevelOf((int)BUILD_TYPE.CITY_WALL);
    public bool isCityWallUpgrade => GetBuildInUpgradeCD((int)BUILD_TYPE.CITY_WALL);
    public DateTime upGradeCityWallStartCD => GetBuildUpgradeStartCD((int)BUILD_TYPE.CITY_WALL);
    public DateTime upGradeCityWallCD => GetBuildUpgradeEndCD((int)BUILD_TYPE.CITY_WALL);
    public BuildingRow? getNextCityWallLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.CITY_WALL);
    public int GetUpgradeCityWallRemainingCD() => GetUpgradeRemainingCD((int)BUILD_TYPE.CITY_WALL);
    public void UpgradeCityWall(Action<JsonTree>? cb) => UpgradeBuild((int)BUILD_TYPE.CITY_WALL, cb);
    public void CityWallCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.CITY_WALL, cb);

    /// <summary>
    /// ProduceNeedSecond hands this level to TownPrices.BrothSeconds, so it matters for the healing
    /// as well as for the upgrade.
    /// </summary>
    public int bloodPoolLevel => LevelOf((int)BUILD_TYPE.BLOOD_POOL);
    public bool isBloodPoolUpgrade => GetBuildInUpgradeCD((int)BUILD_TYPE.BLOOD_POOL);
    /// <summary>
    /// Altar and blood pool are the same building: these times concern its upgrade, while
    /// AltarHealStartTime and AltarHealEndTime concern the healing.
    /// </summary>
    public DateTime AltarUpgradeStartTime => GetBuildUpgradeStartCD((int)BUILD_TYPE.BLOOD_POOL);
    public DateTime AltarUpgradeEndTime => GetBuildUpgradeEndCD((int)BUILD_TYPE.BLOOD_POOL);
    public BuildingRow? getNextBloodPoolLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.BLOOD_POOL);
    public int GetAltarUpgradeRemainSeconds() => GetUpgradeRemainingCD((int)BUILD_TYPE.BLOOD_POOL);
    public void UpgradeBloodPool(Action<JsonTree>? cb) => UpgradeBuild((int)BUILD_TYPE.BLOOD_POOL, cb);
    public void BloodPoolCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.BLOOD_POOL, cb);

    public int battleTempleLevel => LevelOf((int)BUILD_TYPE.BATTLE_TEMPLE);
    /// <summary>
    /// Tells whether the building itself grows; a running drill is a separate state,
    /// isBattleTempleSkillUpgrade, with times of its own.
    /// </summary>
    public bool isBattleTempleUpgrade => GetBuildInUpgradeCD((int)BUILD_TYPE.BATTLE_TEMPLE);
    /// <summary>
    /// WarTemple and battleTemple name one building, BATTLE_TEMPLE.
    /// </summary>
    public DateTime WarTempleUpgradeStartTime => GetBuildUpgradeStartCD((int)BUILD_TYPE.BATTLE_TEMPLE);
    public DateTime WarTempleUpgradeEndTime => GetBuildUpgradeEndCD((int)BUILD_TYPE.BATTLE_TEMPLE);
    public BuildingRow? getNextBattleTempleLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.BATTLE_TEMPLE);
    public int GetUpgradeBattleTempleRemainingCD() => GetUpgradeRemainingCD((int)BUILD_TYPE.BATTLE_TEMPLE);
    public void UpgradeBattleTemple(Action<JsonTree>? cb) => UpgradeBuild((int)BUILD_TYPE.BATTLE_TEMPLE, cb);
    public void BattleTempleCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.BATTLE_TEMPLE, cb);

    public int natureTempleLevel => LevelOf((int)BUILD_TYPE.NATURE_TEMPLE);
    public bool isNatureTempleUpgrade => GetBuildInUpgradeCD((int)BUILD_TYPE.NATURE_TEMPLE);
    public DateTime upGradeNatureTempleStartCD => GetBuildUpgradeStartCD((int)BUILD_TYPE.NATURE_TEMPLE);
    public DateTime upGradeNatureTempleCD => GetBuildUpgradeEndCD((int)BUILD_TYPE.NATURE_TEMPLE);
    public BuildingRow? getNextNatureTempleLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.NATURE_TEMPLE);
    public int GetUpgradeNatureTempleRemainingCD() => GetUpgradeRemainingCD((int)BUILD_TYPE.NATURE_TEMPLE);
    public void UpgradeNatureTemple(Action<JsonTree>? cb) => UpgradeBuild((int)BUILD_TYPE.NATURE_TEMPLE, cb);
    public void NatureTempleCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.NATURE_TEMPLE, cb);

    /// <summary>
    /// isPrisonHides compares this with the number of prison rows to tell whether the tower is at
    /// its highest; with 10 rows that would be from level 10 on.
    /// </summary>
    public int prisonLevel => LevelOf((int)BUILD_TYPE.PRISON);
    public bool isPrisonUpgrade => GetBuildInUpgradeCD((int)BUILD_TYPE.PRISON);
    public DateTime upGradePrisonStartCD => GetBuildUpgradeStartCD((int)BUILD_TYPE.PRISON);
    public DateTime upGradePrisonCD => GetBuildUpgradeEndCD((int)BUILD_TYPE.PRISON);
    /// <summary>
    /// The name says temple, but the row is the prison's.
    /// </summary>
    public BuildingRow? getNextPrisonTempleLevelCfg => GetNextLevelCfg((int)BUILD_TYPE.PRISON);
    public int GetUpgradePrisonRemainingCD() => GetUpgradeRemainingCD((int)BUILD_TYPE.PRISON);
    public void UpgradePrison(Action<JsonTree>? cb) => UpgradeBuild((int)BUILD_TYPE.PRISON, cb);
    public void PrisonCheckUpgradeFinish(Action? cb) => BuildUpgradeFinish((int)BUILD_TYPE.PRISON, cb);
}
