/*
 * Starts attacks by type name and keeps freed controllers for reuse. ExecSkillAttack gets a
 * controller from Alloc, gives it its context, lists it as running and only then lets it act; Free
 * undoes this and stores it under its type. OnCreated sets the one instance and OnDestroyed clears
 * it, so instance throws outside that span. Each rendered frame steps the flights.
 */
using System.Collections.Frozen;

namespace Dravo.Client;

/// <summary>Runs the attacks of a level and what flies in them. Controllers are kept by type and used again.</summary>
public sealed class AttackMgr : XBattleSmartBehaviour
{
    private static AttackMgr? s_instance;

    private static readonly FrozenDictionary<string, Type> s_types = MarkedTypes.ByName<AttackTypeAttribute>(typeof(AttackMgr).Assembly);

    private readonly Dictionary<string, List<AttackController>> m_freeList = [];
    /// <summary>
    /// Held in a field so that ListenToFreeze and OnDestroyed pass the same delegate; a new lambda
    /// would not equal the one to be removed.
    /// </summary>
    private readonly CsCallbackFunc m_checkFreeze;

    public AttackMgr() => m_checkFreeze = _ => flights.CheckFreeze();

    public static AttackMgr instance => s_instance ?? throw new InvalidOperationException("no level is loaded");

    /// <summary>Between two levels there is none.</summary>
    public static bool IsThere => s_instance is not null;

    /// <summary>The running ones.</summary>
    public List<AttackController> attackCtrls { get; } = [];

    /// <summary>What attacks and effects have sent off.</summary>
    public Flights flights { get; } = new();

    public override void OnRenderFrameUpdate() => flights.Step();

    /// <summary>Starts a skill's attack; none for a type that doesn't exist.</summary>
    public AttackController? ExecSkillAttack(in AttackContext cxt)
    {
        if (Alloc(cxt.skillProp.AttackType) is not { } attack) return null;
        attack.SetContext(cxt);
        // Listed before it acts: if the attack ended and was freed inside DoAttack, adding it
        // afterwards would leave a freed controller among the running ones.
        attackCtrls.Add(attack);
        attack.DoAttack();
        return attack;
    }

    public AttackController? Alloc(string attackType)
    {
        if (m_freeList.TryGetValue(attackType, out List<AttackController>? free) && free.Count > 0)
        {
            // Taken from the end, so that RemoveAt has nothing to shift.
            AttackController last = free[^1];
            free.RemoveAt(free.Count - 1);
            last.Enabled = true;
            return last;
        }
        if (!s_types.TryGetValue(attackType, out Type? type))
        {
            Log.Error("unknown attack type, attack type :" + attackType);
            return null;
        }
        AttackController made = (AttackController)Object.AddComponent(type);
        made.attackType = attackType;
        return made;
    }

    public void Free(string attackType, AttackController obj)
    {
        attackCtrls.Remove(obj);
        obj.Enabled = false;
        if (!m_freeList.TryGetValue(attackType, out List<AttackController>? free)) m_freeList.Add(attackType, free = []);
        free.Add(obj);
    }

    internal void ListenToFreeze() => CombatFreezeManager.SetListener(this, m_checkFreeze);

    protected override void OnCreated() => s_instance = this;

    protected override void OnDestroyed()
    {
        // If another manager has already taken the place, its entry stays.
        if (s_instance == this) s_instance = null;
        if (!GlobalManager.isQuitting) CombatFreezeManager.RemoveListener(this, m_checkFreeze);
    }
}
