namespace Dravo.Client;

public enum DAMAGE_TYPE
{
    PHYSICAL_ATTACK = 1,
    MAGICAL_ATTACK = 2,
    HEAL = 3,
    NONE = 4,

    /// <summary>Hurts enemies and heals friends.</summary>
    PHYSICAL_AND_HEAL = 5,
    MAGICAL_AND_HEAL = 6,
}

public enum DMG_RESULT
{
    NONE = 0,
    MISS = 1,
    CRITICAL = 2,
    NORMAL = 3,
    HEAL = 4,
}

/// <summary>Who deals a hit, and how.</summary>
public struct DamageContext
{
    public string attackerUID;
    public SceneObject? attacker;
    public int attackerLevel;
    public JsonTree? attacker_cp;
    public SkillRecord? skillProp;
    public DAMAGE_TYPE damageType;
    public string camp;

    /// <summary>From 1 on, the hit is this amount and no formula is asked.</summary>
    public int directDmgValue;

    public int extraAttack;

    /// <summary>The parameters of the effect that deals the hit; such a hit never misses and is never critical.</summary>
    public JsonTree? effect_ctx;

    /// <summary>The hit answers another one (a counter-attack, a reflection), so nobody answers it in turn.</summary>
    public bool isAnswer;
}

/// <summary>One hit while it is worked out. Events hand it round, and listeners may change its value.</summary>
public sealed class DamageCalContext : IResetable
{
    private static readonly SimplePool<DamageCalContext> s_pool = new();

    public int value;

    /// <summary>The part of the value that the element adds.</summary>
    public int e_val;

    /// <summary>The HP that the hit really took.</summary>
    public int final_dmg_hp;

    public DMG_RESULT type = DMG_RESULT.NORMAL;
    public DAMAGE_TYPE damageType = DAMAGE_TYPE.NONE;

    /// <summary>See <see cref="DamageContext.isAnswer"/>.</summary>
    public bool isAnswer;

    private readonly JsonTree m_eventPs;

    public DamageCalContext() => m_eventPs = JsonTree.Create("damage_result", this, "attacker", null, "skill_id", "");

    public static DamageCalContext Allocate() => s_pool.Allocate();

    public static void Free(DamageCalContext cxt) => s_pool.Free(cxt);

    /// <summary>What the hit's events tell. It holds as long as the hit itself.</summary>
    public JsonTree TellOf(SceneObject? attacker, string skill)
    {
        m_eventPs.SetObject("attacker", attacker);
        m_eventPs.SetString("skill_id", skill);
        return m_eventPs;
    }

    public void Reset()
    {
        TellOf(null, "");
        (value, e_val, final_dmg_hp) = (0, 0, 0);
        (type, damageType, isAnswer) = (DMG_RESULT.NORMAL, DAMAGE_TYPE.NONE, false);
    }
}

public readonly record struct DamageCalResult(int value, DMG_RESULT type, DAMAGE_TYPE damageType)
{
    public static readonly DamageCalResult EMPTY = new(0, DMG_RESULT.NORMAL, DAMAGE_TYPE.NONE);

    public DamageCalResult(DamageCalContext cxt) : this(cxt.value, cxt.type, cxt.damageType) { }
}
