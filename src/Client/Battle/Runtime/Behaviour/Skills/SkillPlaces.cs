namespace Dravo.Client;

/// <summary>Where a skill takes its user before it strikes.</summary>
public enum TELEPORT_TARGET_PORT
{
    HERO_FRONT = 1,
    HERO_BACK = 2,
    FRONT_SPOT = 3,
    CENTER_SPOT = 4,
    FAR_SPOT = 5,
    SELECT_SPOT = 6,
}

/// <summary>Where a skill's effect is shown.</summary>
public enum FX_TARGET_TYPE
{
    SELF = 1,
    TARGET = 2,
    AREA_FRONT = 3,
    AREA_CENTER = 4,
    AREA_FAR = 5,
    AREA_SELECTED_POINT = 6,
    TARGET_POINT = 7,
}
