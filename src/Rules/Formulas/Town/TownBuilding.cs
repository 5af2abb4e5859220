namespace Dravo.Rules;

/// <summary>
/// One of the castle's buildings: the name of its level table, icon and text, where a player's record keeps it, and the
/// requests that start an upgrade, look whether it has ended, and end its last minutes for nothing.
/// </summary>
public sealed record TownBuilding(int Type, string Name, string Path, string UpgradeUrl, string CheckUrl, string FreeUrl)
{
    /// <summary>The feature whose level opens them all.</summary>
    public const string Feature = "Castle";

    /// <summary>All seven; a building's type is its place, counted from 1.</summary>
    public static IReadOnlyList<TownBuilding> All { get; } =
    [
        new TownBuilding(1, "store", "town.store", "/town/updateStoreLevel", "/town/clientCheckStoreCD", "town/speedUpStoreLevel"),
        new TownBuilding(2, "college", "town.college", "/town/updateCollegeLevel", "/town/clientCheckCollegeCD", "town/speedUpCollegeLevel"),
        new TownBuilding(3, "city_wall", "castle_wall", "castle_wall/upgradeCastleWall", "castle_wall/checkUpgradeFinish", "castle_wall/speedUpUpgrade"),
        new TownBuilding(4, "blood_pool", "altar", "altar/upgradeAltar", "altar/checkUpgradeFinish", "altar/speedUpUpgrade"),
        new TownBuilding(5, "battle_temple", "war_temple", "war_temple/upgradeWarTemple", "war_temple/checkUpgradeFinish", "war_temple/speedUpUpgrade"),
        new TownBuilding(6, "nature_temple", "nature_temple", "nature_temple/upgradeNatureTemple", "nature_temple/checkUpgradeFinish", "nature_temple/speedUpUpgrade"),
        new TownBuilding(7, "prison", "prison", "prison/upgradeLevel", "prison/checkUpgradeFinish", "prison/speedUpUpgrade"),
    ];

    public static TownBuilding Store => All[0];

    public static TownBuilding College => All[1];

    public static TownBuilding BloodPool => All[3];

    public static TownBuilding BattleTemple => All[4];

    public static TownBuilding Garden => All[5];

    public static TownBuilding Prison => All[6];

    public string LevelPath { get; } = Path + ".level";

    /// <summary>True while the building grows.</summary>
    public string GrowingPath { get; } = Path + ".in_cd";

    /// <summary>The row that the next upgrade leads to; none at the highest level.</summary>
    public BuildingRow? After(int level, GameTables tables) => level < tables.Misc.WorldBuildMaxLevel ? tables.Row<BuildingRow>(Name, level + 1) : null;

    /// <summary>None for a type that no building has.</summary>
    public static TownBuilding? Find(int type) => type >= 1 && type <= All.Count ? All[type - 1] : null;
}
