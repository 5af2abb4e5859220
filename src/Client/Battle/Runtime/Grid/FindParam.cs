namespace Dravo.Client;

public enum TARGET_CAMP
{
    ENEMY = 0,
    MY_TREAM = 1,
    ENEMY_AND_MY_TEAM = 2,
    CORPSE = 3,
}

/// <summary>Who comes first.</summary>
public enum TARGET_FILTER_TYPE
{
    RANDOM = 0,
    CLOSET = 1,
    FARTHEST = 2,
    MAX_HP = 3,
    MIN_HP = 4,
    MAX_MAX_HP = 7,
    MIN_MAX_HP = 8,
    MAX_ATTACK = 9,
    MAX_HP_PERCENT = 10,
    MIN_HP_PERCENT = 11,
    TREAM_ATTACKER_DIR_MAX_Z = 12,
    MAX_PHYSICAL_DEFENSE = 13,
    MIN_PHYSICAL_DEFENSE = 14,
    MAX_MAGICAL_DEFENSE = 15,
    MIN_MAGICAL_DEFENSE = 16,
    MAX_RAGE = 17,
}

/// <summary>Who is moved to the front after that.</summary>
public enum PRIORITY_TYPE
{
    INVALID = 0,
    EFFECT_ID = 1,
    HERO_TYPE = 2,
}

/// <summary>One question to <see cref="ObjectSearcher"/>.</summary>
public struct FindParam
{
    public enum DISTANCES_TYPE
    {
        /// <summary>Rows from the reference row toward the enemy's rear.</summary>
        DIRECTION = 0,

        /// <summary>Rows from the rearmost candidate back.</summary>
        REAR = 1,

        /// <summary>A rectangle around the reference cell.</summary>
        RECT = 2,
    }

    public Vector3 attackerPos;
    public Vector3 refPos;

    /// <summary>Near edge of the band, or the rectangle's width.</summary>
    public int near;

    /// <summary>Far edge of the band, or the rectangle's length; below 0 for the whole field.</summary>
    public int far;

    /// <summary>0 for all, in no order.</summary>
    public int num;

    public SceneObject? self;
    public string attackerCamp;
    public TARGET_CAMP targetCamp;
    public TARGET_FILTER_TYPE filter;
    public bool includeSelf;
    public Predicate<SceneObject>? pred;
    public DISTANCES_TYPE distanceType;
    public PRIORITY_TYPE priorityType;
    public string priorityParams;

    public static FindParam New()
    {
        FindParam p = new FindParam();
        p.Reset();
        return p;
    }

    public void Reset() => this = new FindParam { far = -1, attackerCamp = "", priorityParams = "" };
}
