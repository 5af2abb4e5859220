namespace Dravo.Client;

/// <summary>The castle's buildings, numbered as in <see cref="TownBuilding"/>.</summary>
public enum BUILD_TYPE { STORE = 1, COLLEGE = 2, CITY_WALL = 3, BLOOD_POOL = 4, BATTLE_TEMPLE = 5, NATURE_TEMPLE = 6, PRISON = 7 }

/// <summary>What else takes its time in a building.</summary>
public enum BUILD_SPECIAL_TYPE { BLOOD_PRODUCE = 1, BATTLE_SKILL = 2 }

/// <summary>What can be made faster: a building, by its type, or a drill.</summary>
public enum SPEED_UP_TYPE
{
    STORE_UPGRADE = 1, War_COLLEGE_UPGRADE = 2, CITY_WALL_UPGRADE = 3, BLOOD_POOL_UPGRADE = 4, BATTLE_TEMPLE_UPGRADE = 5, NATURE_TEMPLE_UPGRADE = 6,
    PRISON_UPGRADE = 7, BATTLE_SKILL_STUDY_UPGRADE = 8,
}
