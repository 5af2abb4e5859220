namespace Dravo.Client;

/// <summary>Where a hero stands in a line-up.</summary>
public enum HERO_LINEUP_TYPE { FRONT = 1, MIDDLE = 2, BACK = 3 }

/// <summary>A hero's class, as tables store it in "talent".</summary>
public enum HERO_TALENT_TYPE { TANK = 1, MAGE = 2, WARRIOR = 3, ARCHER = 4, ASSASSIN = 5, PRIEST = 6 }

/// <summary>A hero's element, as tables store it in "e_type".</summary>
public enum HERO_E_TYPE { WATER = 1, FIRE = 2, ELECTRICITY = 3, EARTH = 4, HOLY = 5, DARK = 6, POISON = 7 }

/// <summary>What hero lists can be narrowed to: an element or a class.</summary>
public enum HERO_TYPE
{
    WATER = 1, FIRE = 2, ELECTRICITY = 3, EARTH = 4, HOLY = 5, DARK = 6, POISON = 7,
    TANK = 8, MAGE = 9, WARRIOR = 10, ARCHER = 11, ASSASSIN = 12, PRIEST = 13,
}

public enum HERO_QUALITY { INVALID = 0, WHITE = 1, GREEN = 2, BLUE = 3, PURPLE = 4, ORGANE = 5, RED = 6 }
